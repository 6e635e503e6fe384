// Closes the gaps between clips.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip, TimelineTrack } from '../../model/types';
import { censorWarning } from './left-censors';

/** Gaps up to this many seconds are closed, but aren't worth telling. */
const UNSEEN_GAP = 0.005;

interface Closed {
  /** Where clips will start without the gaps. */
  moves: [clip: Clip, start: number][];
  gaps: number;
}

/** Joins the clips of one track, from the start of the film. */
function pack(track: TimelineTrack): Closed {
  const moves: Closed['moves'] = [];
  let gaps = 0;
  let oldEnd = 0;
  let end = 0;
  for (const clip of track.clips) {
    if (clip.start > oldEnd + UNSEEN_GAP) gaps++;
    oldEnd = Math.max(oldEnd, endOf(clip));
    const start = clip.start > end + OVERLAP_TOLERANCE ? end : clip.start;
    if (start !== clip.start) moves.push([clip, start]);
    end = Math.max(end, start + clip.duration);
  }
  return { moves, gaps };
}

/** Takes out the time in which none of `film` is seen: all clips come earlier by what lay before them. */
function takeOut(film: Clip[], clips: Clip[]): Closed {
  const holes: { from: number; to: number }[] = [];
  let end = 0;
  for (const { start, duration } of film.toSorted((a, b) => a.start - b.start)) {
    if (start > end + OVERLAP_TOLERANCE) holes.push({ from: end, to: start });
    end = Math.max(end, start + duration);
  }
  const goneBefore = (time: number): number =>
    holes.reduce((sum, { from, to }) => sum + Math.max(0, Math.min(to, time) - from), 0);
  const moved = clips.filter((clip) => goneBefore(clip.start) > 0);
  return {
    moves: moved.map((clip) => [clip, clip.start - goneBefore(clip.start)]),
    gaps: holes.filter(({ from, to }) => to - from > UNSEEN_GAP).length,
  };
}

const isFilmTrack = (track: TimelineTrack): boolean =>
  track.type === 'video' && !S.isBgTrack(track) && !S.isLogoTrack(track);

/** On all tracks that aren't locked; where there is no film, each is packed by itself. */
function closeAll(): Closed {
  const open = S.project.tracks.filter(({ locked }) => !locked);
  const film = S.project.tracks.filter(isFilmTrack);
  if (clipsOf(film).length > 0) return takeOut(clipsOf(film.filter(S.takesClips)), clipsOf(open));
  const packed = open.map(pack);
  return {
    moves: packed.flatMap(({ moves }) => moves),
    gaps: packed.reduce((sum, { gaps }) => sum + gaps, 0),
  };
}

/** On one track, or out of the whole film, whose tracks stay in step. */
export function removeGaps(track?: TimelineTrack): void {
  if (track?.locked) return;
  const { moves, gaps: n } = track ? pack(track) : closeAll();
  const warning = censorWarning(new Map(moves));
  if (moves.length > 0) {
    S.beginChange();
    for (const [clip, start] of moves) clip.start = start;
    S.commitAfter();
  }
  if (n === 0) return U.toast(I18N.t('tl.noGapsToRemove'));
  const suffix = I18N.t(`tl.gapsSuffix${I18N.countForm(n)}`);
  U.toast(I18N.t('tl.gapsRemoved', { n, suffix }) + warning, warning !== '');
}
