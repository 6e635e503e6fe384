// Where the pixels of a film lie in the frame, and which film lies under a place.
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { shownTime } from '../playback/shown-time';
import { restingMatrix } from '../preview/clip/resting';
import { Preview } from '../preview/preview';
import { Playback } from '../playback/playback';
import type { Film, Point } from './types';

/** From pixels of the film to project pixels. Animations would carry what follows the film away from it. */
export function filmToProject({ clip, parent, w, h }: Film, time: number): DOMMatrix {
  const own = restingMatrix(clip, time, w, h);
  const { w: W, h: H } = S.canvasSize();
  return parent ? restingMatrix(parent, time, W, H).multiply(own) : own;
}

/** Films of older projects have no saved size. */
function filmOf(clip: Clip, media: MediaItem, parent?: Clip): Film {
  const player = media.width && media.height ? null : Playback._entryFor(clip, media).video;
  const [w, h] = player ? [player.videoWidth, player.videoHeight] : [media.width, media.height];
  return { clip, media, parent, w, h };
}

/** The topmost film that is seen now at this place of the frame, without the clip that shall follow it. */
export function filmUnder({ x, y }: Point, followerId: string): Film | null {
  let found: Film | null = null;
  Preview.forEachVisual(shownTime(), (clip, _track, parent) => {
    const media = S.mediaById(clip.mediaId);
    if (media?.type !== 'video' || clip.audioOnly || clip.id === followerId) return;
    // A widget places the films inside it by itself.
    if (parent && !S.isCompound(parent)) return;
    const film = filmOf(clip, media, parent);
    const pixel = filmToProject(film, S.playhead).inverse().transformPoint({ x, y });
    if (pixel.x >= 0 && pixel.x <= film.w && pixel.y >= 0 && pixel.y <= film.h) found = film;
  });
  return found;
}
