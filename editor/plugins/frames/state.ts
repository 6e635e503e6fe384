// What the frame editor has in hand while the program runs.

export const state = {
  /** The widget clip and the list parameter whose frames are edited; empty while the window is closed. */
  _clipId: '',
  _key: '',
  /** The state of the character that is shown, and the selected one of its frames. */
  _stan: '',
  _sel: 0,

  _play: true,
  /** When the animation began, in ms. */
  _t0: 0,
  /** The frame before shines through. */
  _cebula: false,

  /** What is looked for among the pictures. */
  _filtr: '',
  /** A click on a picture gives it to the selected frame. */
  _zamien: false,
};

/** The window lies above those who change frames, and draws itself when asked. */
export const view = {
  _rysuj(): void {},
  _rysujObrazy(): void {},
};

export function _wybierz(j: number): void {
  state._sel = Math.max(0, j);
  view._rysuj();
}

/** From its beginning. */
export function wybierzStan(name: string): void {
  Object.assign(state, { _stan: name, _sel: 0, _t0: performance.now() });
  view._rysuj();
}
