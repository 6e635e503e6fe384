// Moves pictures in front of others and behind them: the upper track covers the lower.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { addLayer } from '../placing/free-layer';
import { addClip, removeClip } from '../placing/track-clips';
import { sayWhyNot, unlockedSelection } from './groups';

type Direction = -1 | 1;

export const isPicture = ({ clip, track }: ClipEntry): boolean =>
  track.type !== 'audio' && clip.type !== 'bg';

/** Others get in front of its pictures and behind them. */
const isLayer = (track: TimelineTrack): boolean =>
  isSeen(track) && !S.isBgTrack(track) && !S.isLogoTrack(track);

/**
 * The track of the next picture that the clip gets past, then those beyond up to the picture after that; none when there
 * is nothing to get past. It follows the clips that went `before` it: a picture between would tear them apart.
 */
function wayOf({ clip, track }: ClipEntry, dir: Direction, before: readonly ClipEntry[]): TimelineTrack[] {
  const { tracks } = S.project;
  const row = tracks.indexOf(track);
  const ahead = dir < 0 ? tracks.slice(0, row).toReversed() : tracks.slice(row + 1);
  const isMet = (other: Clip): boolean => S.overlaps(clip.start, endOf(clip), other);
  const layers = ahead.filter((layer) => isLayer(layer) && layer.clips.some(isMet));
  const leader = layers.findIndex(({ clips }) =>
    before.some((other) => clips.includes(other.clip) && isMet(other.clip)),
  );
  if (layers.length === 0 || leader === 0) return [];
  const [passed, next] = layers.slice(Math.max(0, leader - 1));
  return ahead.slice(ahead.indexOf(passed), next && ahead.indexOf(next));
}

/** Takes the empty tracks right above the clip's old one to its new one. */
function bringEmpty(layer: TimelineTrack, from: TimelineTrack): void {
  const { tracks } = S.project;
  const isEmpty = (track: TimelineTrack): boolean =>
    track.type === from.type && track.clips.length === 0 && S.takesClips(track);
  const own = tracks.indexOf(from);
  const first = tracks.findLastIndex((track, row) => row < own && !isEmpty(track)) + 1;
  const empty = tracks.splice(first, own - first);
  tracks.splice(tracks.indexOf(layer), 0, ...empty);
}

/** Moves the clip onto a free track beyond the next picture, else onto a new one; false when it must stay. */
function pass(entry: ClipEntry, dir: Direction, before: readonly ClipEntry[]): boolean {
  const { clip, track } = entry;
  const { tracks } = S.project;
  const [passed, ...beyond] = wayOf(entry, dir, before);
  if (!passed) return false;
  const isAlone = track.clips.length === 1;
  const free = beyond.filter(
    (other) => other.type === track.type && other.muted === track.muted && S.takesClips(other),
  );
  let layer = free.find(({ clips }) => clips.length > 0 || !isAlone);
  if (!layer) {
    // Empty tracks stay above it, so that what comes there is seen.
    const row = dir < 0 ? tracks.indexOf(passed) : tracks.indexOf(free.at(-1) ?? passed) + 1;
    layer = addLayer(track.type, row);
    const { id, clips } = layer;
    // Alone on its track it takes that along, but for the id: censors are known to have moved by it.
    Object.assign(layer, isAlone && !S.isBgTrack(track) ? { ...track, id, clips } : { muted: track.muted });
  }
  removeClip(entry);
  addClip(layer, clip);
  // What is put there next is seen in front of the clip, but covers no titles.
  if (dir < 0 || (track.type === 'video' && passed.type === 'text')) bringEmpty(layer, track);
  if (isAlone) tracks.splice(tracks.indexOf(track), 1);
  return true;
}

/** Moves the selected pictures one layer: -1 to the front, 1 to the back. */
export function moveLayer(dir: Direction): void {
  const rowOf = ({ track }: ClipEntry): number => S.project.tracks.indexOf(track);
  const entries = unlockedSelection()
    .filter((entry) => isPicture(entry) && isSeen(entry.track))
    // The foremost first, so that each frees its place for the next.
    .sort((a, b) => dir * (rowOf(b) - rowOf(a)));
  if (entries.length === 0) return sayWhyNot('tl.selectVisualElement');
  const moved = S.edit(() => entries.filter((entry, i) => pass(entry, dir, entries.slice(0, i))));
  redraw('panel');
  if (moved.length > 0) U.toast(I18N.t(dir < 0 ? 'tl.movedToTop' : 'tl.movedToBottom'));
  else U.toast(I18N.t(dir < 0 ? 'tl.alreadyInFront' : 'tl.alreadyAtBack'));
}
