// The region that can be edited on the picture: that of the speedometer selected first.
import { isActive } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { type ClipBox, hidden } from '../../../preview/kinds';
import type { WidgetClip } from '../../core/types';
import { isSpeedo, readingOf } from '../settings';
import type { SpeedoReading } from '../types';
import { _targetAt, secondIn, isReadIn } from '../values/film-clips';
import { sourceToCanvas } from './place';
import { regionAt } from './region';

export interface RegionContext {
  clip: WidgetClip;
  read: SpeedoReading;
  /** The film with the display. */
  target: Clip;
  media: MediaItem;
  /** The source second whose region is shown and changed. */
  srcT: number;
  /** That of the shown frame's middle, for what was read in it. */
  shownT: number;
  /** On the picture. */
  box: ClipBox;
}

/** `time` is that of the shown picture. Null when there is no region to show. */
export function _regionCtx(time: number): RegionContext | null {
  const clip = S.selectedClips()[0]?.clip;
  if (hidden.clipId || !isSpeedo(clip) || !isActive(clip, time)) return null;
  const { widget } = clip.text;
  const read = widget.source === 'manual' ? null : readingOf(widget);
  const target = read && _targetAt(read, time);
  const media = target && S.mediaById(read.mediaId);
  if (!read || !target || !isReadIn(target, read) || !media?.width || !media.height) return null;
  // Keys lie at the start of a frame, which is shown as it is in its middle.
  const srcT = secondIn(read, target, Playback.editTime());
  const box = sourceToCanvas(regionAt(read, srcT), target, media, time);
  const shownT = secondIn(read, target, time);
  return box.w > 0 && box.h > 0 ? { clip, read, target, media, srcT, shownT, box } : null;
}
