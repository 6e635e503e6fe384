// Wires the picker's popup once: dragging, typing, the eyedropper and the recent colours.
import { controlsIn, el, textEl } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { parseColor, rgba } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { _mode, _sync, MODE_KEY } from './draw';
import { isBuilt, part, popup } from './popup';
import { _recent } from './recent';
import { _emit, close, take } from './send';
import { _fromFields, _setFromRgb } from './set';
import { state, type Pick } from './state';

/** Not in TypeScript's library yet. */
declare global {
  var EyeDropper: (new () => { open(): Promise<{ sRGBHex: string }> }) | undefined;
}

/** The highest number of each field. */
const RANGES: Record<string, number> = { r: 255, g: 255, b: 255, h: 360, s: 100, l: 100, a: 100 };

/**
 * Typing hands the field's key to `_fromFields`, which is how that knows what was edited. `RANGES`
 * has no entry for "hex", so that one has to be a text field; its 9 characters hold "#rrggbbaa".
 */
function numberField(key: string): HTMLElement {
  const field = el('input');
  field.dataset.key = key;
  if (key === 'hex') Object.assign(field, { type: 'text', maxLength: 9, spellcheck: false });
  else Object.assign(field, { type: 'number', min: '0', max: String(RANGES[key]), step: '1' });
  field.addEventListener('input', () => _fromFields(key));
  field.addEventListener('blur', () => _sync(true));
  const label = el('label');
  label.append(field, textEl('span', 'dim', key === 'a' ? 'A %' : key.toUpperCase()));
  return label;
}

/**
 * The letters of a mode are the keys of its fields: "rgb" spreads into r, g and b, and alpha
 * always comes last. The new inputs are empty, so a change of mode calls `_sync(true)` afterwards.
 */
function _renderFields(): void {
  const mode = _mode();
  const keys = mode === 'hex' ? ['hex', 'a'] : [...mode, 'a'];
  part('fields').replaceChildren(...keys.map(numberField));
}

export function _renderRecent(): void {
  const colours = _recent();
  part('recent').hidden = colours.length === 0;
  part('colours').replaceChildren(
    ...colours.map((colour) => {
      const swatch = el('button', 'cp-colour');
      swatch.title = colour.toUpperCase();
      swatch.style.setProperty('--colour', rgba(colour));
      swatch.addEventListener('click', () => _setFromRgb(parseColor(colour)));
      return swatch;
    }),
  );
}

/** `x` and `y` in 0..1 from the upper left corner. */
function onDrag(area: HTMLElement, set: (pick: Pick, x: number, y: number) => void): void {
  // Measures the area at each move, so it may shift or change size between drags. Clamping lets
  // the pointer leave the area: 50 pixels beyond the right edge still gives x = 1.
  const move = ({ clientX, clientY }: PointerEvent): void => {
    const { left, top, width, height } = area.getBoundingClientRect();
    if (!state._pick) return;
    set(state._pick, clamp((clientX - left) / width, 0, 1), clamp((clientY - top) / height, 0, 1));
    _sync();
    _emit();
  };
  area.addEventListener('pointerdown', (press) => {
    if (press.button !== 0) return;
    // Capture keeps the moves coming when the pointer leaves the area. It also marks the drag:
    // `pointermove` ignores a pointer that isn't captured, such as one merely passing over.
    area.setPointerCapture(press.pointerId);
    move(press);
  });
  area.addEventListener('pointermove', (event) => {
    if (area.hasPointerCapture(event.pointerId)) move(event);
  });
}

async function pickFromScreen(): Promise<void> {
  try {
    const { sRGBHex } = await new EyeDropper!().open();
    _setFromRgb(parseColor(sRGBHex));
  } catch {
    // Cancelled.
  }
}

/** Tab leads from the last control to the first: outside the picker it would be lost. */
function goRound(press: KeyboardEvent): void {
  // Hidden controls can't take the focus, so they mustn't count as the first or the last.
  const controls = controlsIn(popup()).filter((control) => control.checkVisibility());
  // The popup itself may have the focus. Going backwards from there would leave the picker, while
  // going forwards reaches the first control without help.
  const ends = press.shiftKey ? [popup(), controls[0]] : [controls.at(-1)];
  if (!ends.includes(press.target as HTMLElement)) return;
  press.preventDefault();
  controls.at(press.shiftKey ? -1 : 0)!.focus();
}

/** No key reaches the program's shortcuts. */
function onKey(press: KeyboardEvent): void {
  press.stopPropagation();
  if (press.key === 'Tab') goRound(press);
  const mode = part('mode');
  // While the list of modes is open, Escape belongs to that list and mustn't cancel the pick as
  // well.
  if (press.key === 'Escape' && !mode.matches(':open')) close(false);
  if (press.key === 'Enter' && !mode.contains(press.target as Node)) {
    // The click of a focused button would follow.
    press.preventDefault();
    take();
  }
}

/**
 * Runs its body once; a second run would attach the listeners again, and each drag would then be
 * handled twice.
 */
export function _build(): void {
  if (isBuilt()) return;
  popup().addEventListener('keydown', onKey);
  // y grows downwards but brightness upwards, so the upper right corner gives s = 1 and v = 1, the
  // pure hue.
  onDrag(part('square'), (pick, x, y) => Object.assign(pick, { s: x, v: 1 - y }));
  // 360 degrees is the same red as 0, so the right end stops just short of the full circle.
  onDrag(part('hue'), (pick, x) => (pick.h = Math.min(359.999, 360 * x)));
  // Whole percents, as the "A %" field shows them: 0.337 becomes 0.34.
  onDrag(part('alpha'), (pick, x) => (pick.a = Math.round(100 * x) / 100));
  const dropper = part('dropper');
  dropper.hidden = globalThis.EyeDropper === undefined;
  dropper.addEventListener('click', () => void pickFromScreen());
  const mode = part<HTMLSelectElement>('mode');
  mode.value = _mode();
  mode.addEventListener('change', () => {
    settings.setItem(MODE_KEY, mode.value);
    _renderFields();
    _sync(true);
  });
  _renderFields();
}
