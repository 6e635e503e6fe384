// What the colour picker remembers while it is open.

/** The colour that is being picked. */
export interface Pick {
  field: HTMLInputElement;
  /** The field's value when the picker opened. */
  before: string;
  /** Degrees. */
  h: number;
  /** 0..1, like `v` and `a`. */
  s: number;
  v: number;
  a: number;
  noAlpha: boolean;
  /** The field was opened with the keyboard. */
  byKeys: boolean;
  changed: boolean;
}

export const state = {
  _pick: null as Pick | null,
  /** True while the events of a cancelled pick are raised: then the old colour comes back, not a new one. */
  cancelled: false,
  /** Where the mouse was last pressed in the window. */
  _press: { x: 0, y: 0 },
};
