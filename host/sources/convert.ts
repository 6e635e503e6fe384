// Makes a copy that the page can play of a film or sound that it can't.
import { join } from 'node:path';
import type { ConvertOptions, MediaInfo } from '../../common/bridge';
import { evenSize, evenSizeFilter, mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { filtryBinarki } from '../ffmpeg/filters';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { copyColours, pictureArgs } from './colour-tags';
import { otherTracksOff } from './heard-track';
import { probeMedia } from './probe';
import { state } from '../state';
import { tonemapFilter } from './tone-mapping';
import { shortHash, sourceKey, wBuforze, whileUnchanged, workFile } from '../files/work-file';

const QUALITY = { min: 10, max: 28, usual: 18 };
const FPS_MAX = 240;

export const convert = (path: string, options?: ConvertOptions): Promise<string> =>
  longJob('conversion', path, (step) => make(path, options, step));

async function make(path: string, options: ConvertOptions | undefined, step: Step): Promise<string> {
  const source = await sourceKey(path);
  const { crf, fps } = convertSettings(options);
  const info = await probeMedia(path);
  const toneMap = tonemapFilter(info, await filtryBinarki());
  const tracks = await otherTracksOff(path);
  const key = [`${source}:q${crf}:f${fps}${toneMap && ':tm1'}`, ...tracks].join(':');
  const out = join(state.TEMP_DIR, `zx_conv_${shortHash(key, 12)}.mp4`);
  if (options?.onlyMade && !(await wBuforze(out))) return '';
  const args = [
    '-y',
    ...tracks,
    '-i',
    path,
    // The cover of a sound would become a film of one frame.
    ...(info?.isCover ? ['-vn'] : []),
    // The mapping refuses odd sizes.
    ...pictureArgs(
      [evenSizeFilter(info), fps && info ? undistorted(info) : '', toneMap],
      copyColours(info, toneMap),
    ),
    ...mfEncoderArgs(info && { ...info, fps: fps || info.fps }, crf),
    ...(fps ? ['-r', String(fps), '-fps_mode', 'cfr'] : []),
    ...mfAudioArgs(),
    '-movflags',
    '+faststart',
  ];
  return workFile(out, (part) =>
    whileUnchanged([path], () => ffmpegStep(step, [...args, part], info?.duration ?? 0)),
  );
}

/** A recorded window that the user resizes stands in the middle of a picture that keeps its first size. */
function undistorted(info: MediaInfo): string {
  const { width, height } = evenSize(info);
  return `scale=${width}:${height}:force_original_aspect_ratio=decrease,pad=${width}:${height}:-1:-1`;
}

/** `fps` is 0 where the film keeps its own times. */
export function convertSettings({ crf, fps }: ConvertOptions = {}): { crf: number; fps: number } {
  const quality = Number.parseInt(String(crf), 10);
  const rate = Math.round(Number(fps));
  return {
    crf: Number.isNaN(quality) ? QUALITY.usual : Math.min(QUALITY.max, Math.max(QUALITY.min, quality)),
    fps: rate > 0 ? Math.min(FPS_MAX, rate) : 0,
  };
}
