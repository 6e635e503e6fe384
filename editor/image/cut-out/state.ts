// What the removal of people's backgrounds remembers.
import type { Clip } from '../../model/types';
import type { Drawable } from '../../preview/types';
import type { FindPeople } from './model';

/** What it must know of a clip. */
export type Subject = Pick<Clip, 'id' | 'mediaId'> & { bgAI?: Partial<Clip['bgAI']> };

/** What was last made for a clip. */
export interface MaskEntry {
  mediaId: Clip['mediaId'];
  /** The people in front of nothing, as large as the source; `ready` once there are any. */
  canvas: HTMLCanvasElement;
  ready: boolean;
  /** The refined mask. */
  work: HTMLCanvasElement;
  /** The smoothed mask of the frame before, its time and size. */
  prev: Uint8Array | null;
  prevT: number;
  prevW: number;
  prevH: number;
  /** The settings and sizes that `canvas` was made with, and what the model saw of the source. */
  sig: string;
  seen: ImageData | null;
  /** It was made for a film, whose times count differently. */
  inFilm: boolean;
  /** Number of the last request for this clip. */
  turn: number;
}

/** A picture of a film's frame that was drawn with its background. */
interface Uncut {
  clip: Clip;
  picture: Drawable;
  sw: number;
  sh: number;
  time: number;
}

export const state = {
  /** The model, once it is loaded. */
  _seg: null as FindPeople | null,
  _loading: null as Promise<void> | null,
  /** For good: it isn't tried again until the editor closes. */
  _failed: false,
  /** It works on one picture at a time, whichever clip it belongs to. */
  _busy: false,
  /** Set by the film's clock. */
  isPlaying: false,
  /** By clip id. */
  _cache: new Map<string, MaskEntry>(),
  /**
   * Set while a film is made: by clip id, what was drawn without a cut-out of its own. Who makes the film has these made
   * and draws the frame again.
   */
  uncut: null as Map<string, Uncut> | null,
};
