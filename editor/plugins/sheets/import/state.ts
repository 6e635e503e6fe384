// What the import of animations has in hand: pictures, the rows of frames found in them, and what was done to those.
import type { SheetFrame, SheetRow } from '../types';

/** A frame of a picture in the library. */
export interface FoundFrame extends SheetFrame {
  mediaId: string;
  url: string;
}

export interface ImportFrame extends FoundFrame {
  /** Its number in this import. */
  fid: number;
  /** False when it is skipped ("włączona": switched on). */
  wl?: boolean;
}

/** An animation. */
export interface ImportRow {
  nazwa: string;
  /** The kind of animation, if its name tells it. */
  rodzaj: string | null;
  /** The state of the character that gets the frames; "+" and a name is a new one, empty is none. */
  stan: string;
  /** 0: as fast as its state. */
  fps: number;
  klatki: ImportFrame[];
}

interface Source {
  id: string;
  nazwa: string;
  wiersze: ImportRow[];
}

/** A picture of many frames. */
export interface SheetSource extends Source {
  typ: 'arkusz';
  mediaId: string;
  url: string;
  W: number;
  H: number;
  /** Frames lie between gaps of the ground, or in the cells of a grid. */
  tryb: 'auto' | 'siatka';
  kol: number;
  wier: number;
  /** Each row is an animation, or the whole sheet is one, read by rows or by columns. */
  uklad: 'rzedy' | 'calosc' | 'kolumny';
  lpc: boolean;
  /** Some frames may touch each other ("sklejone": glued). */
  sklejone: boolean;
  /** The name of the copy without a ground that the frames are cut from. */
  bezTla?: string;
  /** The rows as they were found ("surowe": raw). */
  _surowe: (SheetRow & { klatki: FoundFrame[] })[];
  /** The layout that the rows have now. */
  _ukladByl?: SheetSource['uklad'];
}

/** Pictures of one frame each. */
interface FramesSource extends Source {
  typ: 'klatki';
}

export type ImportSource = SheetSource | FramesSource;

export const state = {
  /** The pictures ("źródła": sources). */
  _zr: [] as ImportSource[],
  /** Numbers of the selected frames, and the one from which Shift selects. */
  _zazn: new Set<number>(),
  _kotwica: null as number | null,
  /** The row that is played, and since when (ms). */
  _pod: null as ImportRow | null,
  _t0: 0,
  /** The pictures before each step. */
  _hist: [] as ImportSource[][],

  /** Kept from one import to the next. */
  _opcje: {
    /** The new frames replace those of their state. */
    zastap: true,
    /** The character looks to the left and is mirrored. */
    lustro: false,
    /** Sharp pixels; null: as the pictures' size asks for. */
    ostre: null as boolean | null,
  },
  /** The character's new height; null: as it is. */
  _height: null as number | null,

  /** How many frames and pictures got a number. */
  _fid: 0,
  _licz: 0,
  /** How many batches of files are being looked at. */
  _reading: 0,
};

/** The window lies above those who change the import, and draws itself when asked. */
export const view = {
  rysuj(): void {},
};

export const allRows = (): ImportRow[] => state._zr.flatMap(({ wiersze }) => wiersze);
export const allFrames = (): ImportFrame[] => allRows().flatMap(({ klatki }) => klatki);

/** A copy with a number of its own ("klatka": frame). */
export const _kl = (frame: FoundFrame): ImportFrame => ({ ...frame, fid: ++state._fid });
