// Closes the gaps between clips.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { isFilmLong, moveTimes } from '../../model/clips/clip-times';
import { goesWith } from '../../model/clips/detached-sound';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip, TimelineTrack } from '../../model/types';
import { removeClip } from '../placing/track-clips';
import { SHORTEST_PIECE } from './cut';
import { censorWarning } from './left-censors';

/** Gaps up to this many seconds are closed, but aren't worth telling. */
const UNSEEN_GAP = 0.005;

interface Closed {
  /** Where clips will start without the gaps. */
  moves: [clip: Clip, start: number][];
  gaps: number;
  /** Gaps that must stay. */
  kept?: number;
  /** To be called within the edit, before the moves. */
  shorten?(): void;
}

interface Hole {
  from: number;
  to: number;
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

function packAll(tracks: TimelineTrack[]): Closed {
  const packed = tracks.map(pack);
  return {
    moves: packed.flatMap(({ moves }) => moves),
    gaps: packed.reduce((sum, { gaps }) => sum + gaps, 0),
  };
}

const isFilmTrack = (track: TimelineTrack): boolean =>
  track.type === 'video' && !S.isBgTrack(track) && !S.isLogoTrack(track);

/** The stretches before the end of these clips in which there is none. */
function holesIn(clips: Clip[]): Hole[] {
  const holes: Hole[] = [];
  let end = 0;
  for (const { start, duration } of clips.toSorted((a, b) => a.start - b.start)) {
    if (start > end + OVERLAP_TOLERANCE) holes.push({ from: end, to: start });
    end = Math.max(end, start + duration);
  }
  return holes;
}

const countSeen = (holes: Hole[]): number => holes.filter(({ from, to }) => to - from > UNSEEN_GAP).length;

/** Takes the time out of what is as long as the film. `goneBefore` counts the seconds that go before one of the film. */
function shorten(tracks: TimelineTrack[], goneBefore: (time: number) => number): void {
  for (const track of tracks) {
    const isGround = S.isBgTrack(track) || S.isLogoTrack(track);
    for (const clip of track.clips.filter((one) => isGround || isFilmLong(one))) {
      const { start, duration } = clip;
      const moved = (t: number): number => t - (goneBefore(start + t) - goneBefore(start));
      if (moved(duration) >= SHORTEST_PIECE) {
        clip.duration = moved(duration);
        moveTimes(clip, moved);
      } else if (clip.type === 'bg') {
        // The background of a deleted scene would push those of the next ones. Anything else stays whole.
        removeClip({ clip, track });
      }
    }
  }
}

/** Takes the time out in which no film is seen: all that isn't locked comes earlier by what lay before it. */
function closeFilm(film: TimelineTrack[]): Closed {
  const { tracks } = S.project;
  const sounds = clipsOf(tracks.filter(({ type }) => type === 'audio'));
  const isOfFilm = (sound: Clip): boolean => clipsOf(film).some((clip) => goesWith(clip, sound));
  // Sound of the film that is still there would stay, and no longer fit the pictures.
  const isKept = ({ from, to }: Hole): boolean =>
    sounds.some((sound) => S.overlaps(from, to, sound) && isOfFilm(sound));
  const holes = holesIn(clipsOf(film.filter(S.takesClips)));
  const kept = holes.filter(isKept);
  const closed = holes.filter((hole) => !kept.includes(hole));
  const goneBefore = (time: number): number =>
    closed.reduce((sum, { from, to }) => sum + Math.max(0, Math.min(to, time) - from), 0);
  const open = tracks.filter(({ locked }) => !locked);
  const moved = clipsOf(open).filter(({ start }) => goneBefore(start) > 0);
  return {
    moves: moved.map((clip) => [clip, clip.start - goneBefore(clip.start)]),
    shorten: () => shorten(open, goneBefore),
    gaps: countSeen(closed),
    kept: countSeen(kept),
  };
}

/** On all tracks that aren't locked. */
function closeAll(): Closed {
  const film = S.project.tracks.filter(isFilmTrack);
  if (clipsOf(film).length > 0) return closeFilm(film);
  return packAll(S.project.tracks.filter(({ locked }) => !locked));
}

/** On one track, or out of the whole film, whose tracks stay in step. */
export function removeGaps(track?: TimelineTrack): void {
  if (track?.locked) return;
  const closed = track ? pack(track) : closeAll();
  const { moves, gaps: n, kept = 0 } = closed;
  const warning = censorWarning(new Map(moves));
  if (moves.length > 0) {
    S.edit(() => {
      closed.shorten?.();
      for (const [clip, start] of moves) clip.start = start;
    });
    // A background may have gone with its gap.
    S.select(S.selectedClips().map(({ clip }) => clip.id));
  }
  const lines: string[] = [];
  const suffix = I18N.t(`tl.gapsSuffix${I18N.countForm(n)}`);
  if (n > 0) lines.push(I18N.t('tl.gapsRemoved', { n, suffix }) + warning);
  if (kept > 0) lines.push(I18N.t('tl.gapsKept', { n: kept }));
  U.toast(lines.join('\n') || I18N.t('tl.noGapsToRemove'), warning !== '');
}
