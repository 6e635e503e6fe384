// The settings with which old footage is refreshed.
import type { RefreshParams } from './media-records';

export const REFRESH_DEFAULTS: Readonly<RefreshParams> = {
  denoise: 5,
  denoiseMode: 'fast',
  sharpen: 0.4,
  scale: '1080',
  deinterlace: 'auto',
};

/** Seconds of a sample. */
export const SAMPLE = { min: 2, max: 15, usual: 5 };

/** What is no length gives the usual one. */
export const sampleLength = (seconds = 0): number =>
  Math.min(SAMPLE.max, Math.max(SAMPLE.min, seconds || SAMPLE.usual));

/** Makes sound settings of stored or sent ones, whatever they hold. */
export function refreshParams(p: { [K in keyof RefreshParams]?: unknown } | null = {}): RefreshParams {
  const given = { ...REFRESH_DEFAULTS, ...p };
  return {
    denoise: Math.round(within(given.denoise, 10, REFRESH_DEFAULTS.denoise)),
    denoiseMode: given.denoiseMode === 'fine' ? 'fine' : 'fast',
    sharpen: Math.round(within(given.sharpen, 1, REFRESH_DEFAULTS.sharpen) * 100) / 100,
    scale: oneOf(['keep', '720', '1080'], given.scale, REFRESH_DEFAULTS.scale),
    deinterlace: oneOf(['auto', 'on', 'off'], given.deinterlace, REFRESH_DEFAULTS.deinterlace),
  };
}

function within(value: unknown, max: number, usual: number): number {
  const number = typeof value === 'string' ? Number.parseFloat(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? Math.min(max, Math.max(0, number)) : usual;
}

const oneOf = <T extends string>(choices: T[], value: unknown, usual: T): T =>
  choices.find((choice) => choice === String(value)) ?? usual;
