// Gives every frame of the film the source pictures that belong to its time.
import { endOf } from '../model/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Media } from '../media/media';
import { Playback } from '../playback/playback';
import { stages } from '../preview/kinds';
import { Preview } from '../preview/preview';
import { Transitions } from '../preview/transitions/transitions';
import type { Drawable } from '../preview/types';
import { _atFrame, _seekVideo, hasPicture, isStopped, type Wanted } from './players';
import { _preOpenSeq, _seqFrame, _seqUsable, closeSource, cutsOutPeople } from './seq-path';
import { state } from './state';

/** Players kept open: each holds a decoder and pictures, and too many of them freeze. */
const MAX_LIVE = 6;
/** Frames after which what nobody needed may go. */
const TRIM_DISTANCE = 30;
const MOST_SEEKS = 2;
const LAST_MOMENT = 0.001;

/** The films that are visible at a time. Missing files stay black. */
function wantedAt(time: number): Wanted[] {
  const wanted: Wanted[] = [];
  Preview.forEachVisual(time, (clip, _track, parent) => {
    const media = S.mediaById(clip.mediaId);
    if (media?.type !== 'video' || media.missing) return;
    // Clips inside others stand on their last frame after their end.
    const shown = parent ? Math.min(time, endOf(clip) - LAST_MOMENT) : Transitions.tailTime(clip, time);
    wanted.push({ clip, media, t: Playback.sourceTime(clip, shown) });
  });
  return wanted;
}

/** Puts all films on their frames for this time: those with a decoding stream, those with a player, or both. */
export async function _prepareFrame(time: number, advance = true, seek = true): Promise<void> {
  const all = wantedAt(time).map((wanted) => ({
    ...wanted,
    isSeq: _seqUsable(wanted.clip, wanted.media),
  }));
  const chosen = all.filter(({ isSeq }) => (isSeq ? advance : seek));
  for (const { clip } of chosen) state._lru.set(clip.id, state._frame);
  const ready = chosen.map(async (wanted) => {
    if (wanted.isSeq && (await _seqFrame(wanted.clip, wanted.media, wanted.t))) return;
    await standAt(wanted);
  });
  if (advance) _preOpenSeq(time);
  await Promise.all(ready);
  for (const wanted of chosen) if (!isStopped() && cutsOutPeople(wanted.clip)) await cutOut(wanted);
}

async function standAt(wanted: Wanted): Promise<void> {
  for (let i = 0; i < MOST_SEEKS && !isStopped() && !_atFrame(wanted); i++) await _seekVideo(wanted);
  if (!isStopped() && !_atFrame(wanted))
    console.warn(`${wanted.media.name}: klatka ${state._frame + 1} nie stoi na ${wanted.t.toFixed(3)} s`);
}

async function cutOut({ clip, media, t }: Wanted): Promise<void> {
  const { video: player } = Playback._entryFor(clip, media);
  if (player) await stages.cutOut?.(clip, player, player.videoWidth, player.videoHeight, t).catch(() => {});
}

export const _frameUsesBgRemove = (time: number): boolean =>
  wantedAt(time).some(({ clip }) => cutsOutPeople(clip));

/** Copies the players' pictures, so that the players can go on. False when a film has none to copy. */
export async function _snapshot(time: number): Promise<boolean> {
  _clearSnapshots();
  const players = wantedAt(time).filter(({ clip }) => !state._seq.has(clip.id));
  const copies = players.map(async ({ clip, media }) => {
    const { video } = Playback._entryFor(clip, media);
    if (!video || !hasPicture(video)) return false;
    state._snap.set(clip.id, await createImageBitmap(video));
    return true;
  });
  return (await Promise.all(copies.map((copy) => copy.catch(() => false)))).every(Boolean);
}

function forgetSnapshot(clipId: string): void {
  state._snap.get(clipId)?.close();
  state._snap.delete(clipId);
}

export function _clearSnapshots(): void {
  for (const clipId of state._snap.keys()) forgetSnapshot(clipId);
}

/** The picture that `_prepareFrame` has made ready. */
export function getFrame(clip: Clip, media: MediaItem, time: number): Drawable | null {
  const opened = state._seq.get(clip.id)?.source;
  if (opened?.klatka) return opened.obraz();
  const { img, video } = Playback._entryFor(clip, media);
  if (img)
    return (
      Media.gifFrame(media, Playback.sourceTime(clip, time)) ??
      (img.complete && img.naturalWidth > 0 ? img : null)
    );
  const copy = state._fast ? state._snap.get(clip.id) : undefined;
  return copy?.width ? copy : video;
}

/** Begins frame `frame` of the film: what it shows is not to be released. */
export function _touchDecoders(time: number, frame: number): void {
  state._frame = frame;
  Preview.forEachVisual(time, ({ id }) => state._lru.set(id, frame));
}

/** Releases decoders and players that were not needed for a while. */
export function _trimDecoders(frame: number): void {
  const isIdle = (clipId: string): boolean => frame - (state._lru.get(clipId) ?? -1) >= TRIM_DISTANCE;
  for (const clipId of state._seq.keys()) {
    if (!isIdle(clipId)) continue;
    closeSource(clipId);
    state._lru.delete(clipId);
  }
  const live = [...Playback._elements].filter(([, { video }]) => video).map(([clipId]) => clipId);
  live.sort((a, b) => (state._lru.get(a) ?? -1) - (state._lru.get(b) ?? -1));
  for (const clipId of live.slice(0, Math.max(0, live.length - MAX_LIVE))) {
    if (!isIdle(clipId)) break;
    Playback._drop(clipId);
    forgetSnapshot(clipId);
    state._lru.delete(clipId);
  }
}
