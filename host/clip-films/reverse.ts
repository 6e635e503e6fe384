// Makes films and sounds that run backwards.
import { join } from 'node:path';
import type { ReverseOptions } from '../../common/bridge';
import { filtryBinarki } from '../ffmpeg/filters';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { otherTracksOff } from '../sources/heard-track';
import { probe } from '../sources/probe';
import { stereoFilter } from '../sources/stereo-mix';
import { reversedSound, reverseFilm } from './reverse-film';
import { state } from '../state';
import { stretchArgs, STRETCH_MIN } from '../ffmpeg/stretch-args';
import { M } from '../texts';
import { tonemapFilter } from '../sources/tone-mapping';
import { milliseconds, shortHash, sourceKey, whileUnchanged, workFile } from '../files/work-file';

/** Seconds. */
const FILM_MAX = 120.5;
const FINISHED_BYTES = 500;

/** Answers the path of the stretch run backwards: an MP4 file, or a WAV file of 48 kHz for sounds. */
export const reverse = (options: ReverseOptions): Promise<string> =>
  longJob('clip', options.filePath, (step) => make(options, step));

/**
 * Whatever shapes the result goes into a key, and its hash names the file, so the same request
 * leads to the same path. Pictures are probed and tone mapping is chosen only for films.
 */
async function make({ filePath, video, hasAudio, ...stretch }: ReverseOptions, step: Step): Promise<string> {
  const source = await sourceKey(filePath);
  // Limits are applied before the key is built: a start of -1 and one of 0 share a file.
  const start = Math.max(0, stretch.start);
  const duration = Math.max(STRETCH_MIN, stretch.duration);
  const info = video ? await probe(filePath) : null;
  const toneMap = video ? tonemapFilter(info, await filtryBinarki()) : '';
  const tracks = await otherTracksOff(filePath);
  const key = [
    video ? 'rev2' : 'rev3',
    source,
    ...milliseconds(start, duration),
    video ? 1 : 0,
    ...(toneMap ? ['tm1'] : []),
    ...tracks,
  ].join('|');
  const out = join(state.TEMP_DIR, `zx_rev_${shortHash(key, 12)}.${video ? 'mp4' : 'wav'}`);

  // The stereo filter comes after the turning round, and `-vn` leaves out pictures such as a
  // cover.
  const makeSound = async (part: string) =>
    ffmpegStep(
      step,
      [
        '-y',
        ...stretchArgs(start, duration),
        ...tracks,
        '-i',
        filePath,
        '-vn',
        '-af',
        `${reversedSound(duration)},${await stereoFilter(filePath)}`,
        ...'-ar 48000 -ac 2 -c:a pcm_s16le'.split(' '),
        part,
      ],
      duration,
    );
  // The limit stands here and not in `make`, so that it binds films alone: 130 s of sound pass.
  const makeFilm = (part: string) => {
    if (duration > FILM_MAX) throw new Error(M('errClipTooLong'));
    return reverseFilm({ filePath, start, duration, hasAudio, tracks, info, toneMap, out: part }, step);
  };
  // ffmpeg writes to `part`, not to `out`. The inner function is async so that the error thrown at
  // once by `makeFilm` for a long film arrives as a rejected promise, like the failures of ffmpeg.
  return workFile(
    out,
    (part) => whileUnchanged([filePath], async () => (video ? makeFilm(part) : makeSound(part))),
    FINISHED_BYTES,
  );
}
