// Which part of a film the timeline uses.
import { reversedFile, stabilisedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { sourceLength } from '../work-files';
import { state, type Range } from './state';

/** Leaving out less isn't worth a question: seconds, and a share of the film. */
const WORTHWHILE = { seconds: 30, share: 0.1 };

/** The seconds of its media that the clip, or the working file that it plays, was made from. */
export function sourceSpan(clip: Clip): Range {
  const file = reversedFile(clip) ?? stabilisedFile(clip);
  if (file) return { a: file.srcIn, b: file.srcIn + file.srcDur };
  const a = Math.max(0, clip.in);
  return { a, b: clip.freeze ? a : a + sourceLength(clip) };
}

/** Null when nothing uses the film, or something that may show any part of it. */
export function usedRange(media: MediaItem): Range | null {
  const clips = [...S.everyClip()];
  if (clips.some((clip) => S.mediaUsers.some((mediaOf) => mediaOf(clip).includes(media.id)))) return null;
  const spans = clips.filter(({ mediaId }) => mediaId === media.id).map(sourceSpan);
  const a = Math.max(0, Math.floor(Math.min(...spans.map((span) => span.a)) - state.ZAPAS));
  const end = Math.ceil(Math.max(...spans.map((span) => span.b)) + state.ZAPAS);
  const b = media.duration > 0 ? Math.min(end, media.duration) : end;
  return b > a ? { a, b } : null;
}

/** The used range when refreshing it alone saves much. */
export function offeredRange(media: MediaItem): Range | null {
  const range = usedRange(media);
  if (!range || !(media.duration > 0)) return null;
  const saved = media.duration - (range.b - range.a);
  return saved >= Math.max(WORTHWHILE.seconds, media.duration * WORTHWHILE.share) ? range : null;
}
