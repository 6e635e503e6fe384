// What editing on the picture remembers between two movements of the mouse.
import type { Guide, TextEdit } from './types';

export const state = {
  /** Clips are being moved. */
  _moving: false,
  /** The vertical and horizontal lines to which they have snapped. */
  _snapX: [] as Guide[],
  _snapY: [] as Guide[],
  /** The second, in its clip's own time, of the position key under the mouse. */
  _kfHot: null as number | null,
  /** The mouse is near a motion path. */
  _kfNear: false,
  _textEdit: null as TextEdit | null,
  /** "Copying the frame". */
  _kopiujeKlatke: false,
};
