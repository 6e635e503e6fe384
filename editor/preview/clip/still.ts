// Tells whether clips look as they did, so that they needn't be drawn again.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { standing } from '../kinds';
import { isPlain } from './straight';
import { shownAt } from './shown';
import type { FrameProvider } from '../types';

/** Differs when the tracks look different. Null when that can't be told without drawing them. */
export function lookOf(
  tracks: TimelineTrack[],
  time: number,
  provider: FrameProvider,
  W: number,
  H: number,
): string | null {
  const clips = tracks.flatMap((track) => track.clips.filter((clip) => isActive(clip, time)));
  return clips.every((clip) => isStill(clip, time, provider)) ? placesOf(clips, time, W, H) : null;
}

/** Where the clips are seen, and how strongly. */
export const placesOf = (clips: Clip[], time: number, W: number, H: number): string =>
  JSON.stringify(
    clips.map((clip) => {
      const { place, anim, alpha } = shownAt(clip, time, W, H, 1) ?? {};
      return [clip.id, place, anim, alpha];
    }),
  );

/** It changes with nothing but its place. */
function isStill(clip: Clip, time: number, provider: FrameProvider): boolean {
  if (!isPlain(clip)) return false;
  const stands = standing.get(clip.type);
  if (stands) return stands(clip, time);
  const media = clip.type === 'image' ? S.mediaById(clip.mediaId) : undefined;
  if (!media) return false;
  const picture = provider.getFrame(clip, media, time);
  return picture instanceof HTMLImageElement && picture.naturalWidth > 0;
}
