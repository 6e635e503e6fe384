// Keeps few decoders and players open: each holds pictures in memory, and too many of them freeze.
import { Playback } from '../../playback/playback';
import { Preview } from '../../preview/preview';
import { closeSource } from './seq-path';
import { forgetSnapshot } from './snapshots';
import { state } from '../state';

/** Players. */
const MAX_LIVE = 6;
/** Frames after which what nobody needed may go. */
const TRIM_DISTANCE = 30;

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
