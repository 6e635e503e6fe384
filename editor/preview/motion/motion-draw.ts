// Draws a clip's picture through the looks of its motion effect: colour ghosts, torn bands, a mirror, grain, lines.
import { surfScale, workBuffers } from '../../base/surface';
import type { Clip } from '../../model/types';
import { intensityOf } from '../effects/intensity';
import { rnd } from '../effects/random';
import { surfFilter } from '../blur/filter';
import { isGlitchBurst } from './motion';
import { drawShadow } from '../clip/shadow';
import { inPieces } from '../blur/pieces';
import { copied, LONGEST, type SizedPicture } from '../blur/sized-picture';
import { splitColours } from './split-colours';
import { grainPattern, layScanLines, layTexture } from './textures';
import type { Ctx, Drawable } from '../types';

/** How far effects pull the colours apart, as a share of the picture's width. */
const APART = new Map([
  ['rgb', 0.008],
  ['vhslines', 0.005],
  ['glitch', 0.01],
]);

/** Inside the frame such an effect needs what lies beyond the picture's edge. */
export const pullsApart = (type: string): boolean => APART.has(type);

/** How opaque the two ghosts are, and the picture over them. */
const GHOST_ALPHA = 0.45;
const HAUNTED_ALPHA = 0.88;
/** They are drawn with a third of the surface's pixels: under the picture nobody sees more. */
const GHOST_DETAIL = 1 / 3;

const mirrorBuffer = workBuffers();
const ghostBuffer = workBuffers();

/**
 * Draws the picture centred on the origin, `dw` × `dh` large. The surface has the clip's place, opacity, filter
 * and shadow already; `baseFilter` is that filter in project pixels, `alpha` the opacity without the effect's own.
 * After ghosts the opacity stays lower, for all that belongs to the clip. `own` is the clip's size: a blurred picture
 * reaches beyond it.
 */
export function _drawWithFx(
  g: Ctx,
  source: Drawable,
  sw: number,
  sh: number,
  dw: number,
  dh: number,
  _clip: Clip,
  fx: Clip['fx'] | null | undefined,
  time: number,
  baseFilter: string,
  alpha: number,
  isOpaque = false,
  own = { dw, dh },
): void {
  const unit = surfScale(g);
  const plain = { picture: source, sw, sh, dw, dh };
  const shown = fx?.type === 'mirror' ? mirrored(plain, unit) : plain;
  drawShadow(g, shown);
  if (!fx) {
    drawWhole(g, shown);
    return;
  }
  const amount = intensityOf(fx);
  const isTorn = fx.type === 'glitch' && isGlitchBurst(time);
  const apart = fx.type === 'glitch' && !isTorn ? 0 : APART.get(fx.type);
  if (apart) {
    const offset = own.dw * apart * (amount + 0.3);
    const copy = copied(shown, unit);
    drawGhosts(g, copy, offset, baseFilter, alpha);
    // The ghosts show only beside the picture, whose colours are that far apart as well.
    const inside = splitColours(copy.picture, (offset * copy.sw) / dw, 0, isOpaque);
    drawWhole(g, { ...copy, picture: inside });
    if (isTorn) drawBands(g, copy, own, time, amount);
  } else drawWhole(g, shown);
  if (fx.type === 'grain') {
    const tile = Math.floor(4 * rnd(Math.floor(24 * time), 3));
    layTexture(g, own.dw, own.dh, grainPattern(g, tile), amount * 0.35, 'overlay');
  }
  if (fx.type === 'vhslines') layScanLines(g, own.dw, own.dh, amount * 0.5);
}

function place(g: Ctx, { picture, dw, dh }: SizedPicture, dx = 0): void {
  g.drawImage(picture, dx - dw / 2, -dh / 2, dw, dh);
}

function drawWhole(g: Ctx, shown: SizedPicture): void {
  if (g.filter === 'none') {
    place(g, shown);
    return;
  }
  const unit = surfScale(g);
  // Unless it is much larger it keeps its own pixels: scaled twice it would be softer than without a filter.
  const copy = copied(shown, shown.sw >= 2 * shown.dw * unit ? unit : Infinity);
  inPieces(g, () => place(g, copy));
}

/** Two copies in false colours, beside the picture to the left and to the right. */
function drawGhosts(g: Ctx, shown: SizedPicture, offset: number, baseFilter: string, alpha: number): void {
  const before = baseFilter === 'none' ? '' : `${baseFilter} `;
  const detail = Math.min(surfScale(g) * GHOST_DETAIL, shown.sw / shown.dw);
  const [dw, dh] = [shown.dw + 2 * offset, shown.dh];
  const ghosts = ghostBuffer(Math.min(LONGEST, dw * detail), Math.min(LONGEST, dh * detail));
  const { canvas } = ghosts;
  ghosts.scale(canvas.width / dw, canvas.height / dh);
  ghosts.translate(dw / 2, dh / 2);
  ghosts.globalAlpha = alpha * GHOST_ALPHA;
  const small = copied(shown, detail, 'low');
  for (const [hue, dx] of [
    [-70, -offset],
    [130, offset],
  ]) {
    ghosts.filter = surfFilter(ghosts, `${before}saturate(8) hue-rotate(${hue}deg)`);
    inPieces(ghosts, () => {
      place(ghosts, small, dx);
      // One alone would tint the picture's edge.
      const column = dx > 0 ? 0 : Math.ceil(small.sw) - 1;
      const from = dx > 0 ? -shown.dw / 2 : shown.dw / 2 + dx;
      ghosts.drawImage(small.picture, column, 0, 1, small.sh, from, -dh / 2, Math.abs(dx), dh);
    });
  }
  const own = g.filter;
  g.filter = 'none';
  g.globalAlpha = 1;
  place(g, { ...shown, picture: canvas, dw, dh });
  g.filter = own;
  g.globalAlpha = alpha * HAUNTED_ALPHA;
}

/** Two to four bands of the picture, pulled sideways. */
function drawBands(
  g: Ctx,
  shown: SizedPicture,
  { dw, dh }: Pick<SizedPicture, 'dw' | 'dh'>,
  time: number,
  amount: number,
): void {
  const count = 2 + Math.floor(3 * rnd(time, 21));
  for (let i = 0; i < count; i++) {
    const y = rnd(Math.floor(8 * time) + i, 30 + i);
    const height = Math.min(0.02 + 0.07 * rnd(time, 40 + i), 1 - y);
    const shift = (rnd(time, 50 + i) - 0.5) * amount * dw * 0.16;
    g.save();
    g.beginPath();
    g.rect(shift - dw / 2, (y - 0.5) * dh, dw, height * dh);
    g.clip();
    place(g, shown, shift);
    g.restore();
  }
}

/**
 * The picture's left half and its mirror image as one picture, so that no filter, edge or shadow shows a seam.
 * `unit` is the number of surface pixels in one unit of `dw`. Lasts until the next mirrored picture.
 */
export function mirrored({ picture, sw, sh, dw, dh }: SizedPicture, unit: number): SizedPicture {
  const half = Math.ceil(Math.min(sw, dw * unit) / 2);
  const g = mirrorBuffer(2 * half, Math.min(sh, dh * unit));
  const { width, height } = g.canvas;
  g.drawImage(picture, 0, 0, sw / 2, sh, 0, 0, half, height);
  g.translate(width, 0);
  g.scale(-1, 1);
  g.drawImage(picture, 0, 0, sw / 2, sh, 0, 0, half, height);
  return { picture: g.canvas, sw: width, sh: height, dw, dh };
}
