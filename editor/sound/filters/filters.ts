// A clip's sound filters and voice effect as they stand in its record.
import { noFilters } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { AudioFilters, Clip } from '../../model/types';

declare module '../../model/types' {
  interface AudioFilters {
    /** De-esser, 0..1. */
    deess?: number;
    /** One of `FX_TYPES`. */
    fx?: string;
    /** 0..1 */
    fxAmount?: number;
  }
}

/** The voice effects in the order of their list. */
export const FX_TYPES = [
  'none',
  'room',
  'hall',
  'cathedral',
  'echo',
  'chorus',
  'flanger',
  'phaser',
  'tremolo',
  'vibrato',
  'rotary',
] as const;

export const FILTERS_DEF: Readonly<Required<AudioFilters>> = {
  ...noFilters(),
  deess: 0,
  fx: 'none',
  fxAmount: 0.5,
};

/** The settings that presets of the filters leave as they are. */
export const FX_KEYS = ['deess', 'fx', 'fxAmount'] as const;

/** All settings with their types; those that are missing get their defaults. */
export const complete = (filters?: AudioFilters): Required<AudioFilters> => S._coerce(FILTERS_DEF, filters);

/** The clip's own record with nothing missing. */
export function ensureFilters({ audio }: Clip): Required<AudioFilters> | undefined {
  return audio && Object.assign((audio.filters ??= noFilters()), complete(audio.filters));
}

/** Whether the de-esser or a voice effect is on. */
export const hasFx = ({ deess = 0, fx = 'none' }: AudioFilters): boolean =>
  deess > 0 || (fx !== 'none' && FX_TYPES.some((type) => type === fx));

/** Whether anything changes the sound. */
export const hasFilters = (filters: AudioFilters): boolean =>
  filters.hum > 0 || filters.hp > 0 || filters.lp > 0 || filters.notch > 0 || hasFx(filters);

/** The key of settings that leave the sound as it is. */
export const UNFILTERED = '-';

/** The same text for settings that sound the same. */
export function filtKey(filters: AudioFilters): string {
  if (!hasFilters(filters)) return UNFILTERED;
  const { hum, humHarm, hp, lp, notch, notchQ, deess, fx, fxAmount } = complete(filters);
  const round = Math.round;
  return [
    Math.trunc(hum),
    Math.trunc(humHarm),
    round(hp),
    round(lp),
    round(notch),
    round(notchQ * 10),
    round(deess * 100),
    fx || 'none',
    round(fxAmount * 100),
  ].join();
}
