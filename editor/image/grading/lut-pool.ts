// The project's pool of look-up tables: each is stored once, whatever number of clips uses it.
import { uid } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { Clip, Lut } from '../../model/types';

/** Colours along an edge: the packed picture has this number squared as its width, and cards take no more. */
export const LUT_MAX_SIZE = 64;

/** RGBA by the table's id, as the card wants them. */
const _lutPixCache = new Map<string, Uint8Array>();

/** More arguments at once are too many for a call. */
const SLICE = 0x8000;

export function _toBase64(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += SLICE) text += String.fromCharCode(...bytes.subarray(i, i + SLICE));
  return btoa(text);
}

export const _fromBase64 = (text: string): Uint8Array =>
  Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** Where a colour stands among the bytes of a table of `n`³: a picture of `n` squares side by side, one for each blue. */
export const byteAt = (n: number, r: number, g: number, b: number): number => (g * n * n + b * n + r) * 3;

export const lutPool = (): Lut[] => (S.project ? (S.project.luts ??= []) : []);

/** Tables that layers of plugins bring along, by their ids. */
const lent = new Map<string, Lut>();

export const lutById = (id: string): Lut | null =>
  lutPool().find((lut) => id && lut.id === id) ?? lent.get(id) ?? null;

const sameAs =
  (wanted: Omit<Lut, 'id'>) =>
  ({ size, data }: Lut): boolean =>
    size === wanted.size && data === wanted.data;

/** Gives the id under which the table can be used, in every project and by none of its own clips. */
export function lendLut(lut: Omit<Lut, 'id'>): string {
  const id = [...lent.values()].find(sameAs(lut))?.id ?? `lent-${uid()}`;
  lent.set(id, { ...lut, id });
  return id;
}

/** A copied clip takes its table along into other projects: `keepLut` brings it into them. */
export function takeLut({ grade }: Pick<Clip, 'grade'>): void {
  const lut = lutById(grade.lutId);
  if (lut) grade.lutId = lendLut(lut);
}

/** A clip that was copied, or comes out of a plugin's widget, brings its table into the project. No undo step. */
export function keepLut({ grade }: Pick<Clip, 'grade'>): void {
  const lut = lent.get(grade.lutId);
  if (lut) grade.lutId = addLut(lut);
}

/** Gives the id under which the colours are in the pool; equal ones keep their first name. No undo step. */
export function addLut(lut: Omit<Lut, 'id'>): string {
  const pool = lutPool();
  const same = pool.find(sameAs(lut));
  if (same) return same.id;
  const id = uid();
  pool.push({ ...lut, id });
  return id;
}

const usedLutIds = (): Set<string> =>
  new Set([...S.everyClip()].map(({ grade }) => grade?.lutId).filter(Boolean));

/** Drops the tables that no clip uses and no step of the history brings back. */
export function pruneLuts(): void {
  // What stands in the film's place shares its pool.
  if (!Array.isArray(S.project?.luts) || S._aside.length > 0) return;
  const used = usedLutIds();
  if (S.project.luts.every(({ id }) => used.has(id))) return;
  // Most steps share most of their texts.
  const steps = [...new Set([...S._undo, ...S._redo, S._pending ?? [], S._gesture ?? []].flat())];
  S.project.luts = S.project.luts.filter(({ id }) => used.has(id) || steps.some((text) => text.includes(id)));
}

/** Null for a table that can't be used: project files may hold anything. */
export function lutPixels(lut: Lut | null): Uint8Array | null {
  if (!lut?.data) return null;
  const known = _lutPixCache.get(lut.id);
  if (known) return known;
  try {
    const pixels = expand(lut);
    _lutPixCache.set(lut.id, pixels);
    return pixels;
  } catch (error) {
    console.warn(`LUT ${lut.name}:`, error);
    return null;
  }
}

function expand({ size, data }: Lut): Uint8Array {
  if (!Number.isInteger(size) || size < 2 || size > LUT_MAX_SIZE) throw new Error(`size ${size}`);
  const colours = _fromBase64(data);
  const count = size ** 3;
  if (colours.length < count * 3) throw new Error(`${colours.length} bytes for ${size}³`);
  const pixels = new Uint8Array(count * 4).fill(255);
  for (let i = 0; i < count; i++) pixels.set(colours.subarray(i * 3, i * 3 + 3), i * 4);
  return pixels;
}

/** The next project has tables of its own. */
export const forgetPixels = (): void => _lutPixCache.clear();
