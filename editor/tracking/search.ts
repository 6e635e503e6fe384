// Follows the marked object through the film, from one frame back to the beginning and on to the end.
import { FarTracker } from './far-tracker';
import { type Look, lookAt, looksThrough } from './looks';
import { reducedSize } from './mark';
import { inOrder, picturesOf } from './pictures';
import type { Piece } from './pieces';
import type { Frame, Marked, Sample } from './types';

/**
 * `start` is a time in the piece `home`, where the object was marked. Ends early when `isOver` says so, with what was
 * found until then. `tell` hears how many looks are done.
 */
export async function followBothWays(
  pieces: Piece[],
  home: Piece,
  marked: Marked,
  start: number,
  isOver: () => boolean,
  tell: (done: number, all: number) => void,
): Promise<{ before: Sample[]; after: Sample[] }> {
  const { width, height } = reducedSize(home.film);
  const tracker = new FarTracker();
  const pictures = picturesOf();
  const read = async ({ film, second }: Look): Promise<Frame> =>
    tracker.read(await pictures.at(film, second), width, height);

  const begin = lookAt(home.film, start);
  const i = pieces.indexOf(home);
  const back = looksThrough(pieces.slice(0, i + 1).toReversed(), begin, -1);
  const on = looksThrough(pieces.slice(i), begin, 1);
  let done = 0;

  async function pass(first: Frame, looks: Look[], isForwards: boolean): Promise<Sample[]> {
    const samples: Sample[] = [];
    if (looks.length === 0 || isOver()) return samples;
    await tracker.learn(first, marked);
    let next = 0;
    for await (const frame of inOrder(looks, isForwards, read)) {
      if (isOver()) break;
      const { film, t, isNew } = looks[next++];
      const found = await tracker.find(frame, isNew);
      if (t !== null) samples.push({ film, t, ...found });
      tell(++done, back.length + on.length);
    }
    return samples;
  }

  try {
    const first = await read(begin);
    const before = await pass(first, back, false);
    return { before: before.reverse(), after: await pass(first, on, true) };
  } finally {
    pictures.close();
    tracker.close();
  }
}
