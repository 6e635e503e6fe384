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

interface Piece {
  censor: Clip;
  /** The film over which it lies. */
  over: Below[];
}

/** Cuts the censor where its film has parted, and takes each piece to the film there. */
function goWithFilm({ clip, track, below: [first, ...rest] }: Held): Piece[] {
  const pieces: Piece[] = [{ censor: clip, over: [first] }];
  for (const part of rest) {
    const { censor, over } = pieces.at(-1)!;
    if (goTogether(over[0], part)) over.push(part);
    else pieces.push({ censor: _splitClipAt(censor, track, part.from), over: [part] });
  }
  for (const { censor, over } of pieces) {
    const [{ film, from }] = over;
    const stretch = stretchOf(over[0]);
    censor.start = film.start + (censor.start - from) * stretch;
    censor.duration *= stretch;
    if (stretch !== 1) scaleTimes(censor, stretch);
    // It may have begun before its film.
    if (censor.start < 0) trimStart(censor, 0);
  }
  return pieces.sort((a, b) => a.censor.start - b.censor.start);
}

/** A frozen picture shows what the piece before it hides. */
const isFrozenBetween = (a: Clip, b: Clip): boolean =>
  S.project.tracks.some(({ clips }) =>
    clips.some((clip) => clip.freeze && isSame(clip.start, endOf(a)) && isSame(endOf(clip), b.start)),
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
function joined([first, ...rest]: Piece[]): Clip[] {
  const censors = [first];
  for (const next of rest) {
    const last = censors.at(-1)!;
    const { start } = next.censor;
    const isApart = endOf(last.censor) < start - OVERLAP_TOLERANCE;
    const isNeeded = endOf(last.over.at(-1)!.film) > start + OVERLAP_TOLERANCE;
    if (isNeeded || (isApart && !isFrozenBetween(last.censor, next.censor))) {
      censors.push(next);
      continue;
    }
    last.censor.duration = start - last.censor.start;
    leapAtEnd(last.censor);
    _glueInto(last.censor, next.censor);
    passFollowers(next.censor, last.censor);
    last.over.push(...next.over);
  }
  return censors.map(({ censor }) => censor);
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
      for (const { censor } of pieces) removeClip({ ...entry, clip: censor });
      for (const censor of joined(pieces)) addClip(textTrackFor(censor, entry.track.id), censor);
    }
  };
}
