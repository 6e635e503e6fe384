// What the preview remembers between frames.
import type { Clip } from '../model/types';
import type { TransitionPair, Under } from './types';

export const state = {
  /** The drawing surface in the preview pane, bound by `init`. */
  canvas: undefined as unknown as HTMLCanvasElement,
  ctx: undefined as unknown as CanvasRenderingContext2D,

  /** The user's switch: heavy stages are left out while editing. */
  fast: false,
  /** Fast preview holds for the frame that is being drawn; who draws clips outside a frame sets it to false. */
  _fastActive: false,
  /** The frame being drawn is the preview's own, not one for the film or a copy. */
  _inPreview: false,

  /** Magnification of the shown picture, 1..8. */
  zoom: 1,
  /** Shift of the magnified picture in screen pixels. */
  panX: 0,
  panY: 0,

  /**
   * It is only looked whether censors cover what they hid: they are black, and nothing works on single pixels or in its
   * own time.
   */
  _isProbe: false,

  /** The transitions of the frame being drawn. */
  _transPairs: [] as TransitionPair[],
  /** The censors that it has drawn together with their films. */
  _carried: new Set<Clip>(),
  /** The composed children of each compound clip, by its id. */
  _compCanvases: new Map<string, HTMLCanvasElement>(),
  /** Set while the children of a compound clip are drawn: what a censor among them must hide as well. */
  _under: null as Under | null,
  /** What was already drawn has been read back: it can't be drawn without what lies below it. */
  _belowRead: false,
};
