// Paints a text around the origin of a surface.
import type { Clip, TextData } from '../../model/types';
import type { Ctx, Pixels } from '../../preview/types';
import { readText } from '../read';
import { _bgShape, backgroundReach } from './backgrounds';
import { drawAlone, drawKept, restOn, type Rest } from './kept';
import { drawLayers, reachOf } from './layers';
import { enter, layOut, lettersOf, setFont, sightOf } from './layout';
import { _lightState, drawGleam, drawGlitch, drawGlow, pixelsAround } from './light';
import { drawMoving, moved, type Moved } from './moving';
import { _revealState, backgroundAlpha, inWhole, type Moment, uncovered } from './reveal';

export interface PaintOptions extends Moment {
  clip?: Clip;
  /** Where the text stands, for widgets that show a part of the frame. */
  frame?: { W: number; H: number; cx: number; cy: number; rot: number; sx: number; sy: number };
  /** Set by a widget that paints its own texts. */
  _w?: boolean;
  /** Letters that stand are drawn once for the same place of rest, and then taken from that picture. */
  rest?: Rest;
}

/** Texts that are widgets are painted and measured by whoever brings the widgets. */
export const widgets: {
  paint?(g: Ctx, t: TextData, options: PaintOptions): void;
  /** In px, before the clip's scale. */
  box?(t: TextData, g: Ctx): { w: number; h: number };
} = {};

/** In sizes: moving letters, and backgrounds and glows around standing ones, stay within. */
const FARTHEST = 2;

export function paint(g: Ctx, stored: Partial<TextData>, options: PaintOptions = {}): void {
  if (stored.widget && !options._w && widgets.paint) {
    widgets.paint(g, stored as TextData, options);
    return;
  }
  const t = readText(stored);
  const moment = inWhole(t, options);
  const reveal = _revealState(t, moment);
  const light = _lightState(t, moment);
  // A wipe uncovers standing letters; all else moves them one by one.
  const moving = reveal?.type === 'wipe' ? null : reveal;
  g.save();
  enter(g, t);
  const layout = layOut(g, t);
  const isInSight = sightOf(g, reachOf(t) + FARTHEST * t.size);
  const lines = layout.lines.filter(isInSight);
  if (t.bg) {
    uncovered(g, t, layout, layout.height, reveal, () => {
      if (reveal) g.globalAlpha *= backgroundAlpha(reveal);
      for (const line of lines) _bgShape(g, t, line);
    });
  }
  const all = moving || t._tabular ? lettersOf(g, t, layout) : layout.lines.map((line) => [line]);
  const seen = all.filter((_, i) => isInSight(layout.lines[i]));
  const pieces: Moved[][] = moving ? moved(seen, moving, t.size) : seen;
  uncovered(g, t, layout, layout.height + 2 * t.size, reveal, () => {
    if (light?.glow) drawGlow(g, t, pieces.flat(), light.pulse);
    const { rest } = options;
    // Of a running number only the digits can be kept, not the whole.
    if (moving || (t._tabular && rest)) drawMoving(g, t, pieces, rest ?? restOn(g));
    else if (!rest) drawLayers(g, t, pieces);
    else if (!drawKept(g, t, all, layout, rest)) for (const line of pieces) drawAlone(g, t, line, rest);
  });
  if (light && light.shine !== null && !reveal) drawGleam(g, t, layout, pieces.flat(), light.shine);
  if (reveal?.glitch) drawGlitch(g, lines, reveal.glitch);
  g.restore();
}

/** From the middle of a line to the edge of its background above or below it, in sizes. */
const HALF_LINE = 0.75;

/** All pixels that `paint` may touch. */
export function pixelsOf(g: Ctx, stored: Partial<TextData>, options: Moment): Pixels {
  const t = readText(stored);
  const moment = inWhole(t, options);
  g.save();
  enter(g, t);
  const { lines } = layOut(g, t);
  const swash = Math.max(...lines.map((line) => line.swash));
  const light = _lightState(t, moment)?.glow ? 1 : 0;
  const sizes = HALF_LINE + light + (_revealState(t, moment) ? FARTHEST : 0);
  const pixels = pixelsAround(g, lines, reachOf(t) + backgroundReach(t) + swash + sizes * t.size);
  g.restore();
  return pixels;
}

/** Half the width of the longest line. */
export function anchorShift(g: Ctx, stored: Partial<TextData>): number {
  const t = { ...readText(stored), _tabular: undefined };
  g.save();
  setFont(g, t);
  const { width } = layOut(g, t);
  g.restore();
  return width / 2;
}
