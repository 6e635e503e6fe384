// Lets a film play on where nothing changes but the clip: over a cut at which nothing was taken out, and while it is cut.
import { endOf } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../model/types';
import { loudness, sourceTime } from './active';
import { inFile } from './frames';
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

/** Seconds by which the playing film may be off for a clip that has just been made. */
const NEARBY = 0.06;

const isThere = (entry: PlaybackEntry, clip: Clip): boolean =>
  playersOf(entry).every((player) => {
    const place = inFile(entry, player, sourceTime(clip, S.playhead));
    return Math.abs(player.currentTime - place) < NEARBY;
  });

/**
 * Clips that have just begun take the player of the clip before them, which gets the one that stood ready. Not where
 * the sound changes: a player that stands ready has its new loudness and filters at once.
 */
function overCut({ clip, track }: ClipEntry, ready: PlaybackEntry): void {
  const { _elements: entries } = state;
  const before = track.clips.find((one) => goesOn(one, clip, track));
  if (!before) return;
  const playing = entries.get(before.id);
  if (playing?._live && playSame(playing, ready) && filtersOf(playing) === filtersOf(ready))
    entries.set(before.id, ready).set(clip.id, playing);
}

/** Where a clip is divided, or that is undone, nothing stands ready for the clip that is now under the playhead. */
function overEdit({ clip }: ClipEntry, active: Set<string>): void {
  const { _elements: entries } = state;
  const old = entries.get(clip.id);
  const fits = (entry: PlaybackEntry): boolean =>
    entry._live && (old ? playSame(entry, old) : entry.mediaId === clip.mediaId) && isThere(entry, clip);
  const [id, playing] = [...entries].find(([other, entry]) => !active.has(other) && fits(entry)) ?? [];
  if (!id || !playing) return;
  entries.delete(id);
  if (old) entries.set(id, old);
  entries.set(clip.id, playing);
}

/** Before new players are made for these clips, and before the players of clips that are gone are let go. */
export function playOn(clips: ClipEntry[]): void {
  const active = new Set(clips.map(({ clip }) => clip.id));
  for (const one of clips) {
    const ready = state._elements.get(one.clip.id);
    if (ready?._live || one.clip.freeze) continue;
    if (ready && isThere(ready, one.clip)) overCut(one, ready);
    else overEdit(one, active);
  }
}
