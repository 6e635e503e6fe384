// Closes the gaps between clips.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { censorWarning } from './left-censors';

/** Gaps up to this many seconds are closed, but aren't worth telling. */
const UNSEEN_GAP = 0.005;

/** Where the track's clips will start without the gaps before them, and how many gaps there are. */
function pack(track: TimelineTrack): { moves: [clip: Clip, start: number][]; gaps: number } {
  const moves: [Clip, number][] = [];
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

/** On one track, or on all that aren't locked; each is packed from the start of the film by itself. */
export function removeGaps(track?: TimelineTrack): void {
  if (track?.locked) return;
  const tracks = track ? [track] : S.project.tracks.filter(({ locked }) => !locked);
  const packed = tracks.map(pack);
  const moves = packed.flatMap((result) => result.moves);
  const warning = censorWarning(new Map(moves));
  if (moves.length > 0) {
    S.beginChange();
    for (const [clip, start] of moves) clip.start = start;
    S.commitAfter();
  }
  const n = packed.reduce((sum, { gaps }) => sum + gaps, 0);
  if (n === 0) return U.toast(I18N.t('tl.noGapsToRemove'));
  const suffix = I18N.t(`tl.gapsSuffix${I18N.countForm(n)}`);
  U.toast(I18N.t('tl.gapsRemoved', { n, suffix }) + warning, warning !== '');
}
