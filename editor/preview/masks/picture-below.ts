// Reads back what is already drawn on a surface, for a censor to hide or a magnifier to enlarge.
import { workBuffer } from '../../base/surface';
import { state } from '../state';
import type { Ctx } from '../types';

/** Whole surface pixels. */
export interface Area {
  x: number;
  y: number;
  w: number;
  h: number;
}

const buffer = workBuffer();

/**
 * A copy of the area, which lasts until the next one. Inside a compound clip it also shows what lies below
 * the compound: a lone censor has nothing else to hide.
 */
export function pictureBelow(g: Ctx, { x, y, w, h }: Area): HTMLCanvasElement {
  state._belowRead = true;
  const copy = buffer(w, h);
  copy.translate(-x, -y);
  const under = state._under;
  if (under) {
    const { a, b, c, d, e, f } = under.toSurface.inverse();
    copy.save();
    copy.transform(a, b, c, d, e, f);
    copy.drawImage(under.surface, 0, 0);
    copy.restore();
  }
  copy.drawImage(g.canvas, 0, 0);
  return copy.canvas;
}

/** Each round squares the share that still shines through. */
const ROUNDS = 3;

/**
 * Makes a picture opaque that let the frame's edge in, without changing its colours, and black where it is
 * empty: what a censor covers must not shine through.
 */
export function makeOpaque(g: Ctx): void {
  g.save();
  g.resetTransform();
  g.filter = 'none';
  for (let i = 0; i < ROUNDS; i++) g.drawImage(g.canvas, 0, 0);
  g.globalCompositeOperation = 'destination-over';
  g.fillStyle = '#000';
  g.fillRect(0, 0, g.canvas.width, g.canvas.height);
  g.restore();
}
