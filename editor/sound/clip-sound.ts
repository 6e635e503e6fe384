// What a clip's sound settings mean, answered from its record alone.
import { clamp } from '../base/values/numbers';
import type { Clip, TimelineTrack } from '../model/types';
import { hasFilters } from './filters/filters';

declare module '../model/types' {
  interface ClipAudio {
    denoiseMode?: string;
    /** The file with the clip's sound without noise, cut from what the clip plays. */
    denoisePath?: string | null;
    /** Source second at which that file begins. */
    denoiseOff?: number;
    /** Its seconds; without them it reaches to the source's end, as in older projects. */
    denoiseLen?: number;
    /** `gain` comes from normalising. */
    normalized?: boolean;
    /** How it was last normalised. */
    normMode?: string;
  }
}

/** The correction by normalising in decibels. */
export const normDb = ({ audio }: Clip): number => (audio.gain > 0 ? 20 * Math.log10(audio.gain) : 0);

/** "+3.5", "−6.0" */
export const decibels = (db: number): string => `${db >= 0 ? '+' : '−'}${Math.abs(db).toFixed(1)}`;

/** Whether a sound filter or an effect is set, even one that this program doesn't know. */
export const filtersActive = ({ audio: { filters } }: Clip): boolean =>
  hasFilters(filters) || (filters.fx || 'none') !== 'none';

/** The source second at which the clip's file without noise begins. */
export const denoiseOff = ({ audio }: Clip): number => audio.denoiseOff ?? 0;

/** How loud the clip is before its fades; the mix for the film leaves out muted tracks itself and gives none. */
export function gainFor({ detached, volume, audio }: Clip, track?: TimelineTrack): number {
  return track?.muted || detached ? 0 : (volume ?? 1) * (audio?.gain ?? 1);
}

/** What the fades leave of the clip's sound `local` seconds after its start. */
export function fadeMul({ audio, duration }: Clip, local: number): number {
  const { fadeIn = 0, fadeOut = 0 } = audio ?? {};
  return (
    (fadeIn > 0 ? clamp(local / fadeIn, 0, 1) : 1) *
    (fadeOut > 0 ? clamp((duration - local) / fadeOut, 0, 1) : 1)
  );
}
