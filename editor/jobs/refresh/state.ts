// What the refreshing of old footage remembers.
import type { MediaItem } from '../../model/types';

/** Seconds of a film. */
export interface Range {
  a: number;
  b: number;
}

export const state = {
  PREFS_KEY: 'zx-refresh-prefs',
  /** Seconds on both sides of what the timeline uses, for transitions and clips that get a little longer. */
  ZAPAS: 2,

  /** What the dialog is open for. */
  _media: null as MediaItem | null,
  /** The part of the film that it offers to refresh alone. */
  _zakres: null as Range | null,
  /** The running job; there is one at a time. */
  _mode: null as 'sample' | 'full' | null,
};
