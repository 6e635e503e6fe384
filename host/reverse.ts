// Makes films and sounds that run backwards.
import { join } from 'node:path';
import type { MediaInfo, ReverseOptions } from '../common/bridge';
import { clipJobs } from './clip-jobs';
import { untoldColours } from './colour-tags';
import { evenSizeFilter, mfAudioArgs, mfEncoderArgs } from './encoders';
import { reportPercent, runFfmpeg, secondsDone } from './ffmpeg';
import { filtryBinarki } from './filters';
import { probeMedia } from './probe';
import { START_ALIGNMENT } from './prepared-sound';
import { push, state } from './state';
import { killedBy } from './stoppable';
import { secondsText, STRETCH_MIN } from './stretch-args';
import { M } from './texts';
import { SDR_TAGI, tonemapFilter } from './tone-mapping';
import { evenFps, wholeStretch } from './whole-stretch';
import { milliseconds, shortHash, sourceKey, whileUnchanged, workFile } from './work-file';

/** ffmpeg holds all pictures of the stretch in memory. */
const FILM_MAX = 120.5;
const FINISHED_BYTES = 500;

/** Answers the path of the stretch run backwards: an MP4 file, or a WAV file of 48 kHz for sounds. */
export const reverse = (options: ReverseOptions): Promise<string> =>
  clipJobs.run((signal) => make(options, signal));

async function make(
  { filePath, video, hasAudio, ...stretch }: ReverseOptions,
  signal: AbortSignal,
): Promise<string> {
  const source = await sourceKey(filePath);
  const start = Math.max(0, stretch.start);
  const duration = Math.max(STRETCH_MIN, stretch.duration);
  const info = video ? await probeMedia(filePath) : null;
  const toneMap = video ? tonemapFilter(info, await filtryBinarki()) : '';
  const key = [
    'rev',
    source,
    ...milliseconds(start, duration),
    video ? 1 : 0,
    ...(toneMap ? ['tm1'] : []),
  ].join('|');
  const out = join(state.TEMP_DIR, `zx_rev_${shortHash(key, 12)}.${video ? 'mp4' : 'wav'}`);
  const fps = evenFps(info);
  // The sound is done long before the picture, so the time that ffmpeg tells says nothing.
  const picturesDone = (log: string): number | null => {
    const frames = /frame=\s*(\d+)/.exec(log);
    return frames && Number(frames[1]) / fps;
  };

  return workFile(
    out,
    async (part) => {
      if (video && duration > FILM_MAX) throw new Error(M('errClipTooLong'));
      const input = ['-y', '-ss', secondsText(start), '-t', secondsText(duration), '-i', filePath];
      const output = video ? filmArgs(info, fps, toneMap, duration, hasAudio) : soundArgs(duration);
      const report = reportPercent(
        duration,
        (pct) => push('reverseProgress', { pct }),
        video ? picturesDone : secondsDone,
      );
      await whileUnchanged([filePath], () =>
        runFfmpeg([...input, ...output, part], report, killedBy(signal)),
      );
    },
    FINISHED_BYTES,
  );
}

// Picture and sound fill the whole stretch before they are turned round: one that ends early must begin late.

const reversedSound = (duration: number): string[] => [
  '-af',
  `${START_ALIGNMENT},apad,atrim=duration=${secondsText(duration)},areverse`,
];

const soundArgs = (duration: number): string[] => [
  '-vn',
  ...reversedSound(duration),
  ...'-ar 48000 -ac 2 -c:a pcm_s16le'.split(' '),
];

function filmArgs(
  info: MediaInfo | null,
  fps: number,
  toneMap: string,
  duration: number,
  hasAudio: boolean,
): string[] {
  const filter = [
    evenSizeFilter(info),
    toneMap,
    // ffmpeg turns the pictures round, but not the times between them.
    wholeStretch(info, duration),
    'reverse',
  ];
  return [
    '-vf',
    filter.filter(Boolean).join(','),
    ...mfEncoderArgs(info && { ...info, fps }, 18),
    ...(toneMap ? SDR_TAGI : untoldColours(info)),
    ...(hasAudio ? [...reversedSound(duration), ...mfAudioArgs()] : ['-an']),
    '-movflags',
    '+faststart',
  ];
}
