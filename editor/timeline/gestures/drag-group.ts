// Moving all clips of a group by the same time.
import { clamp } from '../../base/values/numbers';
import { endOf } from '../../model/clips/clip-span';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import type { ClipDrag } from './clip-drag';
import { carry } from './drag-blocks';
import { _groupMembers } from '../edits/groups';
import { startsFrom } from '../placing/overlap';
import { _snapClip } from './snap';

interface GroupMoveEntry extends ClipEntry {
  /** The clip's start at the press. */
  orig: number;
}

/** Stands for "no limit", in seconds. */
const UNLIMITED = 1e9;

/** How far the group can slide until one of its clips touches a stranger on its track. */
function _groupDeltaRange(entries: readonly GroupMoveEntry[]): { min: number; max: number } {
  // Members don't limit one another, since they keep their distances.
  const members = new Set(entries.map(({ clip }) => clip));
  let [min, max] = [-UNLIMITED, UNLIMITED];
  // A member at 4-6 between strangers at 0-3 and 9-11 gives 3 - 4 = -1 and 9 - 6 = 3. The tightest
  // limits of all members remain.
  for (const { clip, track, orig } of entries) {
    const end = orig + clip.duration;
    for (const other of track.clips) {
      if (members.has(other)) continue;
      if (endOf(other) <= orig + OVERLAP_TOLERANCE) min = Math.max(min, endOf(other) - orig);
      else if (startsFrom(other, end)) max = Math.min(max, other.start - end);
    }
  }
  return { min, max };
}

export function groupDrag(clip: Clip, points: readonly number[]): ClipDrag {
  const entries = _groupMembers(clip.groupId).map((entry) => ({ ...entry, orig: entry.clip.start }));
  const range = _groupDeltaRange(entries);
  const from = clip.start;
  const earliest = Math.min(...entries.map(({ orig }) => orig));
  const clips = entries.map((entry) => entry.clip);
  // Has to be made before the first movement: the carrier takes the present starts as its base.
  // The held clip is left out because its block is placed on its own.
  const others = carry(clips.filter((other) => other !== clip));
  return {
    clips,
    edges: () => [clip.start, endOf(clip)],
    follow(seconds) {
      // Only the held clip snaps, and the others take over its shift. If the earliest member
      // starts at 2, a wanted -6 becomes -2, so nothing gets below 0.
      const wanted = _snapClip(from + seconds, clip.duration, points) - from;
      const delta = clamp(Math.max(wanted, -earliest), range.min, range.max);
      // Counted from the start at the press, so that steps don't add up.
      for (const entry of entries) entry.clip.start = entry.orig + delta;
      others.moveTo(delta);
    },
    // Overlaps need no settling here, as the shift was kept within the range.
    drop() {
      for (const track of new Set(entries.map((entry) => entry.track))) S.sortTrack(track);
      return '';
    },
    clear: others.remove,
  };
}
