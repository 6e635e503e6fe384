// Keeps pictures of letters: extrusion, outlines and shadow cost far more to draw than a picture of them.
import { surfScale } from '../../base/surface';
import { MEGABYTE } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { drawLayers, reachOf, type Part } from './layers';
import { enter, lean, type Piece } from './layout';

/** How a text lies when nothing moves it. */
export interface Rest {
  /** Surface pixels of one px of the text, across and down. */
  scaleX: number;
  scaleY: number;
  /** It doesn't move at the moment. */
  isStill: boolean;
}

export const restOn = (g: Ctx): Rest => ({ scaleX: surfScale(g), scaleY: surfScale(g), isStill: true });

/** What a picture of letters doesn't depend on, besides its words, which are known: any other field may change it. */
const drawnElsewhere: { [Field in keyof TextData]?: undefined } = {
  content: undefined,
  x: undefined,
  y: undefined,
  anchor: undefined,
  bg: undefined,
  bgShape: undefined,
  bgPad: undefined,
  reveal: undefined,
  light: undefined,
  _before: undefined,
  _after: undefined,
  _preset: undefined,
  _styleId: undefined,
};

/** Letters that are drawn one by one share their text's record. */
const looks = new WeakMap<TextData, string>();

function lookOf(t: TextData): string {
  const look = looks.get(t) ?? JSON.stringify({ ...t, ...drawnElsewhere });
  looks.set(t, look);
  return look;
}

const MOST_PICTURES = 800;
const MOST_BYTES = 192 * MEGABYTE;
/** Surface areas; what is larger is drawn anew, and only what can be seen of it. */
const LARGEST = 2;
/** px; the soft edge of a letter reaches a little further. */
const EDGE = 2;
/** Scales that differ by less show the same pixels. */
const SAME = 1e-5;

/** The one used last comes last. */
const pictures = new Map<string, HTMLCanvasElement>();
let bytes = 0;

const bytesOf = ({ width, height }: HTMLCanvasElement): number => 4 * width * height;

function kept(key: string, draw: () => HTMLCanvasElement): HTMLCanvasElement {
  let picture = pictures.get(key);
  if (picture) pictures.delete(key);
  else {
    picture = draw();
    bytes += bytesOf(picture);
  }
  for (const [oldest, { width, height }] of pictures) {
    if (pictures.size < MOST_PICTURES && bytes <= MOST_BYTES) break;
    pictures.delete(oldest);
    bytes -= 4 * width * height;
  }
  pictures.set(key, picture);
  return picture;
}

/** Fonts have come that others stood in for. */
export function forgetPictures(): void {
  pictures.clear();
  bytes = 0;
}

/** An animation that enlarges the text much needs a picture of more pixels; a little doesn't show. */
const sharpnessFor = (zoom: number): number => (zoom > 1.25 ? 2 ** Math.ceil(Math.log2(zoom)) : 1);

/** Draws standing lines of a `width` and `height` around the origin from their picture; false if it would be too large. */
export function drawKept(
  g: Ctx,
  t: TextData,
  lines: Piece[][],
  { width, height }: { width: number; height: number },
  { isStill, ...rest }: Rest,
  part: Part = 'all',
): boolean {
  const sharpness = sharpnessFor(surfScale(g) / Math.sqrt(rest.scaleX * rest.scaleY));
  const [scaleX, scaleY] = [rest.scaleX * sharpness, rest.scaleY * sharpness];
  const swash = lines.flat().reduce((most, piece) => Math.max(most, piece.swash), 0);
  const reach = reachOf(t) + swash + EDGE;
  const halfHeight = height / 2 + reach;
  const y = Math.ceil(halfHeight * scaleY);
  const x = Math.ceil((width / 2 + reach + Math.abs(lean(t)) * halfHeight) * scaleX);
  const { canvas: surface } = g;
  if (!(x > 0 && y > 0 && 4 * x * y <= LARGEST * surface.width * surface.height)) return false;
  const words = lines.map((line) => line.map(({ text }) => text));
  const key = JSON.stringify([part, scaleX, scaleY, words]) + lookOf(t);
  const picture = kept(key, () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 2 * x, height: 2 * y });
    const letters = canvas.getContext('2d')!;
    letters.setTransform(scaleX, 0, 0, scaleY, x, y);
    enter(letters, t);
    drawLayers(letters, t, lines, part);
    return canvas;
  });

  g.save();
  // The picture leans already.
  g.transform(1, 0, lean(t), 1, 0, 0);
  const { a, b, c, d, e, f } = g.getTransform();
  const isSame = Math.max(Math.abs(a - scaleX), Math.abs(b), Math.abs(c), Math.abs(d - scaleY)) < SAME;
  // On whole pixels it stays as sharp as it was drawn; a slow movement would jerk there.
  if (isSame && isStill) g.setTransform(1, 0, 0, 1, Math.round(e), Math.round(f));
  else g.scale(1 / scaleX, 1 / scaleY);
  if (Math.hypot(a, b) * 2 < scaleX) g.imageSmoothingQuality = 'medium';
  g.drawImage(picture, -x, -y);
  g.restore();
  return true;
}

/** Draws a line or a letter from a picture of its own, if that isn't too large. */
export function drawAlone(g: Ctx, t: TextData, pieces: Piece[], rest: Rest, part: Part = 'all'): void {
  const [first, last] = [pieces[0], pieces.at(-1)];
  if (!first || !last) return;
  const width = last.x + last.width - first.x;
  const middle = first.x + width / 2;
  const around = pieces.map((piece) => ({ ...piece, x: piece.x - middle, y: 0 }));
  g.save();
  g.translate(middle, first.y);
  if (!drawKept(g, t, [around], { width, height: t.size }, rest, part)) drawLayers(g, t, [around], part);
  g.restore();
}
