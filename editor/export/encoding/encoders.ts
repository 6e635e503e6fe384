// Finds out which of the export's pictures the graphics hardware can encode.
import type { ExportOptions } from '../../../common/export-records';
import { clamp } from '../../base/values/numbers';
import { _effectiveBitrate } from '../dialog/bitrate';

type RateMode = ExportOptions['rateMode'];

/** High profile at levels 5.2, 5.1 and 4.2, then Main profile. */
export const H264_CODECS = ['avc1.640034', 'avc1.640033', 'avc1.64002A', 'avc1.4D0034'];

/** Main profile with 8 bits at levels 6.0, 5.1, 5.0 and 4.0. */
const AV1_CODECS = ['av01.0.16M.08', 'av01.0.13M.08', 'av01.0.12M.08', 'av01.0.08M.08'];

/** The H.264 stream that an AV1 film is made from, when the hardware can't encode AV1 itself. */
const POSREDNI_BPP = 0.5;
const POSREDNI_MAX = 120_000_000;
const POSREDNI_MIN = 20_000_000;
/** For hardware that refuses the bit rate above. */
const LOWER_BITRATES = [60_000_000, 35_000_000];

/** Answers the first configuration that the hardware takes, null when it takes none. `bitrate` is that of H.264. */
type Ask = (
  width: number,
  height: number,
  fps: number,
  bitrate: number,
  mode?: RateMode,
) => Promise<VideoEncoderConfig | null>;

export const _makeEncoder: Ask = (width, height, fps, bitrate, mode) =>
  firstSupported(H264_CODECS, {
    ...common(width, height, fps, mode),
    bitrate,
    // The pictures travel without a container, so the stream carries its own parameters.
    avc: { format: 'annexb' },
  });

export const _makeAv1Encoder: Ask = (width, height, fps, bitrate, mode) =>
  firstSupported(AV1_CODECS, {
    ...common(width, height, fps, mode),
    bitrate: _effectiveBitrate(bitrate, 'av1'),
  });

const common = (width: number, height: number, framerate: number, mode: RateMode = 'variable') =>
  ({
    width,
    height,
    framerate,
    bitrateMode: mode,
    // Without it the browser encodes in software, and more slowly than ffmpeg.
    hardwareAcceleration: 'prefer-hardware',
    latencyMode: 'quality',
  }) as const;

async function firstSupported(
  codecs: string[],
  rest: Omit<VideoEncoderConfig, 'codec'>,
): Promise<VideoEncoderConfig | null> {
  if (!('VideoEncoder' in globalThis)) return null;
  for (const codec of codecs) {
    const config = { codec, ...rest };
    try {
      if ((await VideoEncoder.isConfigSupported(config)).supported) return config;
    } catch {
      // Counts as a refusal.
    }
  }
  return null;
}

/** Bit/s of the stream in between. */
const posredniBitrate = (width: number, height: number, fps: number): number =>
  clamp(Math.round(width * height * fps * POSREDNI_BPP), POSREDNI_MIN, POSREDNI_MAX);

export async function _makePosredniEncoder(
  width: number,
  height: number,
  fps: number,
): Promise<VideoEncoderConfig | null> {
  const wanted = posredniBitrate(width, height, fps);
  for (const bitrate of [wanted, ...LOWER_BITRATES.filter((lower) => lower < wanted)]) {
    const config = await _makeEncoder(width, height, fps, bitrate, 'variable');
    if (config) return config;
  }
  return null;
}

/** Frames can be drawn from copies of the players' pictures. */
export const fastModeFor = (): boolean => 'createImageBitmap' in globalThis;
