// Clips come, go and are copied; the caller holds the edit.
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';

export function addClip(track: TimelineTrack, clip: Clip): void {
  track.clips.push(clip);
  S.sortTrack(track);
}

export function removeClip({ clip, track }: ClipEntry): void {
  track.clips = track.clips.filter((other) => other !== clip);
}

/** Players and pictures are kept by clip id, so the clips inside a compound clip get new ones too. */
function renewIds(clips: Clip[]): void {
  for (const clip of clips) {
    const followers = clips.filter(({ follow }) => follow === clip.id);
    clip.id = U.uid();
    for (const follower of followers) follower.follow = clip.id;
    renewIds(clip.children ?? []);
  }
}

function copyAll(clips: Clip[]): Clip[] {
  const copies = U.deepClone(clips);
  renewIds(copies);
  return copies;
}

/** A deep copy with an id of its own, on no track yet. */
export const copyClip = (clip: Clip, changes: Partial<Clip> = {}): Clip => ({
  ...copyAll([clip])[0],
  ...changes,
});

/** Such copies for the same tracks; they follow each other's movement as the clips do. */
export const copyEntries = (entries: readonly ClipEntry[]): ClipEntry[] =>
  copyAll(entries.map(({ clip }) => clip)).map((clip, i) => ({ clip, track: entries[i].track }));

/** Clips that follow the movement of `from` and start at `since` or later follow `to` from now on. */
export function passFollowers(from: Clip, to: Clip, since = 0): void {
  for (const clip of S.everyClip()) if (clip.follow === from.id && clip.start >= since) clip.follow = to.id;
}
