// How many bits the film's picture gets, and how large the film becomes.
import type { ExportOptions } from '../../../common/export-records';
import { atLeastMin } from '../../../common/film-bitrate';
import { AUDIO_KBPS } from '../../../common/sound-quality';
import { field } from '../../base/window/elements';
import { clamp, GIGABYTE } from '../../base/values/numbers';

export type FilmFormat = ExportOptions['format'];

/** Quality on the x264 scale that every film is made with. */
export const CRF = 16;

/** Levels of the dialog, each with its share of the automatic bit rate. */
const QUALITY = [
  { id: 'max', mul: 1 },
  { id: 'high', mul: 0.7 },
  { id: 'std', mul: 0.5 },
  { id: 'small', mul: 0.35 },
] as const;

/** AV1 needs this share of the bits of H.264 for the same picture. */
export const AV1_BITRATE_FACTOR = 0.6;

/** The largest film, in GB, whose index is moved to its front: that writes the whole file once more. */
const FASTSTART_MAX_GB = 1;

/** What the user may type, in Mbit/s. */
const MANUAL = { min: 1, max: 120, usual: 12 };

/** Mbit/s by the number of pixels, with some room for sizes that are a little smaller. */
const BUDGETS = [
  { pixels: 3840 * 2160 * 0.9, mbps: 45 },
  { pixels: 2560 * 1440 * 0.9, mbps: 20 },
  { pixels: 1920 * 1080 * 0.9, mbps: 12 },
  { pixels: 0, mbps: 8 },
];
const FAST_FPS = 40;
const FAST_FACTOR = 1.5;
const CRF_FACTORS = new Map([
  [16, 1.3],
  [23, 0.65],
]);

export interface BitrateChoice {
  /** Bit/s of an H.264 film; `_effectiveBitrate` gives those of other formats. */
  bitrate: number;
  mode: ExportOptions['rateMode'];
  /** Typed by the user. */
  manual: boolean;
  /** Id of the quality level, or "manual". */
  jakosc: string;
}

export const format = (): FilmFormat => (field('expFormat').value === 'av1' ? 'av1' : 'h264');

export const bitrateFactor = (film: FilmFormat): number => (film === 'av1' ? AV1_BITRATE_FACTOR : 1);

export const quality = (): (typeof QUALITY)[number] =>
  QUALITY.find(({ id }) => id === field('expQuality').value) ?? QUALITY[0];

/** Bit/s that a film of this size gets by itself. */
export function _bitrate(width: number, height: number, fps: number, crf: number): number {
  const { mbps } = BUDGETS.find(({ pixels }) => width * height >= pixels)!;
  const factor = (fps > FAST_FPS ? FAST_FACTOR : 1) * (CRF_FACTORS.get(crf) ?? 1);
  return Math.round(mbps * factor * 1_000_000);
}

export const typedMbps = (): number =>
  clamp(Number.parseFloat(field('expBitrate').value) || MANUAL.usual, MANUAL.min, MANUAL.max);

export function bitrateChoice(width: number, height: number, fps: number, crf: number): BitrateChoice {
  const wanted = field('expBrMode').value;
  if (wanted === 'vbr' || wanted === 'cbr') {
    const mode = wanted === 'cbr' ? 'constant' : 'variable';
    return { bitrate: Math.round(typedMbps() * 1_000_000), mode, manual: true, jakosc: 'manual' };
  }
  const { id, mul } = quality();
  const bitrate = atLeastMin(_bitrate(width, height, fps, crf) * mul);
  return { bitrate, mode: 'variable', manual: false, jakosc: id };
}

/** The bit/s that the picture really gets in this format. */
export function _effectiveBitrate(bitrate: number, film: FilmFormat): number {
  const factor = bitrateFactor(film);
  return factor < 1 ? atLeastMin(bitrate * factor) : bitrate;
}

/** Bytes of `seconds` of film with its sound. */
export const filmBytes = (bitrate: number, seconds: number): number =>
  ((bitrate + AUDIO_KBPS * 1000) * seconds) / 8;

export const szacunekGB = (bitrate: number, seconds: number): number =>
  filmBytes(bitrate, seconds) / GIGABYTE;

export const faststartFor = (bitrate: number, seconds: number): boolean =>
  szacunekGB(bitrate, seconds) <= FASTSTART_MAX_GB;
