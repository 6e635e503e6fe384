// The colour picker: it opens at every colour field of the window in place of the browser's own, which knows no transparency.
import { _build, _renderFields, _renderRecent } from './build';
import { _hsl2rgb, _hsv2rgb, _rgb2hsl, _rgb2hsv } from './conversions';
import { _mode, _sync, MODE_KEY } from './draw';
import { _setAlpha, install } from './field-value';
import { _place, isOpen, open, toggle } from './open';
import { popup } from './popup';
import { _pushRecent, _recent, RECENT_KEY } from './recent';
import { _emit, _hex, close, take } from './send';
import { _fromFields, _keepHue, _setFromRgb } from './set';
import { state } from './state';

function onClick(event: MouseEvent): void {
  const field = event.target as Element;
  if (!(field instanceof HTMLInputElement) || field.type !== 'color' || field.disabled) return;
  event.preventDefault();
  toggle(field);
}

function onPress({ clientX, clientY, target }: PointerEvent): void {
  state._press = { x: clientX, y: clientY };
  if (!state._pick) return;
  const { field } = state._pick;
  // A press on the field's label becomes a click on the field.
  const own = [popup(), field, ...(field.labels ?? [])];
  if (!own.some((element) => element.contains(target as Node))) close(true);
}

/** While the picker is open, no key reaches the film. */
function onKey(press: KeyboardEvent): void {
  if (!state._pick || popup().contains(press.target as Node)) return;
  press.preventDefault();
  press.stopImmediatePropagation();
  if (press.key === 'Escape') close(false);
  if (press.key === 'Enter') take();
}

function wire(): void {
  install();
  window.addEventListener('click', onClick, { capture: true });
  window.addEventListener('pointerdown', onPress, { capture: true });
  window.addEventListener('keydown', onKey, { capture: true });
  window.addEventListener('resize', () => close(true), { capture: true });
}

/**
 * The fields raise "input" while a colour is picked and one "change" at the end, and their value has eight digits
 * when the colour is transparent. `data-no-alpha` forbids that; `data-off` marks a colour that is switched off.
 */
export const ColorPick = Object.assign(state, {
  RECENT_KEY,
  MODE_KEY,
  wire,
  install,
  isOpen,
  toggle,
  open,
  close,
  _setAlpha,
  _rgb2hsv,
  _hsv2rgb,
  _rgb2hsl,
  _hsl2rgb,
  _hex,
  _emit,
  _place,
  _build,
  _mode,
  _renderFields,
  _fromFields,
  _keepHue,
  _setFromRgb,
  _sync,
  _recent,
  _pushRecent,
  _renderRecent,
});
