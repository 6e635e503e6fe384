// What tracking remembers while it runs.
import type { ClipEntry } from '../model/types';

export const state = {
  running: false,
  _cancel: false,
  /** The clip for which a rectangle is being picked. */
  _pickFor: null as ClipEntry | null,
};
