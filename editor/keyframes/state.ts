// What the keyframe editor has open, selected and copied.
import { S } from '../model/s';
import type { Clip, ClipEntry, Ease } from '../model/types';

/** Property and time of a key: unlike its record these outlive an undo. */
export interface ChosenKey {
  p: string;
  t: number;
}

interface CopiedKey {
  p: string;
  /** Seconds after the first copied key. */
  dt: number;
  v: number;
  e?: Ease;
}

export interface Range {
  lo: number;
  hi: number;
}

export const state = {
  /** Null while the editor is closed. */
  clipId: null as string | null,
  sel: [] as ChosenKey[],
  /** The property on the graph. */
  focus: null as string | null,
  /** The visible part of the clip, in its own seconds. */
  view: { t0: 0, t1: 1 },
  /** Keys stick to the project's frames. */
  snap: true,
  /** Outlives the editor, so that keys can be pasted into other clips. */
  clipboard: [] as CopiedKey[],

  /** The dialog. In a window of its own `document` doesn't find it, nor what is in it. */
  _box: null as unknown as HTMLElement,
  /** The graph's values while keys are dragged: it must not change under the mouse. */
  _yr: null as Range | null,
  /** Ends the drag that is under way, and takes it back. */
  _cancelDrag: null as (() => void) | null,
  /** The window of its own, while the editor lies in one. */
  _child: null as Window | null,
};

/** Looked up each time: undo puts other records in the clips' places. */
export const editedEntry = (): ClipEntry | null => (state.clipId === null ? null : S.findClip(state.clipId));
export const editedClip = (): Clip | null => editedEntry()?.clip ?? null;
