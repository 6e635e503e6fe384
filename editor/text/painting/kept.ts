// Keeps the pictures of letters that stand: extrusion, outlines and shadow cost far more than a picture of them.
import { MEGABYTE } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { STYLE_KEYS } from '../record';
import { drawLayers, reachOf, type Moved } from './layers';
import { enter, lean, type Layout } from './layout';

/** How the text lies when nothing moves it. */
export interface Rest {
  /** Surface pixels of one px of the text, across and down. */
  scaleX: number;
  scaleY: number;
  /** It doesn't move at the moment. */
  isStill: boolean;
}

/** What the letters' picture depends on. */
const LOOK: string[] = [
  'content',
  'extrudeShade',
  '_tabular',
  ...STYLE_KEYS.filter((key) => !/^(bg|light|reveal)/.test(key)),
];

const MOST_PICTURES = 60;
const MOST_BYTES = 192 * MEGABYTE;
/** Surface areas; what is larger is drawn anew, and only what can be seen of it. */
const LARGEST = 2;

/** Scales that differ by less show the same pixels. */
const SAME = 1e-5;

/** The one used last comes last. */
const pictures = new Map<string, HTMLCanvasElement>();

const bytesOf = ({ width, height }: HTMLCanvasElement): number => 4 * width * height;

function keep(key: string, picture: HTMLCanvasElement): void {
  pictures.delete(key);
  pictures.set(key, picture);
  let bytes = [...pictures.values()].reduce((sum, kept) => sum + bytesOf(kept), 0);
  for (const [oldest, kept] of pictures) {
    if (oldest === key || (pictures.size <= MOST_PICTURES && bytes <= MOST_BYTES)) break;
    pictures.delete(oldest);
    bytes -= bytesOf(kept);
  }
}

/** Fonts have come that other letters stood in for. */
export const forgetPictures = (): void => pictures.clear();

/** Draws the letters as they stand, from their picture if it isn't too large. */
export function drawKept(g: Ctx, t: TextData, { width, height }: Layout, lines: Moved[][], rest: Rest): void {
  const { scaleX, scaleY, isStill } = rest;
  const reach = reachOf(t);
  const halfHeight = height / 2 + reach;
  const y = Math.ceil(halfHeight * scaleY);
  const x = Math.ceil((width / 2 + reach + Math.abs(lean(t)) * halfHeight) * scaleX);
  const { canvas: surface } = g;
  if (!(x > 0 && y > 0 && 4 * x * y <= LARGEST * surface.width * surface.height)) {
    drawLayers(g, t, lines);
    return;
  }
  const key = `${scaleX} ${scaleY} ${JSON.stringify(t, LOOK)}`;
  let canvas = pictures.get(key);
  if (!canvas) {
    canvas = Object.assign(document.createElement('canvas'), { width: 2 * x, height: 2 * y });
    const letters = canvas.getContext('2d')!;
    letters.setTransform(scaleX, 0, 0, scaleY, x, y);
    enter(letters, t);
    drawLayers(letters, t, lines);
  }
  keep(key, canvas);

  g.save();
  // The picture leans already.
  g.transform(1, 0, lean(t), 1, 0, 0);
  const { a, b, c, d, e, f } = g.getTransform();
  const isSame = Math.max(Math.abs(a - scaleX), Math.abs(b), Math.abs(c), Math.abs(d - scaleY)) < SAME;
  // On whole pixels it stays as sharp as it was drawn; a slow movement would jerk there.
  if (isSame && isStill) g.setTransform(1, 0, 0, 1, Math.round(e), Math.round(f));
  else g.scale(1 / scaleX, 1 / scaleY);
  if (Math.hypot(a, b) * 2 < scaleX) g.imageSmoothingQuality = 'medium';
  g.drawImage(canvas, -x, -y);
  g.restore();
}
