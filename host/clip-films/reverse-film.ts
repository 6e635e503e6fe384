// Turns the pictures and the sound of a film round.
import { writeFile } from 'node:fs/promises';
import type { MediaInfo, SourceStretch } from '../../common/bridge';
import { copyColours, pictureArgs } from '../sources/colour-tags';
import { ulamek } from '../export/copy-plan';
import { evenSizeFilter, mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { ffmpegStep, partOf, type Step } from '../ffmpeg/long-job';
import { START_ALIGNMENT } from '../sound/prepared-sound';
import { FPS_UNEVEN, probeMedia, readProbe } from '../sources/probe';
import { buildPlynneZlozenieArgs, listaConcat, PLYNNE_POSREDNI } from './smooth-args';
import { secondsText, stretchArgs } from '../ffmpeg/stretch-args';
import { wholeStretch } from '../sources/whole-stretch';
import { withScratchFiles } from '../files/work-file';

export interface FilmToReverse extends SourceStretch {
  hasAudio: boolean;
  /** Of `otherTracksOff`. */
  tracks: string[];
  /** Of the source. */
  info: MediaInfo | null;
  /** "" for ordinary films. */
  toneMap: string;
  out: string;
}

/** Bytes of pictures that ffmpeg may hold; a minute of a phone's film has thirty times as many. */
const HELD_MAX = 2 ** 30;
const BYTES_PER_PIXEL = 1.5;
const USUAL_PIXELS = 1920 * 1080;
/** Share of the time that the copy takes of a film that is too large to be held. */
const COPYING = 0.4;

// Picture and sound fill the whole stretch before they are turned round: one that ends early must begin late.

export const reversedSound = (duration: number): string =>
  `${START_ALIGNMENT},apad,atrim=duration=${secondsText(duration)},areverse`;

/** By the log: the sound is done long before the picture, so the time that ffmpeg tells says nothing. */
function picturesDone(log: string): number | null {
  const done = /frame=\s*(\d+)/.exec(log);
  return done && Number(done[1]);
}

export async function reverseFilm(film: FilmToReverse, step: Step, heldMax = HELD_MAX): Promise<unknown> {
  const { info, duration } = film;
  const pictures = (info?.fps ?? FPS_UNEVEN) * duration;
  const held = ((info && info.width * info.height) || USUAL_PIXELS) * BYTES_PER_PIXEL * pictures;
  const run = (part: Step, args: string[]) => ffmpegStep(part, args, pictures, { read: picturesDone });
  return held <= heldMax ? run(step, atOnce(film)) : byCopy(film, step, run);
}

const input = ({ filePath, start, duration, tracks }: FilmToReverse): string[] => [
  '-y',
  ...stretchArgs(start, duration),
  ...tracks,
  '-i',
  filePath,
];

/** ffmpeg turns the pictures round, but not the times between them: they are made even before. */
const evenPictures = ({ info, toneMap, duration }: FilmToReverse): string[] =>
  [evenSizeFilter(info), toneMap, wholeStretch(info, duration)].filter(Boolean);

const videoArgs = ({ info }: FilmToReverse): string[] => mfEncoderArgs(info, 18);

const audioArgs = ({ duration }: FilmToReverse): string[] => [
  '-af',
  reversedSound(duration),
  ...mfAudioArgs(),
];

const atOnce = (film: FilmToReverse): string[] => [
  ...input(film),
  ...pictureArgs([...evenPictures(film), 'format=yuv420p', 'reverse'], copyColours(film.info, film.toneMap)),
  ...videoArgs(film),
  ...(film.hasAudio ? audioArgs(film) : ['-an']),
  '-movflags',
  '+faststart',
  film.out,
];

/** Reads the pictures one by one, from the last to the first, of a copy in which each stands for itself. */
async function byCopy(
  film: FilmToReverse,
  step: Step,
  run: (part: Step, args: string[]) => Promise<unknown>,
): Promise<void> {
  const copy = film.out.replace(/mp4$/, 'mov');
  const lista = film.out.replace(/mp4$/, 'ffconcat');
  await withScratchFiles([copy, lista], async () => {
    const filter = ['-an', '-vf', evenPictures(film).join(',')];
    await run(partOf(step, 0, COPYING), [...input(film), ...filter, ...PLYNNE_POSREDNI, copy]);
    await writeFile(lista, backwards(copy, (await probeMedia(copy))!));
    const { filePath: src, info, start, duration, hasAudio, tracks, out } = film;
    const joined = buildPlynneZlozenieArgs({
      lista,
      src,
      info: info ?? readProbe({}),
      start,
      duration,
      hasAudio,
      tracks,
      videoArgs: videoArgs(film),
      audioArgs: audioArgs(film),
      out,
    });
    await run(partOf(step, COPYING, 1 - COPYING), joined);
  });
}

/** A list file that shows every picture of the film, the last one first. */
function backwards(path: string, { nbFrames, fps, fpsRat }: MediaInfo): string {
  const [head, file] = listaConcat([path]).split('\n');
  const rate = ulamek(fpsRat) || fps;
  // A hair after the picture begins: rounded down, its time would lie in the one before.
  const second = (k: number, part: number) => ((k + part) / rate).toFixed(6);
  const pictures = Array.from({ length: nbFrames }, (_, i) => {
    const k = nbFrames - 1 - i;
    return `${file}\ninpoint ${second(k, 0.01)}\noutpoint ${second(k, 0.5)}\nduration ${second(1, 0)}`;
  });
  return [head, ...pictures, ''].join('\n');
}
