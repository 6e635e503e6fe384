// Makes room at one time on all tracks at once, so that they stay in step; the caller holds the edit.
import { S } from '../../model/s';
import { _splitClipAt, SHORTEST_PIECE } from '../cutting/cut';
import { startsFrom, straddles } from './overlap';

/**
 * Moves what starts at `at` or later by `delta` seconds, and what starts just before it, as sound may before its film.
 * Answers how many clips lie across `at` and stay.
 */
export function rippleShiftAll(at: number, delta: number): number {
  let staying = 0;
  for (const track of S.project.tracks) {
    if (track.locked) continue;
    for (const clip of track.clips) {
      const isAcross = straddles(clip, at);
      if (startsFrom(clip, isAcross ? at - SHORTEST_PIECE : at)) clip.start += delta;
      else if (isAcross) staying++;
    }
    S.sortTrack(track);
  }
  return staying;
}

/** Cuts the film at `t`; texts, overlays, backgrounds and logos stay whole. Answers how many clips it cut. */
export function _splitStraddlingAt(t: number): number {
  let cut = 0;
  for (const track of S.project.tracks) {
    if (track.locked || track.type === 'text' || track.role === 'overlay') continue;
    const across = track.clips.filter(
      (clip) => clip.type !== 'bg' && !clip._logo && straddles(clip, t, SHORTEST_PIECE),
    );
    for (const clip of across) _splitClipAt(clip, track, t);
    cut += across.length;
  }
  return cut;
}
