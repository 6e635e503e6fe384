// The colour picker: it opens at every colour field of the window in place of the browser's own, which knows no transparency.
import { install } from './field-value';
import { toggle } from './open';
import { popup } from './popup';
import { close, take } from './send';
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
export const ColorPick = Object.assign(state, { wire });
