// The one thumbnail that is being made. It outlives its window, and the project that it was taken from.
import type { Colours, Drawn, FormatId, ThumbElement, ThumbSnapshot } from './document/types';
import type { ThumbTemplate } from './templates/types';

export const state = {
  canvas: null as unknown as HTMLCanvasElement,
  ctx: null as unknown as CanvasRenderingContext2D,
  format: 'yt' as FormatId,
  W: 1280,
  H: 720,

  /** As it was taken, and cut to the format. */
  bgSource: null as Drawn | null,
  bg: null as HTMLCanvasElement | null,
  bgOff: { x: 0, y: 0, zoom: 1 },
  /** For the filter of a drawing surface. */
  filter: '',
  /** 0 to 1. */
  vignette: 0.45,

  /** From the bottom to the top. */
  elements: [] as ThumbElement[],
  /** The selected one's place in the list, or −1. */
  sel: -1,

  tpl: null as ThumbTemplate | null,
  /** Elements were added or changed since the template laid them out. */
  _byHand: false,
  /** The colours that the user gave to templates, by their ids. */
  _tplColors: new Map<string, Colours>(),

  _hist: [] as ThumbSnapshot[],
  _redo: [] as ThumbSnapshot[],
  /** What the last step was for, and when it last grew. */
  _histKey: undefined as string | undefined,
  _histT: 0,
  _gestures: 0,

  _clip: null as ThumbElement | null,
  /** When it was last pasted. */
  _pastedAt: 0,

  /** What players cover is shown. */
  _safeZone: false,
  _tab: null as string | null,
  /** From then on the format doesn't follow the project's. */
  _userPickedFormat: false,
  /** While the picture is drawn for its file. */
  _exporting: false,
};
