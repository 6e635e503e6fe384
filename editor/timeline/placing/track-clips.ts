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
function renewIds(clip: Clip): void {
  clip.id = U.uid();
  for (const child of clip.children ?? []) {
    const followers = clip.children!.filter(({ follow }) => follow === child.id);
    renewIds(child);
    for (const follower of followers) follower.follow = child.id;
  }
}

/** A deep copy with an id of its own, on no track yet. */
export function copyClip(clip: Clip, changes: Partial<Clip> = {}): Clip {
  const copy = { ...U.deepClone(clip), ...changes };
  renewIds(copy);
  return copy;
}

/** Clips that follow the movement of `from` and start at `since` or later follow `to` from now on. */
export function passFollowers(from: Clip, to: Clip, since = 0): void {
  for (const clip of S.everyClip()) if (clip.follow === from.id && clip.start >= since) clip.follow = to.id;
}
