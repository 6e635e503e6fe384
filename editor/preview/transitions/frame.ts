// Draws one frame of a transition: the picture in which a clip gives way to the next one.
import { surfScale, workBuffer } from '../../base/surface';
import type { Clip, TimelineTrack } from '../../model/types';
import { _drawBlended } from '../clip/blend';
import { _drawClipOrCompound } from '../clip/draw-clip';
import { guarded } from '../clip/guard';
import { Effects } from '../effects/effects';
import { state } from '../state';
import type { Ctx, FrameProvider, Under } from '../types';
import { trColors } from './colours';
import { BASIC } from './drawings/basic';
import { FLOWING } from './drawings/flowing';
import { GRAPHIC } from './drawings/graphic';
import { ILLUSTRATED } from './drawings/illustrated';
import { MOVING } from './drawings/moving';
import { PIXELS } from './drawings/pixels';
import type { TransitionId } from './list';
import type { Look } from './look';
import { clippedTo } from './tools/drawing';
import { Transitions } from './transitions';

/** By the id of the transition. */
export const LOOKS = new Map<string, Look>(
  Object.entries({
    ...BASIC,
    ...PIXELS,
    ...MOVING,
    ...FLOWING,
    ...GRAPHIC,
    ...ILLUSTRATED,
  } satisfies Record<TransitionId, Look>),
);

const _transA = workBuffer();
const _transB = workBuffer();

const belowBuffer = workBuffer();
const sceneBuffer = workBuffer();

/** A copy of what the surface shows before the look is drawn. */
function frameBelow(width: number, height: number, { surface, toSurface }: Under): HTMLCanvasElement {
  const copy = belowBuffer(width, height);
  copy.setTransform(toSurface.inverse());
  copy.drawImage(surface, 0, 0);
  return copy.canvas;
}

const inOut = (p: number): number => (p < 0.5 ? 2 * p ** 2 : 1 - (2 - 2 * p) ** 2 / 2);

const lookOf = (type: string): Look => LOOKS.get(type) ?? BASIC.fade;

/** How strongly a crossfade draws its two clips, one over the other; null for other transitions. */
export const crossfadeAt = (type: string, p: number): [a: number, b: number] | null =>
  lookOf(type) === BASIC.fade ? [1 - inOut(p), inOut(p)] : null;

/** `p` is the progress, 0..1; `W` × `H` the frame in the units of `g`. The surface keeps its settings. */
export function _drawTransition(
  g: Ctx,
  a: Clip,
  b: Clip,
  track: TimelineTrack,
  time: number,
  p: number,
  type: string,
  provider: FrameProvider,
  W: number,
  H: number,
): void {
  const [blendA, blendB] = [a, b].map(({ blend }) => Effects.blendOp(blend));
  if (blendA && blendA === blendB) {
    // Looks lay several drawings over each other; together they meet the picture below once.
    const [plainA, plainB] = [a, b].map((clip) => ({ ...clip, blend: 'normal' }));
    _drawBlended(g, blendA, (layer) =>
      _drawTransition(layer, plainA, plainB, track, time, p, type, provider, W, H),
    );
    return;
  }
  const timeA = Transitions.tailTime(a, time);
  const drawClip = (target: Ctx, clip: Clip, alpha?: number): void =>
    guarded(target, () => {
      _drawClipOrCompound(target, clip, track, clip === a ? timeA : time, provider, W, H, alpha);
    });
  const unit = surfScale(g);
  const width = Math.round(W * unit);
  const height = Math.round(H * unit);
  const [unitX, unitY] = [width / W, height / H];
  const under = { surface: g.canvas, toSurface: g.getTransform().scale(1 / unitX, 1 / unitY) };
  const below = blendA === blendB ? null : frameBelow(width, height, under);
  /** Of two clips that are blended differently each brings the picture below along. */
  const draw: typeof drawClip = !below
    ? drawClip
    : (target, clip, alpha = 1) => {
        const scene = sceneBuffer(width, height);
        scene.drawImage(below, 0, 0);
        scene.scale(unitX, unitY);
        drawClip(scene, clip);
        target.save();
        target.globalAlpha = alpha;
        target.drawImage(scene.canvas, 0, 0, W, H);
        target.restore();
      };
  const snap = (buffer: typeof _transA, clip: Clip): HTMLCanvasElement => {
    const layer = buffer(width, height);
    layer.scale(unitX, unitY);
    // A censor hides what lies below it, and the layer is empty.
    state._under = under;
    draw(layer, clip);
    state._under = null;
    return layer.canvas;
  };
  /** A picture larger than its frame must not cover the other clip when the frame is moved. */
  const within = (paint: () => void) => clippedTo(g, () => g.rect(0, 0, W, H), paint);
  const active = p < 0.5 ? a : b;
  guarded(g, () =>
    lookOf(type)({
      g,
      W,
      H,
      p,
      ease: inOut(p),
      k: 1 - Math.abs(2 * p - 1),
      u: W / 1920,
      D: Math.hypot(W, H),
      colors: () => trColors(a, type),
      drawA: (alpha) => within(() => draw(g, a, alpha)),
      drawB: (alpha) => within(() => draw(g, b, alpha)),
      drawActive: () => within(() => draw(g, active)),
      snapA: () => snap(_transA, a),
      snapB: () => snap(_transB, b),
      snapActive: () => snap(_transA, active),
      part: (x, y, w, h) => [x * unitX, y * unitY, w * unitX, h * unitY],
    }),
  );
}
