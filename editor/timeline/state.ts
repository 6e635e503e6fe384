// What the timeline remembers between redraws.
import type { Clip } from '../model/types';

/** Limits of the zoom, in screen pixels for one second of film. */
export const ZOOM_MIN = 1;
export const ZOOM_MAX = 350;

interface TimelineElements {
  scroll: HTMLElement;
  content: HTMLElement;
  ruler: HTMLElement;
  tracks: HTMLElement;
  headers: HTMLElement;
  playhead: HTMLElement;
}

export interface ClipboardEntry {
  /** As it was when it was copied. */
  clip: Clip;
  trackId: string;
  /** Seconds after the earliest of the copied clips. */
  offset: number;
  /** Of the frame that it was copied in. */
  ratio: string;
}

export const state = {
  /** Zoom: screen pixels for one second of film. */
  pxPerSec: 40,
  /** Clips and the playhead snap to edges of clips. */
  snap: true,
  /** Bound by `init`. */
  els: {} as TimelineElements,
  /** The part of the content that has its marks and blocks, in pixels. */
  drawn: { from: 0, to: 0 },
  /** The mouse is held down in the timeline: what it holds mustn't be turned away by the playing film. */
  isPressed: false,
  /** The clips that follow the mouse. */
  dragged: new Set<Clip>(),
  /** The copied clips; they outlast the project. */
  _clipboard: [] as ClipboardEntry[],
};
