// Gives the clips of a film the refreshed one in its place.
import { I18N } from '../../i18n/i18n';
import { reversedFile, stabilisedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { isOfOther, pictureOf } from '../../preview/censored/other-picture';
import { replay } from '../replay';
import { ReverseFx } from '../reverse';
import { StabFx } from '../stab-fx';
import { renewCleanSound } from '../work-files';
import type { Range } from './state';
import { sourceSpan } from './used-range';

export interface Swap {
  from: MediaItem;
  to: MediaItem;
  /** What the new film holds of the old one; null for all. */
  range: Range | null;
  /** The clips that play it, as they still are, each with what it is to be. */
  clips: [clip: Clip, copy: Clip][];
}

/**
 * Who shows or reads films otherwise than a clip plays them follows here, within the same undo step, and answers how
 * many places changed.
 */
export const followers: ((swap: Swap) => number)[] = [];

/** For clips that may show any part of a film: they follow only when the new one holds all of the old. */
export const followWhole =
  (replaceMedia: (clip: Clip, oldId: string, newId: string) => number) =>
  ({ from, to, range }: Swap): number =>
    range ? 0 : [...S.everyClip()].reduce((n, clip) => n + replaceMedia(clip, from.id, to.id), 0);

/** Moves what the clip plays of its media `d` seconds towards the beginning. */
function _przesun(clip: Clip, d: number): void {
  const file = reversedFile(clip) ?? stabilisedFile(clip);
  if (file) file.srcIn = Math.max(0, file.srcIn - d);
  else clip.in = Math.max(0, clip.in - d);
}

/** The clips of the film that show nothing but the range; it may have been edited since that was chosen. */
function clipsOf(media: MediaItem, range: Range | null): Clip[] {
  const isIn = ({ a, b }: Range) => !range || (range.a <= a && b <= range.b);
  return [...S.everyClip()].filter((clip) => clip.mediaId === media.id && isIn(sourceSpan(clip)));
}

/**
 * In one undo step, when the working files of reversed and stabilised clips are made anew too. `range` is what the new
 * film holds of the old one, null for all. `done` clips show the new one.
 */
export async function swap(
  from: MediaItem,
  to: MediaItem,
  range: Range | null,
  onError: (error: unknown) => void,
) {
  const clips = () => clipsOf(from, range);
  const isReversed = clips().some(reversedFile);
  const isSteadied = clips().some(stabilisedFile);
  const title = isReversed ? 'progress.reverse' : isSteadied ? 'progress.stabilize' : null;

  const change = async (copy: Clip): Promise<void> => {
    copy.mediaId = to.id;
    _przesun(copy, range?.a ?? 0);
    const [reversed, steadied] = [reversedFile(copy), stabilisedFile(copy)];
    if (reversed) reversed.path = await ReverseFx._file(copy, to);
    if (steadied) steadied.path = await StabFx._file(copy, to);
    renewCleanSound(copy);
  };
  const alongside = (changed: Swap['clips']): number => {
    for (const [clip, copy] of changed) {
      for (const place of clip._hides ?? []) {
        for (const note of place.at) note[0] -= range?.a ?? 0;
        if (!isOfOther(place, clip)) place.of = pictureOf(copy);
      }
    }
    return followers.reduce((n, follow) => n + follow({ from, to, range, clips: changed }), 0);
  };
  const each = () => new Map(clips().map((clip) => [clip, clip.id]));
  return replay({ title: title && I18N.t(title), host: 'clip' }, each, change, onError, { alongside });
}
