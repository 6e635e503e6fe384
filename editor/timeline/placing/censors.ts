// Takes censors along when the film below them moves or gets another speed, or what they hide would show.
import { endOf } from '../../model/clips/clip-span';
import { scaleTimes } from '../../model/clips/clip-times';
import { KF } from '../../model/keyframes';
import { enforceNoOverlap, OVERLAP_TOLERANCE } from '../../model/tracks/no-overlap';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { _splitClipAt, trimStart } from '../cutting/cut';
import { _glueInto } from '../cutting/glue';
import { textTrackFor } from './free-text-track';
import { addClip, passFollowers, removeClip } from './track-clips';

/** A part of the film below a censor, as it lay before it moved. */
interface Below {
  film: Clip;
  from: number;
  length: number;
}

interface Held extends ClipEntry {
  start: number;
  below: Below[];
}

/** Seconds before a leap to the next place; nearer keys would count as one. */
const BEFORE_LEAP = 0.003;

const isSame = (a: number, b: number): boolean => Math.abs(a - b) <= OVERLAP_TOLERANCE;

/** How many times as long the film lasts now. */
const stretchOf = ({ film, length }: Below): number => film.duration / length;

const goTogether = (a: Below, b: Below): boolean =>
  isSame(a.film.start - a.from, b.film.start - b.from) && stretchOf(a) === 1 && stretchOf(b) === 1;

/** The main film is on the lowest track with a picture. */
function filmBelow(censor: Clip): Below[] {
  const isBelow = (clip: Clip): boolean => S.overlaps(censor.start, endOf(censor), clip);
  const track = S.project.tracks.findLast(
    (other) =>
      other.type === 'video' && !S.isBgTrack(other) && !S.isLogoTrack(other) && other.clips.some(isBelow),
  );
  return (track?.clips ?? [])
    .filter(isBelow)
    .map((film) => ({ film, from: film.start, length: film.duration }));
}

/** Cuts the censor where its film has parted, and takes each piece to the film there. */
function goWithFilm({ clip, track, below: [first, ...rest] }: Held): Clip[] {
  const pieces = [{ piece: clip, part: first }];
  for (const part of rest) {
    const last = pieces.at(-1)!;
    if (!goTogether(last.part, part))
      pieces.push({ piece: _splitClipAt(last.piece, track, part.from), part });
  }
  for (const { piece, part } of pieces) {
    const stretch = stretchOf(part);
    piece.start = part.film.start + (piece.start - part.from) * stretch;
    piece.duration *= stretch;
    if (stretch !== 1) scaleTimes(piece, stretch);
    // It may have begun before its film.
    if (piece.start < 0) trimStart(piece, 0);
  }
  return pieces.map(({ piece }) => piece).sort((a, b) => a.start - b.start);
}

/** A frozen picture shows what the piece before it hides. */
const isFrozenBetween = (a: Clip, b: Clip): boolean =>
  [...S.everyClip()].some(
    (clip) => clip.freeze && isSame(clip.start, endOf(a)) && isSame(endOf(clip), b.start),
  );

/** From its last place the clip leaps to the first one of what is glued to it. */
function leapAtEnd(clip: Clip): void {
  const t = clip.duration - BEFORE_LEAP;
  for (const [property, keys] of Object.entries(clip.kf)) {
    if (keys.length === 0) continue;
    const v = KF.value(clip, property, t, keys[0].v);
    clip.kf[property] = [...keys.filter((key) => key.t < t), { t, v, e: 'hold' }];
  }
}

/** Pieces that meet are one censor again. */
function joined([first, ...rest]: Clip[]): Clip[] {
  const censors = [first];
  for (const piece of rest) {
    const last = censors.at(-1)!;
    const isApart = endOf(last) < piece.start - OVERLAP_TOLERANCE;
    if (isApart && !isFrozenBetween(last, piece)) {
      censors.push(piece);
      continue;
    }
    last.duration = piece.start - last.start;
    leapAtEnd(last);
    _glueInto(last, piece);
    passFollowers(piece, last);
  }
  return censors;
}

/**
 * Call it before film moves, and its answer afterwards: that takes the censors along, but for those that the user moves.
 * The caller holds the edit.
 */
export function holdCensors(moved: readonly Clip[] = []): () => void {
  const held = S.project.tracks
    .filter(({ locked }) => !locked)
    .flatMap((track) => track.clips.map((clip) => ({ clip, track, start: clip.start })))
    .filter(({ clip }) => clip.type === 'censor' && !clip.follow && !moved.includes(clip))
    .map((entry): Held => ({ ...entry, below: filmBelow(entry.clip) }))
    .filter(({ below }) => below.length > 0);
  return () => {
    held.forEach(removeClip);
    // Film that has become longer pushes what follows.
    enforceNoOverlap();
    for (const entry of held) {
      entry.clip.start = entry.start;
      const pieces = goWithFilm(entry);
      for (const piece of pieces) removeClip({ ...entry, clip: piece });
      for (const censor of joined(pieces)) addClip(textTrackFor(censor, entry.track.id), censor);
    }
  };
}
