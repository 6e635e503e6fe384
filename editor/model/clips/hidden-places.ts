// What censors hide in a film, as its clip keeps it: places in its picture by the seconds of its file.
import { _coerce, isRecord } from '../coerce';
import type { Clip, HiddenAt, HiddenPlace } from '../types';
import { mediaSecond, shownSeconds } from './clip-span';

const NUMBERS = 7;
/** Farther than any file reaches, in seconds. */
export const BEYOND = 1e6;
/** Seconds of the file that only come from rounding, and those for which nothing needs to be kept. */
const ROUNDING = 0.0002;
const TOO_SHORT = 0.02;
/** Parts of the picture that can't be told from rounding. */
const SAME_PLACE = 0.0005;

function sanitizePlace(stored: unknown): HiddenPlace[] {
  if (!isRecord(stored) || !Array.isArray(stored.at)) return [];
  const isWhole = (one: unknown): one is HiddenAt =>
    Array.isArray(one) && one.length === NUMBERS && one.every(Number.isFinite);
  const at = stored.at.filter(isWhole).sort(([a], [b]) => a - b);
  if (at.length === 0) return [];
  const of = _coerce<unknown[]>([], stored.of).filter((picture) => typeof picture === 'string');
  return [{ by: _coerce('', stored.by), of, isRound: stored.isRound === true, at }];
}

export const sanitizePlaces = (stored: unknown): HiddenPlace[] =>
  Array.isArray(stored) ? stored.flatMap(sanitizePlace) : [];

/** A film without any has no such field. */
export function keepPlaces(film: Clip, places: HiddenPlace[]): void {
  if (places.length > 0) film._hides = places;
  else delete film._hides;
}

function between(from: HiddenAt, to: HiddenAt, second: number): HiddenAt {
  const share = to[0] > from[0] ? (second - from[0]) / (to[0] - from[0]) : 0;
  const mixed = from.map((value, i) => value + (to[i] - value) * share) as HiddenAt;
  mixed[0] = second;
  return mixed;
}

/** Null when nothing is hidden there at that second. */
export function placeAt({ at }: HiddenPlace, second: number): HiddenAt | null {
  const [first, last] = [at[0], at.at(-1)!];
  if (second < first[0] - ROUNDING || second > last[0] + ROUNDING) return null;
  const next = at.findIndex(([other]) => other >= second);
  if (next === 0) return first;
  return next < 0 ? last : between(at[next - 1], at[next], second);
}

/** Leaves out what the others give anyway; in the order of their seconds. */
export function thinned(at: HiddenAt[]): HiddenAt[] {
  if (at.length < 3) return at;
  const [first, last] = [at[0], at.at(-1)!];
  let farthest = 0;
  let most = SAME_PLACE;
  // Of the same second the ends may differ from each other.
  for (let i = 1; i < at.length - 1; i++) {
    const given = between(first, last, at[i][0]);
    const off = Math.max(...at[i].map((value, n) => Math.abs(value - given[n])));
    if (off > most) [farthest, most] = [i, off];
  }
  if (farthest === 0) return [first, last];
  return [...thinned(at.slice(0, farthest + 1)), ...thinned(at.slice(farthest)).slice(1)];
}

/** What of a place is hidden between two seconds of the file; null when that is nothing. */
export function hiddenBetween(place: HiddenPlace, from: number, to: number): HiddenPlace | null {
  const start = Math.max(from, place.at[0][0]);
  const end = Math.min(to, place.at.at(-1)![0]);
  if (end - start < TOO_SHORT) return null;
  const inner = place.at.filter(([second]) => start < second && second < end);
  return { ...place, at: [placeAt(place, start)!, ...inner, placeAt(place, end)!] };
}

/** Seconds of the file to both sides of a piece for which it keeps all notes: so far it may be lengthened again. */
const NEARBY = 30;
/** Of the distance to the piece. */
const FARTHER = 0.2;

/** Leaves out most of what lies far from the piece: a film with a tracked censor may be cut a hundred times. */
export function forgetFar(piece: Clip): void {
  const [from, to] = shownSeconds(piece);
  const stepAt = (second: number): number => {
    const distance = Math.max(from - second, second - to);
    return distance > NEARBY ? FARTHER * distance : 0;
  };
  for (const place of piece._hides ?? []) {
    const last = place.at.length - 1;
    let kept = -Infinity;
    place.at = place.at.filter(([second], i) => {
      if (i < last && second - kept < stepAt(second)) return false;
      kept = second;
      return true;
    });
  }
}

/** For the clip made of these pieces: each tells of its own part of the file, the outer ones also of what lies beyond. */
export function joinedPlaces(pieces: Clip[]): HiddenPlace[] {
  const [first, ...rest] = pieces.map(({ _hides = [] }) => _hides);
  if (rest.every((places) => JSON.stringify(places) === JSON.stringify(first))) return first;
  const joints = pieces.slice(1).map((piece) => mediaSecond(piece, piece.in));
  const ahead = pieces[0].reversed ? -Infinity : Infinity;
  return [first, ...rest].flatMap((places, i) => {
    const ends = [joints[i - 1] ?? -ahead, joints[i] ?? ahead];
    return places.flatMap((place) => hiddenBetween(place, Math.min(...ends), Math.max(...ends)) ?? []);
  });
}
