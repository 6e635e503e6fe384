// Puts media from the library on the timeline.
import { U } from '../../base/u';
import { fmtTime } from '../../base/values/time-texts';
import { I18N, type TextKey } from '../../i18n/i18n';
import { endOf, type Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { clipOf } from '../../sound/sfx/place';
import { _nowaSciezka, _resolvedStart, resolveOverlap } from './overlap';
import { _splitStraddlingAt, rippleShiftAll } from './ripple';
import { addClip } from './track-clips';

export interface InsertOptions {
  /** True makes room on all tracks, false uses free space only; when absent, room is made if the place is taken. */
  ripple?: boolean;
  /** With `ripple`: cuts the clips that lie across the place. */
  split?: boolean;
}

/** Seconds shown of pictures, and of files whose length isn't known. */
const STILL_LENGTH = 4;
/** A clip dropped further than this behind the last one, in seconds, joins it without a gap. */
const MAGNETIC_DISTANCE = 0.01;

export const lengthOf = ({ type, duration }: MediaItem): number =>
  type !== 'image' && duration > 0 ? duration : STILL_LENGTH;

const trackTypeOf = (item: MediaItem): 'audio' | 'video' => (item.type === 'audio' ? 'audio' : 'video');

const endOfTracks = (...tracks: TimelineTrack[]): number => Math.max(0, ...clipsOf(tracks).map(endOf));

/** The tracks on which an item may land by itself, from the top. */
export const tracksFor = (item: MediaItem): TimelineTrack[] =>
  S.project.tracks.filter((track) => track.type === trackTypeOf(item) && S.takesClips(track));

/** Where the main film or its sound lies. */
const _defaultTrackFor = (item: MediaItem): TimelineTrack | undefined =>
  tracksFor(item).at(item.type === 'audio' ? 0 : -1);

const fits = (item: MediaItem, track: TimelineTrack): boolean =>
  !track.locked && track.type === trackTypeOf(item);

/** Tells the user why the item can't lie on the track. */
function isRefused(item: MediaItem, track: TimelineTrack): boolean {
  if (fits(item, track)) return false;
  if (track.locked) U.toast(I18N.t('tl.trackLocked'));
  else if (item.type === 'audio') U.toast(I18N.t('tl.dropAudioOnAudioTrack'), true);
  else U.toast(I18N.t(track.type === 'audio' ? 'tl.dropVideoOnVideoTrack' : 'tl.textTrackNoMedia'), true);
  return true;
}

/** The place that was asked for, and whether others must make room there. */
function plan(item: MediaItem, track: TimelineTrack, time: number, options: InsertOptions) {
  const duration = lengthOf(item);
  let start = Math.max(0, time);
  if (track.clips.length > 0 && start > endOfTracks(track) + MAGNETIC_DISTANCE) start = endOfTracks(track);
  return { start, duration, ripple: options.ripple ?? !S.isFree(track, start, duration) };
}

/** Where `insertMedia` would put the item without cutting anything; null where it can't lie. */
export function landing(
  item: MediaItem,
  track: TimelineTrack,
  time: number,
  options: InsertOptions = {},
): Span | null {
  if (!fits(item, track)) return null;
  const { start, duration, ripple } = plan(item, track, time, options);
  const span = { start, duration };
  if (ripple) span.start = _resolvedStart(track, span, start);
  else resolveOverlap(track, span);
  return span;
}

export function insertMedia(
  item: MediaItem,
  track: TimelineTrack,
  time: number,
  options: InsertOptions = {},
): void {
  if (isRefused(item, track)) return;
  const { start, duration, ripple } = plan(item, track, time, options);
  const clip = clipOf(item, start, duration);
  if (!ripple) {
    resolveOverlap(track, clip);
    S.edit(() => addClip(track, clip));
    return S.select([clip.id]);
  }
  const [cut, staying] = S.edit(() => {
    const pieces = options.split ? _splitStraddlingAt(start) : 0;
    clip.start = _resolvedStart(track, clip, start);
    const left = rippleShiftAll(clip.start, duration);
    addClip(track, clip);
    return [pieces, left];
  });
  S.select([clip.id]);

  const t = fmtTime(clip.start);
  if (cut > 0) U.toast(I18N.t('tl.rippleInsertedSplit', { t, n: cut }));
  else if (staying > 0) U.toast(I18N.t('tl.rippleInsertedStraddle', { t, n: staying }), true);
  else U.toast(I18N.t('tl.rippleInserted', { t }));
}

/** Above the other pictures, below the texts: the model puts it there. */
function addOverlayTrack(): TimelineTrack {
  const { tracks } = S.project;
  const n = tracks.filter((track) => track.role === 'overlay').length + 1;
  const track = S.makeTrack('video', I18N.t('tl.overlayTrackName', { n }));
  track.role = 'overlay';
  tracks.unshift(track);
  return track;
}

function addAudioTrack(): TimelineTrack {
  const track = _nowaSciezka('audio');
  S.project.tracks.push(track);
  return track;
}

/** On the first of the tracks that is free there, else on a new one; nothing is cut or moved. */
function placeOnFirstFree(
  item: MediaItem,
  time: number,
  tracks: TimelineTrack[],
  notices: Record<'onNew' | 'onExisting', TextKey>,
): Clip {
  const clip = clipOf(item, Math.max(0, time), lengthOf(item));
  const free = tracks.find((track) => S.isFree(track, clip.start, clip.duration));
  const track = S.edit(() => {
    const home = free ?? (item.type === 'audio' ? addAudioTrack() : addOverlayTrack());
    addClip(home, clip);
    return home;
  });
  S.select([clip.id]);
  U.toast(I18N.t(free ? notices.onExisting : notices.onNew, { t: fmtTime(clip.start), name: track.name }));
  return clip;
}

/** Prefers the track of the main film. */
function placeInFreeSpace(item: MediaItem | undefined, time: number): Clip | undefined {
  if (!item) return undefined;
  const main = _defaultTrackFor(item);
  const tracks = tracksFor(item).sort((a, b) => Number(b === main) - Number(a === main));
  return placeOnFirstFree(item, time, tracks, {
    onNew: 'tl.freeInsertedNew',
    onExisting: 'tl.freeInserted',
  });
}

export const dblclickMedia = (item: MediaItem | undefined): Clip | undefined =>
  placeInFreeSpace(item, Playback.editTime());

/** Over the other pictures where that is free; sound is ignored. */
export function insertOverlayAt(item: MediaItem, time: number): void {
  if (item.type === 'audio') return;
  placeOnFirstFree(item, time, tracksFor(item), {
    onNew: 'tl.overlayInserted',
    onExisting: 'tl.overlayInsertedExisting',
  });
}

/** Where no track takes the item, it gets one of its own, and nothing has to move. */
function insertOnDefaultTrack(item: MediaItem, time: number, options: InsertOptions): void {
  const track = _defaultTrackFor(item);
  if (track) insertMedia(item, track, time, options);
  else placeInFreeSpace(item, time);
}

export function appendMedia(item: MediaItem): void {
  const track = _defaultTrackFor(item);
  const before = track ? [track] : S.project.tracks.filter(({ type }) => type === trackTypeOf(item));
  insertOnDefaultTrack(item, endOfTracks(...before), { ripple: false });
}

/** Everything from `time` on moves right, and what lies across it is cut. */
export const insertMediaAt = (item: MediaItem, time: number): void =>
  insertOnDefaultTrack(item, time, { ripple: true, split: true });
