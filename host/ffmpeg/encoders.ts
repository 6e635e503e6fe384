// How the films that the program makes for itself are encoded: H.264 with close keyframes, so that they seek quickly.
import type { MediaInfo } from '../../common/bridge';
import { AUDIO_KBPS } from '../../common/sound-quality';
import { filmBeginning } from './first-packets';

/** Bits for each pixel of each frame, up to a quality on the x264 scale. */
const MF_BPP = [
  { crf: 12, bpp: 0.35 },
  { crf: 15, bpp: 0.2 },
  { crf: 18, bpp: 0.12 },
  { crf: 23, bpp: 0.07 },
  { crf: 99, bpp: 0.05 },
];
const WORK_FILE_LIMITS = { min: 6_000_000, max: 200_000_000 };
const WORK_COPY_BPP = 0.2;
/** Above about 120 Mbit/s hardware encoders drop frames, and an export would show wrong ones. */
const WORK_COPY_LIMITS = { min: 8_000_000, max: 80_000_000 };

export const AUDIO_ENCODER = 'aac_mf';

/** A source whose keyframes lie further apart, in frames, is worth a copy before an export that seeks in it. */
export const GOP_PROG = 12;

/** Bit/s of a working file; `crf` is a quality on the x264 scale. */
export function mfBitrate(width: number, height: number, fps: number, crf: number): number {
  const { bpp } = MF_BPP.find((row) => crf <= row.crf) ?? MF_BPP.at(-1)!;
  return limited(bitsPerSecond(width, height, fps, bpp), WORK_FILE_LIMITS);
}

/** Bit/s of a copy that an export seeks in. */
export const proxyBitrate = (width: number, height: number, fps: number): number =>
  limited(bitsPerSecond(width, height, fps, WORK_COPY_BPP), WORK_COPY_LIMITS);

/** Unknown sizes and rates count as 1080p at 30 frames a second. */
const bitsPerSecond = (width: number, height: number, fps: number, bpp: number) =>
  (width || 1920) * (height || 1080) * (fps || 30) * bpp;

const limited = (rate: number, { min, max }: { min: number; max: number }) =>
  Math.round(Math.min(max, Math.max(min, rate)));

export function mfEncoderArgs(
  info: Pick<MediaInfo, 'width' | 'height' | 'fps'> | null,
  crf: number,
): string[] {
  return quickSeekingArgs(mfBitrate(info?.width ?? 0, info?.height ?? 0, info?.fps ?? 0, crf));
}

/** For films in which every place is found at once. `bitrate` is in bit/s. */
export const quickSeekingArgs = (bitrate: number): string[] =>
  `-c:v h264_mf -rate_control u_vbr -b:v ${bitrate} -g 6 -pix_fmt yuv420p`.split(' ');

/** What the filter below leaves of a picture. */
export const evenSize = ({ width, height }: Pick<MediaInfo, 'width' | 'height'>) => ({
  width: width - (width % 2),
  height: height - (height % 2),
});

/** The filter for films that H.264 can't store as they are: its width and height are even. "" for all others. */
export const evenSizeFilter = (info: Pick<MediaInfo, 'width' | 'height'> | null): string =>
  info && (info.width % 2 || info.height % 2) ? 'crop=trunc(iw/2)*2:trunc(ih/2)*2' : '';

export const mfAudioArgs = (): string[] => ['-c:a', AUDIO_ENCODER, '-b:a', `${AUDIO_KBPS}k`];

/** Frames from one keyframe to the next, on average; null when that can't be measured. */
export async function gopKlatek(path: string): Promise<number | null> {
  const packets = (await filmBeginning(path))?.packets ?? [];
  const keyframes = packets.filter(({ key }) => key).length;
  return keyframes ? Math.round(packets.length / keyframes) : null;
}
