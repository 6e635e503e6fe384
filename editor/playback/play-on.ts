// Lets a film play on over a cut at which nothing was taken out: with one player nobody hears or sees it.
import { endOf } from '../model/clip-span';
import type { Clip, ClipEntry, TimelineTrack } from '../model/types';
import { loudness, sourceTime } from './active';
import { playersOf, playSame } from './players';
import { state, type PlaybackEntry } from './state';

/** Seconds by which times that meet may be off. */
const ROUNDING = 0.001;

const meet = (a: number, b: number): boolean => Math.abs(a - b) < ROUNDING;

const goesOn = (a: Clip, b: Clip, track: TimelineTrack): boolean =>
  !a.freeze &&
  !b.freeze &&
  (a.speed || 1) === (b.speed || 1) &&
  meet(endOf(a), b.start) &&
  meet(sourceTime(a, b.start), b.in) &&
  loudness(a, track, b.start) === loudness(b, track, b.start);

const filtersOf = (entry: PlaybackEntry): string =>
  playersOf(entry)
    .map((player) => player._zxFiltKey)
    .join();

/**
 * Clips that have just begun take the player of the clip before them, which gets the one that stood ready. Not where
 * the sound changes: a player that stands ready has its new loudness and filters at once.
 */
export function playOn(active: ClipEntry[]): void {
  const { _elements: entries } = state;
  for (const { clip, track } of active) {
    const ready = entries.get(clip.id);
    if (!ready || ready._live) continue;
    const before = track.clips.find((one) => goesOn(one, clip, track));
    if (!before) continue;
    const playing = entries.get(before.id);
    if (playing?._live && playSame(playing, ready) && filtersOf(playing) === filtersOf(ready))
      entries.set(before.id, ready).set(clip.id, playing);
  }
}
