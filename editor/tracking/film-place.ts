// Where the pixels of a film lie in the frame, and which film lies under a place.
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { shownTime } from '../playback/shown-time';
import { placePicture } from '../preview/clip/placement';
import { Preview } from '../preview/preview';
import type { AnimState } from '../preview/types';
import { Playback } from '../playback/playback';
import type { Point } from './types';

/** A clip that shows a film; its times are those of the timeline. */
export interface Film {
  clip: Clip;
  media: MediaItem;
  /** The compound clip around it. */
  parent?: Clip;
  /** Pixels. */
  w: number;
  h: number;
}

/** Without animations: they would carry what follows the film away from it. */
const STILL: AnimState = {
  dx: 0,
  dy: 0,
  rot: 0,
  blur: 0,
  alpha: 1,
  scale: 1,
  scaleX: 1,
  scaleY: 1,
  bright: 1,
};

/** From pixels of the film to project pixels. */
export function filmToProject({ clip, parent, w, h }: Film, time: number): DOMMatrix {
  const { w: W, h: H } = S.canvasSize();
  const place = (shown: Clip, width: number, height: number): DOMMatrix => {
    const at = Preview.transformAt(shown, time);
    const { matrix, dw, dh } = placePicture(shown, at, STILL, STILL, width, height, W, H);
    return matrix.scale(dw / width, dh / height).translate(-width / 2, -height / 2);
  };
  const own = place(clip, w, h);
  return parent ? place(parent, W, H).multiply(own) : own;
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
