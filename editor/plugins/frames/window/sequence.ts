// Which frame of a state is seen at a moment.
import type { ListItem } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { clamp } from '../../../base/values/numbers';
import type { FramesContext } from '../context';

const LONGEST = 60;

/** How many beats of the animation a frame lasts. */
export const countIn = ({ F }: FramesContext, item: ListItem): number =>
  F.count ? clamp(Math.round(Number(own(item, F.count)) || 1), 1, LONGEST) : 1;

/** The place of the frame, `seconds` after the animation began. */
export function frameAt(counts: readonly number[], seconds: number, fps: number, loop: boolean): number {
  const sequence = counts.flatMap((count, j) => Array<number>(count).fill(j));
  const beat = Math.max(0, Math.floor(seconds * fps));
  return sequence[loop ? beat % sequence.length : Math.min(beat, sequence.length - 1)];
}
