// The film that is followed may be cut: its pieces on the timeline.
import { endOf, type Span } from '../model/clips/clip-span';
import { toAbs } from '../model/clips/compound';
import { S } from '../model/s';
import { projectFps } from '../playback/shown-time';
import type { Film } from './types';

export interface Stretch {
  from: number;
  to: number;
}

/** While the follower is there. */
export interface Piece extends Stretch {
  film: Film;
}

/** Each frame shows what is there in its middle. */
export const framesOf = ({ from, to }: Stretch): { first: number; last: number } => ({
  first: Math.ceil(from * projectFps() - 0.5 - 1e-6),
  last: Math.ceil(to * projectFps() - 0.5 - 1e-6) - 1,
});

/** When both are there. */
function commonTime(follower: Span, { clip, parent = clip }: Film): Stretch {
  const clips = [follower, clip, parent];
  return { from: Math.max(...clips.map(({ start }) => start)), to: Math.min(...clips.map(endOf)) };
}

/**
 * All that the track shows of this film, in order, with copies of the clips: the user may cut and move them. Nothing when
 * the film is gone.
 */
export function piecesOf(follower: Span, film: Film): Piece[] {
  const track = S.findClip((film.parent ?? film.clip).id)?.track;
  if (!track) return [];
  /** A clip within a compound clip knows where it lay before. */
  const home = ({ clip, parent }: Film): string | undefined => (parent ? clip._trackId : track.id);
  return track.clips
    .flatMap((clip): Film[] =>
      S.isCompound(clip)
        ? clip.children.map((child) => ({ ...film, clip: toAbs(clip, child), parent: { ...clip } }))
        : [{ ...film, clip: { ...clip }, parent: undefined }],
    )
    .filter((one) => one.clip.mediaId === film.media.id && !one.clip.audioOnly && home(one) === home(film))
    .map((one) => ({ film: one, ...commonTime(follower, one) }))
    .filter((piece) => framesOf(piece).first <= framesOf(piece).last)
    .toSorted((a, b) => a.from - b.from);
}
