// Draws a progress widget in every style but the one that is only a text.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import type { PaintOptions, WidgetText } from '../core/types';
import { bar, dots, segments, steps } from './bars';
import { battery } from './battery';
import type { Brush } from './brush';
import { _progLayout } from './layout';
import { liquid, pie, radial, ring, semi } from './round';
import type { ProgressSettings, ProgressStyle } from './settings';

const STYLES: Record<Exclude<ProgressStyle, 'number'>, (brush: Brush) => void> = {
  ring,
  pie,
  barH: bar,
  barV: bar,
  semi,
  liquid,
  segments,
  battery,
  dots,
  steps,
  stripes: bar,
  radial,
  scrub: bar,
};

/** Of what moves by itself, on tiles. */
const SAMPLE_SECOND = 0.6;

/** Around the origin; `p` is how far it got, from 0 to 1. */
export function drawProgress(
  g: Ctx,
  t: WidgetText,
  w: ProgressSettings,
  p: number,
  options: PaintOptions,
): void {
  if (!Object.hasOwn(STYLES, w.style)) return;
  const { tl: time = SAMPLE_SECOND } = options;
  g.save();
  g.letterSpacing = '0px';
  STYLES[w.style as keyof typeof STYLES]({
    g,
    t,
    w,
    p: clamp(p, 0, 1),
    time,
    at: _progLayout(t, w),
    options,
  });
  g.restore();
}
