// Clips come, go and are copied; the caller holds the edit.
import { deepClone } from '../../base/values/deep-clone';
import { uid } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { notePiece } from './pieces';

export function addClip(track: TimelineTrack, clip: Clip): void {
  track.clips.push(clip);
  S.sortTrack(track);
}

export function removeClip({ clip, track }: ClipEntry): void {
  track.clips = track.clips.filter((other) => other !== clip);
}

/** Who keeps ids of other clips in a clip's settings exchanges them there. */
export const linkOwners: ((clip: Clip, from: string, to: string) => void)[] = [];

function pointTo(clip: Clip, from: string, to: string): void {
  if (clip.follow === from) clip.follow = to;
  for (const place of clip._hides ?? []) if (place.by === from) place.by = to;
  for (const exchange of linkOwners) exchange(clip, from, to);
}

type OnNewId = (id: string, before: string) => void;

/** Players and pictures are kept by clip id, so the clips inside a compound clip get new ones too. */
function renewIds(clips: Clip[], onNewId?: OnNewId): void {
  for (const clip of clips) {
    const before = clip.id;
    clip.id = uid();
    onNewId?.(clip.id, before);
    for (const other of clips) pointTo(other, before, clip.id);
    renewIds(clip.children ?? [], onNewId);
  }
}

function copyAll(clips: Clip[], onNewId?: OnNewId): Clip[] {
  const copies = deepClone(clips);
  renewIds(copies, onNewId);
  return copies;
}

/** A piece of the clip, its sound or a frame of it: a deep copy with an id of its own, on no track yet. */
export const pieceOf = (clip: Clip, changes: Partial<Clip> = {}): Clip => ({
  ...copyAll([clip], notePiece)[0],
  ...changes,
});

/** Such copies for the same tracks; they follow each other's movement as the clips do. */
export const copyEntries = (entries: readonly ClipEntry[]): ClipEntry[] =>
  copyAll(entries.map(({ clip }) => clip)).map((clip, i) => ({ clip, track: entries[i].track }));

/** Clips that follow the movement of `from` and start at `since` or later follow `to` from now on. */
export function passFollowers(from: Clip, to: Clip, since = 0): void {
  for (const clip of S.everyClip()) if (clip.start >= since) pointTo(clip, from.id, to.id);
}
