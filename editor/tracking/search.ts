// Follows the marked object through the film, from one frame back to the beginning and on to the end.
import { frameIndex } from '../base/values/numbers';
import { Playback } from '../playback/playback';
import { projectFps } from '../playback/shown-time';
import { FarTracker } from './far-tracker';
import type { Film } from './film-place';
import { reducedSize } from './mark';
import { inOrder, picturesOf } from './pictures';
import type { Frame, Marked, Sample } from './types';

/** Looks at the object in a second, about: always whole frames of the project lie between two looks. */
const LOOKS = 15;

export interface Stretch {
  from: number;
  to: number;
}

/** Times of the timeline from the start towards the end, without the start. */
export function looksTowards(start: number, end: number): number[] {
  const fps = projectFps();
  const step = Math.max(1, Math.round(fps / LOOKS));
  const direction = end < start ? -1 : 1;
  const first = Math.round(start * fps);
  const count = Math.max(0, Math.floor((direction * (end * fps - first)) / step + 1e-6));
  const times = Array.from({ length: count }, (_, i) => (first + direction * (i + 1) * step) / fps);
  // What moves goes on moving in the last frames.
  const isShort = count > 0 && Math.abs(end - times[count - 1]) * fps > 0.99;
  return isShort ? [...times, end] : times;
}

/** The frame of the project on which the object was marked, or the nearest one with some way to go. */
export function startIn({ from, to }: Stretch, marked: number): number {
  const time = Math.min(Math.max(marked, from), Math.max(from, to - 0.05));
  return Math.max(from, frameIndex(time, projectFps()) / projectFps());
}

/** Ends early when `isOver` says so, with what was found until then. `tell` hears how many looks are done. */
export async function followBothWays(
  film: Film,
  marked: Marked,
  start: number,
  { from, to }: Stretch,
  isOver: () => boolean,
  tell: (done: number, all: number) => void,
): Promise<{ before: Sample[]; after: Sample[] }> {
  const { width, height } = reducedSize(film);
  const tracker = new FarTracker();
  const pictures = picturesOf(film);
  const read = async (time: number): Promise<Frame> => {
    // Each frame is shown as it is in its middle.
    const second = Playback.sourceTime(film.clip, time + 0.5 / projectFps());
    return tracker.read(await pictures.at(second), width, height);
  };
  const [back, on] = [looksTowards(start, from), looksTowards(start, to)];
  let done = 0;

  async function pass(first: Frame, times: number[]): Promise<Sample[]> {
    const samples: Sample[] = [];
    if (times.length === 0 || isOver()) return samples;
    await tracker.learn(first, marked);
    for await (const frame of inOrder(times, read)) {
      if (isOver()) break;
      samples.push({ t: times[samples.length], ...(await tracker.find(frame)) });
      tell(++done, back.length + on.length);
    }
    return samples;
  }

  try {
    const first = await read(start);
    const before = await pass(first, back);
    return { before: before.reverse(), after: await pass(first, on) };
  } finally {
    pictures.close();
    tracker.close();
  }
}
