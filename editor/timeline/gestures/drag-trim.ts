// Trimming a clip by one of its edges.
import { deepClone } from '../../base/values/deep-clone';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { endOf, inAfter } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import type { ClipDrag } from './clip-drag';
import { _shiftKf } from '../cutting/cut';
import { keepFollowers } from '../placing/following';
import { _roboczy, resolveOverlapRipple, srcLen, trimBounds } from '../placing/overlap';
import { _snapVal } from './snap';
import { redrawWave } from '../view/waves';

/** Seconds. */
const SHORTEST_CLIP = 0.05;
/** Seconds that the user may pull past the end of a working file without being told. */
const UNNOTICED = 0.001;
/** Keyframes don't follow a start that moved by fewer seconds. */
const SAME_START = 0.0005;

/** Where trimming ends: at the neighbours and where the material does. */
function limits(clip: Clip, track: TimelineTrack) {
  const speed = clip.speed || 1;
  const media = S.mediaById(clip.mediaId);
  const { minStart, maxEnd } = trimBounds(track, clip);
  const isStill = clip.freeze || !media || media.type === 'image';
  let sourceEnd = Infinity;
  if (S.isCompound(clip)) sourceEnd = Math.max(...clip.children.map(endOf));
  else if (!clip.freeze && (clip.type === 'video' || clip.type === 'audio')) sourceEnd = srcLen(clip, media);
  return {
    minStart,
    maxEnd,
    sourceStart: isStill ? -Infinity : clip.start - clip.in / speed,
    longest: (sourceEnd - clip.in) / speed,
  };
}

export function trimDrag(
  clip: Clip,
  track: TimelineTrack,
  edge: 'start' | 'end',
  points: readonly number[],
): ClipDrag {
  const atPress = deepClone(clip);
  const end = endOf(clip);
  const { minStart, maxEnd, sourceStart, longest } = limits(clip, track);
  let pastWorkFile = false;
  const notice = (missing: number): void => {
    pastWorkFile ||= missing > UNNOTICED && _roboczy(clip);
  };

  function moveStart(time: number): void {
    const wanted = clamp(time, minStart, end - SHORTEST_CLIP);
    notice(sourceStart - wanted);
    clip.start = Math.max(wanted, sourceStart);
    clip.duration = end - clip.start;
    const moved = clip.start - atPress.start;
    // Exactly 0 at the beginning of the source, whatever rounding says.
    clip.in = wanted > sourceStart ? inAfter(atPress, moved) : 0;
    // From what they were at the press, or each step would add its rounding; and now, since the picture is watched.
    const { kf, transform, text, pw } = deepClone(atPress);
    Object.assign(clip, { kf, transform, text }, pw && { pw });
    if (Math.abs(moved) > SAME_START) _shiftKf(clip, moved);
  }

  function moveEnd(time: number): void {
    const wanted = Math.max(SHORTEST_CLIP, time - clip.start);
    notice(wanted - longest);
    clip.duration = Math.max(SHORTEST_CLIP, Math.min(wanted, longest, maxEnd - clip.start));
  }

  return {
    clips: [clip],
    edges: () => [edge === 'start' ? clip.start : endOf(clip)],
    follow(seconds) {
      if (edge === 'start') keepFollowers(clip, () => moveStart(_snapVal(atPress.start + seconds, points)));
      else moveEnd(_snapVal(end + seconds, points));
      redrawWave(clip);
    },
    drop() {
      resolveOverlapRipple(track, clip);
      S.sortTrack(track);
      return pastWorkFile ? I18N.t('tl.workFileLimit') : '';
    },
  };
}
