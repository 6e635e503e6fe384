// Runs in the editor's page: reads the numbers off a film's pictures as the sequential decoder gives them.
import { SeqDec } from '../../editor/media/seqdec/seqdec';
import { DIGITS } from '../numbered-film';

const canvas = new OffscreenCanvas(DIGITS, 1);
const ctx = canvas.getContext('2d', { willReadFrequently: true })!;

function numberIn(picture: CanvasImageSource): number {
  ctx.drawImage(picture, 0, 0, DIGITS, 1);
  const { data } = ctx.getImageData(0, 0, DIGITS, 1);
  return Array.from({ length: DIGITS }, (_, i) => (data[i * 4] > 128 ? 2 ** i : 0)).reduce((a, b) => a + b);
}

/** The numbers at these rising times, and the size of the last picture. */
export async function numbersAt(
  path: string,
  fps: number,
  times: number[],
): Promise<{ numbers: number[]; size: number[] }> {
  const source = new SeqDec.Source(path, times[0], fps);
  try {
    if (!(await source.open())) throw source._blad!;
    const numbers: number[] = [];
    for (const time of times) {
      await source.frameAt(time);
      numbers.push(numberIn(source.obraz()!));
    }
    const picture = source.obraz()!;
    const size =
      'displayWidth' in picture
        ? [picture.displayWidth, picture.displayHeight]
        : [picture.width, picture.height];
    return { numbers, size };
  } finally {
    source.close();
  }
}
