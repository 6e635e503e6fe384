// Opens the picker for a colour field, beside it.
import { parseColor, rgba } from '../../base/values/colours';
import { takeInHand } from '../../base/window/hand';
import { _build, _renderRecent } from './build';
import { _rgb2hsv } from './conversions';
import { _sync } from './draw';
import { part, popup } from './popup';
import { close, finish } from './send';
import { state } from './state';

/** Distances from the window's edges and from the field, in pixels. */
const EDGE = 6;
const GAP = 4;

function _place(field: HTMLInputElement): void {
  let place = field.getBoundingClientRect();
  // A field that is hidden behind its label.
  if (!place.width && !place.height) place = new DOMRect(state._press.x, state._press.y);
  const { width, height } = popup().getBoundingClientRect();
  const below = place.bottom + GAP;
  const top = below + height <= innerHeight ? below : Math.max(EDGE, place.top - height - GAP);
  popup().style.left = `${Math.max(EDGE, Math.min(place.left, innerWidth - width - EDGE))}px`;
  popup().style.top = `${top}px`;
}

export function open(field: HTMLInputElement): void {
  close(true);
  takeInHand(finish);
  _build();
  const before = field.value;
  const [r, g, b, alpha] = parseColor(before) ?? [255, 255, 255, 1];
  const [h, s, v] = _rgb2hsv(r, g, b);
  const noAlpha = field.hasAttribute('data-no-alpha');
  const byKeys = field.matches(':focus-visible');
  state._pick = { field, before, h, s, v, a: noAlpha ? 1 : alpha, noAlpha, byKeys, changed: false };
  popup().classList.toggle('no-alpha', noAlpha);
  part('old').style.setProperty('--colour', rgba(before));
  popup().hidden = false;
  popup().ariaLabel = field.ariaLabel ?? field.title;
  _renderRecent();
  _sync(true);
  _place(field);
  // From here Tab leads to its first control.
  popup().focus({ preventScroll: true });
}

export function toggle(field: HTMLInputElement): void {
  if (state._pick?.field === field) close(true);
  else open(field);
}
