// What ffmpeg is told when it makes the exported film of the pictures that the page sends.
import type { ExportOptions } from '../../common/bridge';
import { atLeastMin } from '../../common/film-bitrate';
import { mfAudioArgs } from '../ffmpeg/encoders';

export interface ExportArgs extends ExportOptions {
  /** The sound mix is there. */
  hasAudio: boolean;
  /** Logical processors. */
  cpuCount: number;
  /** The installed AV1 encoder knows "tune=2"; it refuses to start with what it doesn't know. */
  svtSsimTune: boolean;
}

const USUAL = { bitrate: 12_000_000, av1Factor: 0.6, crf: 18 };
const KEYFRAME_SECONDS = 2;
/** Drawn pictures. Players take a large film for HD, whatever it says. */
const HD_COLOURS = '-colorspace bt709 -color_primaries bt709 -color_trc bt709 -color_range tv';
const DRAWN = `-f rawvideo -pix_fmt yuv420p ${HD_COLOURS}`;

/**
 * Neither "-map" nor "-shortest": there is one picture and one sound, and "-shortest" cuts the sound of copied H.264
 * after some seconds.
 */
export function buildExportArgs(o: ExportArgs): string[] {
  const sound = o.hasAudio && o.audioPath;
  return [
    '-y',
    ...input(o),
    ...(sound ? ['-i', sound] : []),
    ...videoArgs(o),
    // Moving the index to the front writes the whole film once more: minutes for a large one.
    ...(o.faststart === false ? [] : ['-movflags', '+faststart']),
    ...(sound ? mfAudioArgs() : []),
    // The name doesn't tell it until the film is whole.
    ...words('-f mp4'),
    o.outPath,
  ];
}

function input({ mode, fps, width, height }: ExportArgs): string[] {
  if (mode === 'av1hw') return words('-f ivf -i -');
  if (mode === 'sw') return words(`${DRAWN} -video_size ${width}x${height} -framerate ${fps} -i -`);
  // Raw H.264 holds no times.
  return words(`-fflags +genpts -f h264 -r ${fps} -i -`);
}

function videoArgs(o: ExportArgs): string[] {
  if (o.mode === 'h264' || o.mode === 'av1hw') return words('-c:v copy');
  const encoder = o.format === 'av1' ? av1Args(o) : h264Args(o);
  return words(`${encoder} -pix_fmt yuv420p -r ${o.fps} -fps_mode cfr`);
}

function av1Args(o: ExportArgs): string {
  const params = `lp=${o.cpuCount}${o.svtSsimTune ? ':tune=2' : ''}`;
  const target = atLeastMin(bitrate(o) * (o.av1Factor || USUAL.av1Factor));
  // This encoder takes a limit only together with a quality.
  const rate = o.rateMode === 'constant' ? `-b:v ${target}` : `-crf ${av1Crf(o.crf)} -maxrate ${target}`;
  return `-c:v libsvtav1 -preset ${av1PresetForCores(o.cpuCount)} -svtav1-params ${params} ${rate}`;
}

/** Slower presets look better at the same size, where the processor has room beside the page. */
export const av1PresetForCores = (cores: number): string => (cores >= 12 ? '8' : cores >= 6 ? '9' : '10');

/** From the x264 scale, which ends at 51, to that of AV1, which ends at 63. */
const av1Crf = (crf: number) => Math.max(20, Math.min(55, Math.round((crf || USUAL.crf) * 1.4 + 3)));

function h264Args(o: ExportArgs): string {
  const control = o.rateMode === 'constant' ? 'cbr' : 'u_vbr';
  const keyframes = Math.max(1, Math.round(o.fps * KEYFRAME_SECONDS));
  // 100 is the High profile, which the encoder of Windows knows by its number only.
  const encoder = `-c:v h264_mf -profile:v 100 -g ${keyframes}`;
  return `${encoder} -rate_control ${control} -b:v ${atLeastMin(bitrate(o))}`;
}

const bitrate = (o: ExportArgs) => (o.videoBitrate > 0 ? o.videoBitrate : o.autoBitrate || USUAL.bitrate);

const words = (text: string) => text.split(' ');
