// Takes the shake out of a stretch of a film.
import { join, sep } from 'node:path';
import type { SourceStretch, StabStrength } from '../../common/bridge';
import { copyColours, pictureArgs } from '../sources/colour-tags';
import { evenSizeFilter, mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { filtryBinarki } from '../ffmpeg/filters';
import { ffmpegStep, partOf, type Step } from '../ffmpeg/long-job';
import { otherTracksOff } from '../sources/heard-track';
import { probe } from '../sources/probe';
import { state } from '../state';
import { stretchArgs } from '../ffmpeg/stretch-args';
import { tonemapFilter } from '../sources/tone-mapping';
import { wholeStretch } from '../sources/whole-stretch';
import {
  milliseconds,
  shortHash,
  sourceKey,
  whileUnchanged,
  withScratchFiles,
  workFile,
} from '../files/work-file';

/** A strong effect zooms in further: the picture must cover the frame wherever it is moved to. */
export const STAB_PARAMS = {
  light: {
    detect: 'shakiness=4:accuracy=15',
    transform: 'smoothing=8:optzoom=1:interpol=bilinear',
    deshake: 'rx=16:ry=16:edge=mirror',
  },
  std: {
    detect: 'shakiness=6:accuracy=15',
    transform: 'smoothing=15:optzoom=1:interpol=bilinear',
    deshake: 'rx=32:ry=32:edge=mirror',
  },
  strong: {
    detect: 'shakiness=8:accuracy=15',
    transform: 'smoothing=30:optzoom=1:interpol=bicubic',
    deshake: 'rx=48:ry=48:edge=mirror',
  },
};

export type Strength = Exclude<StabStrength, ''>;

export interface SteadyOptions extends SourceStretch {
  strength: Strength;
  hasAudio: boolean;
}

/** Answers the path of the steady film; it is as long as the stretch. */
export async function stabilizujPlik(
  { filePath, start, duration, strength, hasAudio }: SteadyOptions,
  step: Step,
): Promise<string> {
  const source = await sourceKey(filePath);
  const filters = await filtryBinarki();
  const info = await probe(filePath);
  const toneMap = tonemapFilter(info, filters);
  const tracks = await otherTracksOff(filePath);
  const stretch = milliseconds(start, duration);
  const key = ['stab2', source, ...stretch, strength, ...(toneMap ? ['tm1'] : []), ...tracks];
  const out = join(state.TEMP_DIR, `zx_stab_${shortHash(key.join('|'), 12)}.mp4`);

  const { detect, transform, deshake } = STAB_PARAMS[strength];
  const input = ['-y', ...stretchArgs(start, duration), ...tracks, '-i', filePath];
  // The motion filters crash on pictures in RGB, as some screen recorders write them.
  const first = [evenSizeFilter(info), toneMap, wholeStretch(info, duration), 'format=yuv420p'];
  const filter = (last: string) => pictureArgs([...first, last], copyColours(info, toneMap));
  const film = [
    ...mfEncoderArgs(info, 18),
    ...(hasAudio ? mfAudioArgs() : ['-an']),
    '-movflags',
    '+faststart',
  ];
  const pass = (part: Step, args: string[]) => ffmpegStep(part, [...input, ...args], duration);

  const make = async (part: string): Promise<unknown> => {
    // Only the better filter sees the whole film before it moves the first picture.
    if (!filters?.has('vidstabdetect')) return pass(step, [...filter(`deshake=${deshake}`), ...film, part]);
    const motion = out.replace(/mp4$/, 'trf');
    return withScratchFiles([motion], async () => {
      const found = filterPath(motion);
      const analysis = filter(`vidstabdetect=${detect}:result=${found}`);
      await pass(partOf(step, 0, 0.5), [...analysis, '-an', '-f', 'null', '-']);
      const steady = filter(`vidstabtransform=${transform}:input=${found},unsharp=5:5:0.5:3:3:0`);
      await pass(partOf(step, 0.5, 0.5), [...steady, ...film, part]);
    });
  };
  return workFile(out, (part) => whileUnchanged([filePath], () => make(part)));
}

/** A path within a filter's options, which two parsers read one after the other. */
const filterPath = (path: string): string =>
  `'${path
    .replaceAll(sep, '/')
    .replaceAll(/[\\:]/g, String.raw`\$&`)
    .replaceAll("'", String.raw`\'\''`)}'`;
