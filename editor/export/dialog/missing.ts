// Names what the film will lack: files or their ends, clips' own films, and widgets whose plugins are missing.
import { fmtTime } from '../../base/values/time-texts';
import { fileName } from '../../base/values/paths';
import { endOf, inAfter, mediaSecond } from '../../model/clips/clip-span';
import { mediaIn } from '../../model/clips/media-use';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { blockKindOf } from '../../timeline/kinds';
import { blockLabel } from '../../timeline/view/label';
import { partsInRange } from '../frames/in-range';
import { state } from '../state';

/** Hidden and audio tracks count too: their sound may be heard. */
export const mediaInRange = (t0: number, t1: number): MediaItem[] =>
  [...new Set(partsInRange(t0, t1).flatMap(mediaIn))].flatMap((id) => S.mediaById(id) ?? []);

export function _missingInRange(t0: number, t1: number): string[] {
  const files = mediaInRange(t0, t1).flatMap((media) =>
    media.missing ? [media.name || fileName(media.path)] : [],
  );
  const filmless = partsInRange(t0, t1)
    .filter(({ id }) => state._filmless.has(id))
    .map((clip) => blockLabel(clip, S.mediaById(clip.mediaId)));
  return [...new Set([...files, ...filmless])];
}

/** Seconds. Less comes from rounding. */
const LEAST_LOSS = 0.1;

/** The clips that play beyond the end of their file, which may have been longer once. */
export function _beyondEnd(t0: number, t1: number): string[] {
  // The films inside a widget may end before it.
  const own = new Set([...S.everyClip()].map(({ id }) => id));
  return partsInRange(t0, t1).flatMap((clip) => {
    const media = S.mediaById(clip.mediaId);
    if (!media || media.missing || media.type === 'image') return [];
    if (clip.freeze || !own.has(clip.id)) return [];
    // A reversed one begins with the last.
    const [first, last] = [Math.max(clip.start, t0), Math.min(endOf(clip), t1)].map((time) =>
      mediaSecond(clip, inAfter(clip, time - clip.start)),
    );
    const isLost = Math.max(first, last) > media.duration + LEAST_LOSS;
    return isLost ? [`${blockLabel(clip, media)} · ${fmtTime(clip.start)}`] : [];
  });
}

export function withoutPlugin(t0: number, t1: number): string[] {
  const widgets = partsInRange(t0, t1).flatMap((clip) => {
    const kind = blockKindOf(clip);
    return kind?.fault(clip) === 'missing' ? [kind.label(clip)] : [];
  });
  return [...new Set(widgets)];
}
