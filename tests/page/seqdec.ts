// Runs in the editor's page: reads the numbers off a film's pictures as the sequential decoder gives them.
import { SeqDec } from '../../editor/media/seqdec/seqdec';
import { numberIn } from './number-in';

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
