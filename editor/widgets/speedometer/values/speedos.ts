// Finds the project's speedometers, those that share readings, and readings whose film was replaced.
import { fileSize } from '../../../model/clips/clips';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { partsOf } from '../../../playback/active';
import type { WidgetClip } from '../../core/types';
import { isSpeedo, readingOf } from '../settings';
import type { SpeedoReading } from '../types';

/** All of the project by their starts, those inside compound clips as if they lay on the timeline too. */
export const speedos = (): WidgetClip[] =>
  S.project.tracks
    .flatMap(({ clips }) => clips.flatMap(partsOf))
    .filter(isSpeedo)
    .toSorted((a, b) => a.start - b.start);

/** Cut or copied, speedometers go on with the same readings. */
export function hasReadings({ segs }: SpeedoReading): (clip: Clip) => clip is WidgetClip {
  const wanted = JSON.stringify(segs);
  return (clip): clip is WidgetClip =>
    isSpeedo(clip) && JSON.stringify(readingOf(clip.text.widget)?.segs) === wanted;
}

/** Whether another film, now with that size, has taken the place of the one that was read. */
export const isOfOther = ({ mediaId, bytes }: SpeedoReading, now = fileSize(mediaId)): boolean =>
  !!bytes && now > 0 && now !== bytes;

/** Readings of an older project are of what it shows now, as far as anybody can know. */
export function noteOlderReadings(): void {
  for (const clip of S.everyClip()) {
    const read = isSpeedo(clip) && readingOf(clip.text.widget);
    if (read && read.segs.length > 0) read.bytes ||= fileSize(read.mediaId);
  }
}
