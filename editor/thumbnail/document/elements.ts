// What the user puts on the thumbnail: new elements, copies, and the clipboard that holds one.
import { U } from '../../base/u';
import { field } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { changed } from '../changed';
import { FONT } from '../drawing/texts';
import { state } from '../state';
import { _refit } from '../templates/fit';
import { _u } from './format';
import { _cloneEl, touch } from './history';
import type { ThumbElement } from './types';

/**
 * The step to undo is taken before the push, so it holds the thumbnail without the new element.
 * The element itself is stored, not a copy, so callers hand over one that nothing else holds.
 */
export function add(element: ThumbElement): void {
  touch();
  state.elements.push(element);
  state.sel = state.elements.length - 1;
  changed('selection');
}

/** `x` and `y` are shares of the picture. */
const at = (x: number, y: number, rotate = 0) => ({ x: x * state.W, y: y * state.H, scale: 1, rotate });

const RED = '#ff2d2d';
const YELLOW = '#ffd400';
const WHITE = '#ffffff';

/** By their buttons. */
export const NEW: Record<string, () => ThumbElement> = {
  // Sizes are given for the wide picture: 120 stays 120 at 1280 by 720, but in the upright one the
  // unit is 1080 / 1280 = 0.84375, which gives 101.
  thumbAddText: () => {
    const size = _u(120);
    const text: ThumbElement<'text'> = {
      type: 'text',
      ...at(0.5, 0.78),
      content: '',
      size,
      fit: { width: 0.92 * state.W, size, lines: 1, room: 2 * size, words: '' },
      font: FONT,
      color: WHITE,
      stroke: '#000000',
      strokeW: _u(10),
      shadow: true,
      uppercase: true,
    };
    // The words start empty and are set here, together with the fit: those typed in the field, or
    // the placeholder if it is blank.
    _refit(text, field('thumbText').value.trim() || I18N.t('thumb.titlePlaceholder'));
    return text;
  },
  thumbAddEmoji: () => ({ type: 'emoji', ...at(0.82, 0.76, -8), char: '🔥', size: _u(170) }),
  thumbAddArrow: () => ({
    type: 'arrow',
    ...at(0.62, 0.55, -20),
    len: _u(320),
    width: _u(46),
    color: RED,
    stroke: WHITE,
  }),
  thumbAddCircle: () => ({ type: 'circle', ...at(0.74, 0.5), r: _u(150), color: RED, lineW: _u(14) }),
  thumbAddRect: () => ({
    type: 'rect',
    ...at(0.5, 0.5),
    w: _u(500),
    h: _u(300),
    color: YELLOW,
    lineW: _u(12),
  }),
  thumbAddStar: () => ({ type: 'star', ...at(0.5, 0.42), r: _u(130), color: YELLOW, stroke: '#5c3d00' }),
  thumbAddTri: () => ({ type: 'triangle', ...at(0.5, 0.5), r: _u(140), color: RED, stroke: WHITE }),
};

const selected = (): ThumbElement | undefined => state.elements[state.sel];

/** The selected element with what shows the same words. */
export function _twins(element: ThumbElement): ThumbElement[] {
  // Without a twin the element stands alone; comparing undefined with undefined would match every
  // other element that has none.
  const { twin } = element;
  return twin ? state.elements.filter((other) => other.twin === twin) : [element];
}

export function copySel(): boolean {
  const element = selected();
  if (!element) return false;
  // A copy, so that later edits of the element don't reach the clipboard.
  state._clip = _cloneEl(element);
  U.toast(I18N.t('thumb.copied'));
  return true;
}

export function deleteSel(): boolean {
  const element = selected();
  if (!element) return false;
  touch();
  const gone = _twins(element);
  // A new array without the element and its twins. Indexes shift with it, so the selection is
  // cleared rather than kept.
  state.elements = state.elements.filter((other) => !gone.includes(other));
  state.sel = -1;
  changed('selection');
  return true;
}

const STEP = 28;

/** A copy stands by itself. */
const moved = (element: ThumbElement): ThumbElement => ({
  ..._cloneEl(element),
  x: element.x + _u(STEP),
  y: element.y + _u(STEP),
  twin: undefined,
});

/** The next one goes further down the stairs. */
export function pasteClip(): boolean {
  if (!state._clip) return false;
  // The clipboard itself moves on, so in the wide picture the pastes land 28, 56 and 84 pixels
  // from the original. What is added is a further clone, or editing the pasted element would
  // change the clipboard.
  state._clip = moved(state._clip);
  add(_cloneEl(state._clip));
  state._pastedAt = Date.now();
  return true;
}

export function duplicateSel(): boolean {
  const element = selected();
  // The clipboard stays as it was. The copy becomes the selection, so duplicating again steps on
  // from there.
  if (element) add(moved(element));
  return element !== undefined;
}
