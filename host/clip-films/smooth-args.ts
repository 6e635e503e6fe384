// Smooth slow motion: ffmpeg draws the frames between the frames. It does so on one core, so pieces are made side by side.
import { sep } from 'node:path';
import { fpsOrUsual } from '../../common/smooth-slow-motion';
import { colourTags, pictureArgs, type ColourInfo } from '../sources/colour-tags';
import { secondsText, stretchArgs, STRETCH_MIN } from '../ffmpeg/stretch-args';

/** For the pieces: nearly without loss, and they always join. */
export const PLYNNE_POSREDNI = '-c:v mjpeg -q:v 2 -pix_fmt yuvj420p'.split(' ');

export interface SmoothPiece {
  i: number;
  /** Seconds from the start of the stretch. */
  a: number;
  len: number;
  ostatni: boolean;
}

/** At most `n` pieces, none shorter than a second. */
export function planPlynnegoZwolnienia(dlugosc: number, n: number): SmoothPiece[] {
  const duration = Math.max(STRETCH_MIN, dlugosc);
  const count = Math.max(1, Math.min(Math.floor(n), Math.floor(duration)));
  const len = duration / count;
  return Array.from({ length: count }, (_, i) => {
    const ostatni = i === count - 1;
    return { i, a: i * len, len: ostatni ? duration - i * len : len, ostatni };
  });
}

export const minterpolateFilter = (fpsOut: number): string =>
  `minterpolate=fps=${Math.round(fpsOut)}:mi_mode=mci:mc_mode=aobmc:me_mode=bidir:vsbmc=1`;

export function buildPlynneKawalekArgs(o: {
  src: string;
  start: number;
  k: SmoothPiece;
  fpsSrc: number;
  fpsOut: number;
  /** Filters that come first; "" for none. */
  pre: string;
  videoArgs: string[];
  out: string;
}): string[] {
  const { a, len, ostatni } = o.k;
  const fps = Math.round(o.fpsOut);
  // The frames at a joint need the source's frames on both sides of it.
  const overlap = 2 / fpsOrUsual(o.fpsSrc);
  const from = o.start + a;
  // In whole frames of the piece, so that the first one shows exactly the moment at which the last piece ended.
  const before = Math.min(Math.max(0, from), Math.ceil(overlap * fps) / fps);
  const filter = [
    o.pre,
    ostatni && 'tpad=stop_mode=clone:stop=2',
    minterpolateFilter(fps),
    `trim=start=${before.toFixed(4)}:duration=${len.toFixed(4)}`,
    'setpts=PTS-STARTPTS',
  ];
  return [
    '-y',
    ...stretchArgs(from - before, before + len + (ostatni ? 0 : overlap)),
    '-i',
    o.src,
    ...'-map 0:v:0 -an -sn -dn -vf'.split(' '),
    filter.filter(Boolean).join(','),
    ...o.videoArgs,
    ...`-fps_mode cfr -r ${fps}`.split(' '),
    o.out,
  ];
}

/** The list file of the pieces in their order. */
export const listaConcat = (pliki: string[]): string =>
  ['ffconcat version 1.0', ...pliki.map((path) => `file ${quoted(path)}`), ''].join('\n');

const quoted = (path: string) => `'${path.replaceAll(sep, '/').replaceAll("'", String.raw`'\''`)}'`;

/** Joins the pieces of `lista` and adds the sound of the stretch. */
export function buildPlynneZlozenieArgs(o: {
  lista: string;
  src: string;
  /** Of `src`. */
  info: ColourInfo;
  start: number;
  duration: number;
  hasAudio: boolean;
  /** Of `otherTracksOff` for `src`. */
  tracks: string[];
  videoArgs: string[];
  audioArgs: string[];
  out: string;
}): string[] {
  const duration = ['-t', secondsText(o.duration)];
  const sound = [...stretchArgs(o.start, o.duration), ...o.tracks, '-i', o.src];
  return [
    ...'-y -f concat -safe 0 -i'.split(' '),
    o.lista,
    ...(o.hasAudio ? sound : []),
    '-map',
    '0:v:0',
    ...(o.hasAudio ? ['-map', '1:a?'] : []),
    ...pictureArgs([], colourTags(o.info)),
    ...o.videoArgs,
    ...(o.hasAudio ? o.audioArgs : ['-an']),
    ...duration,
    '-movflags',
    '+faststart',
    o.out,
  ];
}
