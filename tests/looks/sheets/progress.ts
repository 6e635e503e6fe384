// Sheets of progress widgets: each style large and small, over a bright and a dark film.
import { S } from '../../../editor/model/s';
import type { Ctx } from '../../../editor/preview/types';
import { box, paint } from '../../../editor/widgets/core/painting';
import { makeTextData } from '../../../editor/widgets/core/record';
import type { WidgetText } from '../../../editor/widgets/core/types';
import { PROG_STYLES } from '../../../editor/widgets/progress/settings';
import { PICTURES } from '../pictures';
import type { Sheet } from './film';

/** Of a film's part, in project pixels. */
const [W, H] = [640, 480];
/**
 * `x` and `y` are the middle of each spot. The large one reaches from 15 to 365 in height and the
 * small one from 380 to 470, so both fit into the 480 without touching.
 */
const LARGE = { x: 320, y: 190, w: 600, h: 350 };
const SMALL = { x: 320, y: 425, w: 240, h: 90 };

const SECONDS = 10;

/**
 * Takes the smaller of the two ratios, so the whole widget fits into the spot undistorted. Saving
 * and restoring keeps its shift and scale from reaching the next spot.
 */
function place(g: Ctx, text: WidgetText, tl: number, { x, y, w, h }: typeof LARGE): void {
  const size = box(text);
  const scale = Math.min(w / size.w, h / size.h);
  const clip = { ...S.makeClip(null, 0, SECONDS), type: 'text' as const, text };
  g.save();
  g.translate(x, y);
  g.scale(scale, scale);
  paint(g, text, { tl, dur: SECONDS, clip });
  g.restore();
}

/** `moments` are shares of the widget's time, in percent. */
const onFilms = (
  kind: string,
  looks: readonly string[],
  moments: number[],
  settings: (look: string) => Record<string, unknown>,
): Sheet => ({
  looks,
  moments,
  frame: [2 * W, H],
  size: 1.4,
  draw(g, look, moment) {
    const text = makeTextData(kind);
    Object.assign(text.widget, settings(look));
    // The frame is two parts wide, one for each film. The width gives the factor for both axes, so
    // nothing is stretched.
    g.scale(g.canvas.width / (2 * W), g.canvas.width / (2 * W));
    for (const film of ['day', 'night']) {
      g.drawImage(PICTURES.get(film)!, 900, 300, W, H, 0, 0, W, H);
      // A moment of 64 is drawn at second 6.4 of 10.
      for (const spot of [LARGE, SMALL]) place(g, text, (moment / 100) * SECONDS, spot);
      // Moves on to the right half for the dark film.
      g.translate(W, 0);
    }
  },
});

const STAGES = [0, 5, 30, 64, 100];

export const PROGRESS: Record<string, Sheet> = {
  progress: onFilms('progress', PROG_STYLES, STAGES, (style) => ({ style })),
  'colourful-progress': onFilms('progress', PROG_STYLES, STAGES, (style) => ({
    style,
    color: '#ff2d78',
    color2: '#ffb020',
    glow: true,
    label: 'Downloading',
  })),
};
