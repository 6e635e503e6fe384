// Makes films and sounds that run backwards.
import { join } from 'node:path';
import type { MediaInfo, ReverseOptions } from '../common/bridge';
import { evenSizeFilter, mfAudioArgs, mfEncoderArgs } from './encoders';
import { reportPercent, runFfmpeg } from './ffmpeg';
import { filtryBinarki } from './filters';
import { probeMedia } from './probe';
import { START_ALIGNMENT } from './sound-samples';
import { push, state } from './state';
import { secondsText } from './stretch-args';
import { M } from './texts';
import { SDR_TAGI, tonemapFilter } from './tone-mapping';
import { shortHash, sourceKey, workFile } from './work-file';

/** Seconds. */
const STRETCH_MIN = 0.05;
/** ffmpeg holds all pictures of the stretch in memory. */
const FILM_MAX = 120.5;
const FINISHED_BYTES = 500;

/** Files that only count milliseconds name 1000 frames per second or more. */
const FPS_MAX = 240;
const FPS_USUAL = 60;

/** Answers the path of the stretch run backwards: an MP4 file, or a WAV file of 48 kHz for sounds. */
export async function reverse({ filePath, video, hasAudio, ...stretch }: ReverseOptions): Promise<string> {
  const source = await sourceKey(filePath);
  const start = Math.max(0, stretch.start);
  const duration = Math.max(STRETCH_MIN, stretch.duration);
  const info = video ? await probeMedia(filePath) : null;
  const toneMap = video ? tonemapFilter(info, await filtryBinarki()) : '';
  const times = [start, duration].map((seconds) => Math.round(seconds * 1000));
  const key = ['rev', source, ...times, video ? 1 : 0, ...(toneMap ? ['tm1'] : [])].join('|');
  const out = join(state.TEMP_DIR, `zx_rev_${shortHash(key, 12)}.${video ? 'mp4' : 'wav'}`);

  return workFile(
    out,
    async (part) => {
      if (video && duration > FILM_MAX) throw new Error(M('errClipTooLong'));
      const seek = ['-ss', secondsText(start), '-t', secondsText(duration)];
      await runFfmpeg(
        [
          '-y',
          ...seek,
          '-i',
          filePath,
          ...(video ? pictureArgs(info, toneMap, duration) : ['-vn']),
          ...(!video || hasAudio ? ['-af', reversedSound(duration)] : ['-an']),
          ...(video ? filmArgs(hasAudio) : '-ar 48000 -ac 2 -c:a pcm_s16le'.split(' ')),
          part,
        ],
        reportPercent(duration, (pct) => push('reverseProgress', { pct })),
      );
    },
    FINISHED_BYTES,
  );
}

// Picture and sound fill the whole stretch before they are turned round: one that ends early must begin late.

const reversedSound = (duration: number): string =>
  `${START_ALIGNMENT},apad,atrim=duration=${secondsText(duration)},areverse`;

function pictureArgs(info: MediaInfo | null, toneMap: string, duration: number): string[] {
  const fps = info && info.fps <= FPS_MAX ? info.fps : FPS_USUAL;
  const filter = [
    evenSizeFilter(info),
    toneMap,
    // ffmpeg turns the pictures round, but not the times between them.
    `fps=${(fps === info?.fps && info.fpsRat) || fps}:start_time=0`,
    'tpad=stop=-1:stop_mode=clone',
    `trim=duration=${secondsText(duration)}`,
    'reverse',
  ];
  return [
    '-vf',
    filter.filter(Boolean).join(','),
    ...mfEncoderArgs(info && { ...info, fps }, 18),
    ...(toneMap ? SDR_TAGI : []),
  ];
}

const filmArgs = (hasAudio: boolean): string[] => [
  ...(hasAudio ? mfAudioArgs() : []),
  '-movflags',
  '+faststart',
];
