// Follows the marked object through the film, from one frame back to the beginning and on to the end.
import { FarTracker, wakeTracker } from './far-tracker';
import { type Look, lookAt, looksThrough } from './looks';
import { reducedSize } from './mark';
import { inOrder, picturesOf } from './pictures';
import type { Piece } from './pieces';
import type { Frame, Marked, Sample } from './types';

/** Only after so many looks the user is told how far it is: showing that takes as long as a look. */
const TOLD = 3;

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
  const begin = lookAt(home.film, start);
  const i = pieces.indexOf(home);
  const back = looksThrough(pieces.slice(0, i + 1).toReversed(), begin, -1);
  const on = looksThrough(pieces.slice(i), begin, 1);
  let done = 0;
  let hasEnded = false;
  /** For both ways, and for good. */
  const isEnding = (): boolean => (hasEnded ||= isOver());

  async function pass(looks: Look[], isForwards: boolean): Promise<Sample[]> {
    const samples: Sample[] = [];
    if (looks.length === 0 || isEnding()) return samples;
    const tracker = wakeTracker();
    // Another worker reads the next picture meanwhile.
    const reader = new FarTracker();
    const pictures = picturesOf();
    const read = async ({ film, second }: Look): Promise<Frame> =>
      reader.read(await pictures.at(film, second), width, height);
    const all = [begin, ...looks];
    try {
      let next = 0;
      for await (const frame of inOrder(all, isForwards, read, isEnding)) {
        if (isEnding()) break;
        const look = all[next++];
        if (look === begin) {
          await tracker.learn(frame, marked);
          continue;
        }
        const found = await tracker.find(frame, look.isNew);
        if (look.t !== null) samples.push({ film: look.film, t: look.t, ...found });
        if (++done % TOLD === 0) tell(done, back.length + on.length);
      }
      tracker.rest();
      return samples;
    } catch (error) {
      hasEnded = true;
      tracker.close();
      throw error;
    } finally {
      pictures.close();
      reader.close();
    }
  }

  const [before, after] = await Promise.all([pass(back, false), pass(on, true)]);
  return { before: before.reverse(), after };
}
