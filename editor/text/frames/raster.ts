// The picture of a frame clip at a time: whole, drawing itself, or with marching dashes.
import { clamp } from '../../base/values/numbers';
import type { Clip, ShapeData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { rasterOf, type RasterPlan } from '../raster-cache';
import { boxOf, lineIn, numberOf } from '../shapes/record';
import { draw } from './draw';
import { byId } from './list';

/** Pixels of the longer side, unless the box is very small or large. */
const LENGTH = 2000;
const MARCH_STEPS = 60;

/** Only some lines can march. */
const speedOf = ({ style, march }: ShapeData): number =>
  byId(style)?.parameters.includes('march') ? Math.max(0, numberOf(march, 0)) : 0;

/** Whether the frame looks different from moment to moment. */
const animated = (shape: ShapeData): boolean =>
  speedOf(shape) > 0 || (byId(shape.style)?.isStroke === true && numberOf(shape.draw, 0) > 0);

/** How much of the frame is drawn `local` seconds after the clip's start: fast at first, as by a hand. */
export function progress({ draw }: ShapeData, local?: number): number {
  const seconds = numberOf(draw, 0);
  return local === undefined || seconds <= 0 ? 1 : 1 - (1 - clamp(local / seconds, 0, 1)) ** 3;
}

/** The whole frame has been drawn, and no dash marches. */
export const stands = (shape: ShapeData, local: number): boolean =>
  speedOf(shape) === 0 && progress(shape, local) === 1;

function plan(shape: ShapeData, p: number, march: number): RasterPlan {
  const box = boxOf(shape, { w: 1920, h: 1080 });
  const k = clamp(LENGTH / Math.max(box.w, box.h), 0.5, 3);
  const glow = shape.style === 'neon' ? lineIn(box, shape.glow) * k * 1.3 : 0;
  const overshoot = byId(shape.style)?.isHand ? lineIn(box, shape.thick) * k * 1.2 + 6 : 0;
  return {
    w: Math.round(box.w * k),
    h: Math.round(box.h * k),
    margin: Math.ceil(3 + glow + overshoot),
    draw(g: Ctx) {
      g.scale(k, k);
      draw(g, shape, box.w, box.h, p, march, k);
    },
  };
}

/** Without a time the whole frame. */
export function rasterAt({ id, start }: Pick<Clip, 'id' | 'start'>, shape: ShapeData, time?: number) {
  const moves = time !== undefined && animated(shape);
  const local = moves ? time - start : undefined;
  const p = progress(shape, local);
  const march = local && speedOf(shape) ? Math.round(local * MARCH_STEPS) / MARCH_STEPS : 0;
  const key = `${JSON.stringify(shape)}|${p.toFixed(3)}|${march}`;
  return rasterOf(`${id}|${moves ? 'a' : 'f'}`, key, () => plan(shape, p, march));
}
