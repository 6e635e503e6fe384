// Sharpens pictures by draw calls, many times faster than the page's own filter does without a graphics card.
import { workBuffer, workBuffers } from '../../base/surface';
import { NAMED_FILTERS } from '../effects/named-filters';
import { splitNamed } from './filter';
import type { SizedPicture } from './sized-picture';
import type { Ctx } from '../types';

/** Surface areas; a picture that reaches far out of the frame would need more, while the filter sees only the frame. */
const LARGEST = 1.5;

const pictureBuffer = workBuffers();
const averageBuffer = workBuffer();
const brighterBuffer = workBuffer();
const darkerBuffer = workBuffer();
const shareBuffer = workBuffer();

const NEIGHBOURS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/**
 * A picture without a transparent pixel, through the named one of its filters, and the filters that are left; null
 * when that saves nothing or none is named. `unit` is the number of surface pixels in one unit of `dw`. Lasts until
 * the next one.
 */
export function sharpened(
  g: Ctx,
  shown: SizedPicture,
  filter: string,
  unit: number,
): [SizedPicture, string] | null {
  const { named: name, rest } = splitNamed(filter);
  const named = NAMED_FILTERS.get(name);
  const w = Math.round(shown.dw * unit);
  const h = Math.round(shown.dh * unit);
  if (!named || w * h > LARGEST * g.canvas.width * g.canvas.height) return null;
  const picture = pictureBuffer(w, h);
  const { canvas } = picture;
  if (shown.sw >= 2 * w) picture.imageSmoothingQuality = 'medium';
  picture.drawImage(shown.picture, 0, 0, canvas.width, canvas.height);

  const average = averageBuffer(w, h);
  average.drawImage(canvas, 0, 0);
  NEIGHBOURS.forEach(([x, y], i) => lay(average, canvas, 'source-over', 1 / (i + 1), x, y));
  // Surfaces hold no negative values: by how much each pixel is brighter than its neighbours, and by how much darker.
  const darker = darkerBuffer(w, h);
  darker.drawImage(canvas, 0, 0);
  lay(darker, average.canvas, 'lighten');
  const brighter = brighterBuffer(w, h);
  brighter.drawImage(darker.canvas, 0, 0);
  lay(brighter, average.canvas, 'difference');
  lay(darker, canvas, 'difference');

  const more = named.amount - 1;
  lay(picture, brighter.canvas, 'lighter');
  subtract(picture, darker.canvas);
  if (more > 0) {
    lay(picture, brighter.canvas, 'lighter', more);
    const share = shareBuffer(w, h);
    share.fillRect(0, 0, w, h);
    lay(share, darker.canvas, 'source-over', more);
    subtract(picture, share.canvas);
  }
  const left =
    named.contrast === 1 ? rest : `contrast(${named.contrast}) ${rest === 'none' ? '' : rest}`.trim();
  return [{ ...shown, picture: canvas, sw: canvas.width, sh: canvas.height }, left];
}

/** Black stays black. */
function subtract(g: Ctx, picture: HTMLCanvasElement): void {
  lay(g, picture, 'lighten');
  lay(g, picture, 'difference');
}

function lay(
  g: Ctx,
  picture: HTMLCanvasElement,
  how: GlobalCompositeOperation,
  alpha = 1,
  x = 0,
  y = 0,
): void {
  g.globalCompositeOperation = how;
  g.globalAlpha = alpha;
  g.drawImage(picture, x, y);
}
