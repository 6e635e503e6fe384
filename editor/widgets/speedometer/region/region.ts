// The region with the digits: where it is at a moment of the film, and which stretches a change makes out of date.
import type { FilmFile, RegionKey, SourceRegion, SpeedoReading, Stretch } from '../types';
import { joined } from '../values/stretches';

/** Seconds within which a moment counts as that of a key. */
export const KEY_TOL = 0.02;
/** Seconds between stretches that are read as one. */
const SAME_STRETCH = 0.05;
/** Stands for the film's beginning and end. */
const ALWAYS = 1e9;

const regionOf = ({ x, y, w, h, rot }: SourceRegion): SourceRegion => ({ x, y, w, h, rot: rot || 0 });

/** Of a film that is still to be read. */
export const newReading = ({ mediaId, variant }: FilmFile, region: SourceRegion): SpeedoReading => ({
  mediaId,
  variant,
  ...regionOf(region),
  keys: [],
  segs: [],
  stats: null,
  dirty: [],
});

/** It moves from key to key. */
export const isAnimated = ({ keys }: Pick<SpeedoReading, 'keys'>): boolean => keys.length > 0;

/** At a source second. */
export function regionAt(read: SpeedoReading, t: number): SourceRegion {
  const { keys } = read;
  const next = keys.findIndex((key) => !(key.t <= t));
  if (next <= 0) return regionOf((next === 0 ? keys[0] : keys.at(-1)) ?? read);
  const [from, to] = [keys[next - 1], keys[next]].map((key) => ({ ...regionOf(key), t: key.t }));
  const share = (t - from.t) / (to.t - from.t);
  const between = (side: keyof SourceRegion): number => from[side] + (to[side] - from[side]) * share;
  return { x: between('x'), y: between('y'), w: between('w'), h: between('h'), rot: between('rot') };
}

export const _keyIndexAt = ({ keys }: SpeedoReading, t: number): number =>
  keys.findIndex((key) => Math.abs(key.t - t) <= KEY_TOL);

/** From the last key before to the first one after: as far as the key at that moment moves the region. */
export function _span({ keys }: SpeedoReading, t: number): Stretch {
  const others = keys.map((key) => key.t).filter((other) => Math.abs(other - t) > KEY_TOL);
  return [others.findLast((other) => other < t) ?? -ALWAYS, others.find((other) => other > t) ?? ALWAYS];
}

export function _markDirty(read: SpeedoReading, from: number, to: number): void {
  read.dirty = joined([...read.dirty, [from, to]], SAME_STRETCH);
}

export const markAllDirty = (read: SpeedoReading): void => _markDirty(read, -ALWAYS, ALWAYS);

/** As far as the region at that moment reaches. */
export const markDirtyAround = (read: SpeedoReading, t: number): void =>
  isAnimated(read) ? _markDirty(read, ..._span(read, t)) : markAllDirty(read);

/** Sets the region at a source second: of a key there, of a new one, or for the whole film. */
export function _applyRegion(read: SpeedoReading, t: number, region: SourceRegion): void {
  const own = regionOf(region);
  if (!isAnimated(read)) Object.assign(read, own);
  else setKey(read, { t, ...own });
}

export function setKey(read: SpeedoReading, key: RegionKey): void {
  const existing = read.keys[_keyIndexAt(read, key.t)];
  if (existing) Object.assign(existing, { ...key, t: existing.t });
  else read.keys = [...read.keys, key].toSorted((a, b) => a.t - b.t);
}
