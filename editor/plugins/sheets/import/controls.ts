// The small controls of the import's window. By their names they get the keyboard back when all is drawn anew.
import { el, textEl, tickBox } from '../../../base/window/elements';
import { type Option, optionElement } from '../../../panels/kit/simple';

interface Press {
  title: string;
  run(): void;
  isOff?: boolean;
  look?: string;
}

export function button(
  text: string,
  { title, run, isOff = false, look = 'ghost' }: Press,
): HTMLButtonElement {
  const made = textEl('button', `btn small ${look}`, text);
  Object.assign(made, { title, disabled: isOff, name: text });
  made.addEventListener('click', run);
  return made;
}

export function choice<Value extends string>(
  name: string,
  options: readonly (readonly [value: Value, label: string])[],
  value: Value,
  set: (value: Value) => void,
): HTMLSelectElement {
  const list = Object.assign(el('select'), { name, title: name, ariaLabel: name });
  list.append(...options.map((option) => optionElement(option as Option)));
  list.value = value;
  list.addEventListener('change', () => set(list.value as Value));
  return list;
}

export function check(
  label: string,
  title: string,
  isOn: boolean,
  set: (isOn: boolean) => void,
): HTMLElement {
  const line = Object.assign(tickBox(label, isOn, set), { title });
  line.querySelector('input')!.name = label;
  return line;
}

const FIELDS = 'button, input, select';

/** Draws a part of the window anew; the control that had the keyboard, or the one in its place, has it afterwards. */
export function redrawn(box: HTMLElement, draw: () => void): void {
  const focused = document.activeElement as HTMLButtonElement | null;
  const isIn = focused !== null && box.contains(focused);
  const alike = (): HTMLElement[] =>
    [...box.querySelectorAll<HTMLButtonElement>(FIELDS)].filter(({ name }) => name === focused!.name);
  const i = isIn ? alike().indexOf(focused) : -1;
  draw();
  if (isIn) (focused.isConnected ? focused : alike()[i])?.focus({ preventScroll: true });
}
