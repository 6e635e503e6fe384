// Gives the frame another shape: what stood inside it goes on to do so, and finds its way back.
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { settleLook } from '../looks/remember';
import { isWidget } from './kinds';
import { holdOnFilms, isMoved } from './on-film';
import { originOf, placeOf, putBack, settle } from './place';

/** What keys move stays as it is. A picture in the middle is whole in every frame, and backgrounds fill it. */
function isHeld(clip: Clip): boolean {
  if (isWidget(clip)) return true;
  const { type, text, transform, _turned } = clip;
  if (type === 'bg' || S.isCensor(clip) || isMoved(clip)) return false;
  return Boolean(text || _turned || transform.x || transform.y);
}

/** By so much, in project pixels and as a factor, rounding may move and resize a clip on its film. */
const ROUNDING = 0.001;
const SPOT = ['x', 'y', 'scale'] as const;

/** The film may have been moved meanwhile; a clip that it takes back to its old place stands there exactly as before. */
function goAlong(clip: Clip, follow: () => void): () => void {
  const from = originOf(clip);
  return () => {
    follow();
    delete clip._turned;
    // Changed words would fit it anew from there, and take a magnifier off its film.
    if (isWidget(clip)) return;
    const { ratio, was } = from;
    if (ratio !== S.project.ratio) clip._turned = { ...from, is: placeOf(clip) };
    else if (SPOT.every((field) => Math.abs(clip.transform[field] - was[field]) < ROUNDING))
      putBack(clip, was);
  };
}

/** Within the edit: no picture, widget or title that was whole is cut off by the new frame. */
export function turnFrame(ratio: string): void {
  const { project } = S;
  if (ratio === project.ratio) return;
  const { held: onFilms, spots } = holdOnFilms();
  const others = [...S.everyClip()].filter((clip) => !onFilms.has(clip) && isHeld(clip));
  const origins = others.map((clip) => originOf(clip));
  const follows = [...onFilms].map(([clip, follow]) => goAlong(clip, follow));
  project.ratio = ratio;
  others.forEach((clip, i) => settle(clip, origins[i]));
  for (const follow of [...follows, ...spots]) follow();
  for (const { clip } of S.selectedClips()) if (isWidget(clip)) settleLook(clip);
}

/** Within the edit, before the copies come to their tracks: as if they had been there when the frame was turned. */
export function turnCopies(copies: ClipEntry[], ratio: string): void {
  const { project } = S;
  const { tracks, ratio: today } = project;
  const clipsOn = (track: TimelineTrack): Clip[] =>
    copies.filter((copy) => copy.track === track).map(({ clip }) => clip);
  Object.assign(project, { ratio, tracks: tracks.map((track) => ({ ...track, clips: clipsOn(track) })) });
  turnFrame(today);
  project.tracks = tracks;
}
