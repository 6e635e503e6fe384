// The controls whose change is done at once: boxes to tick, lists, buttons.
import { el, explain, textEl, tickBox } from '../../base/window/elements';
import { _icoLabel } from '../../preview/animations/lists';
import { step } from './gesture';
import { onRefresh } from './refresh';
import { makeRow } from './row';
import { _runSet } from './run-set';

/** A box to tick that starts something by itself, like a job with an edit of its own. */
export function checkBox(
  parent: HTMLElement,
  label: string,
  get: () => unknown,
  turn: (on: boolean) => void,
): HTMLInputElement {
  const row = tickBox(label, Boolean(get()), turn);
  const box = row.querySelector('input')!;
  parent.append(row);
  onRefresh(box, () => void (box.checked = Boolean(get())));
  return box;
}

export const _check = (
  parent: HTMLElement,
  label: string,
  get: () => unknown,
  set: (on: boolean) => void,
): HTMLInputElement => checkBox(parent, label, get, (on) => step(() => _runSet(set, on)));

export type Option = readonly [value: string, label: string];
type OptionGroup = readonly [label: string, options: readonly Option[]];

const isGroup = (entry: Option | OptionGroup): entry is OptionGroup => Array.isArray(entry[1]);

/** Icon and name of each id. */
export const iconOptions = <Id extends string>(
  icons: Record<Id, string>,
  name: (id: Id) => string,
): Option[] => (Object.keys(icons) as Id[]).map((id) => [id, _icoLabel(icons[id], name(id))]);

export function optionElement(entry: Option | OptionGroup): HTMLElement {
  if (!isGroup(entry)) return new Option(entry[1], entry[0]);
  const group = el('optgroup');
  group.label = entry[0];
  group.append(...entry[1].map(optionElement));
  return group;
}

/** The setter gets a text. A value that isn't on the list shows the first entry. */
export function _select(
  parent: HTMLElement,
  label: string,
  options: readonly (Option | OptionGroup)[],
  get: () => unknown,
  set: (value: string) => void,
): HTMLSelectElement {
  const list = el('select');
  list.append(...options.map(optionElement));
  makeRow(parent, label, list);
  const show = (): void => {
    list.value = String(get() ?? '');
    if (list.selectedIndex < 0) list.selectedIndex = 0;
  };
  show();
  onRefresh(list, show);
  list.addEventListener('change', () => step(() => _runSet(set, list.value)));
  return list;
}

export type Button = readonly [label: string, action: () => void, className?: string, title?: string];

/** Each action makes an edit of its own. */
export function _btnRow(parent: HTMLElement, buttons: readonly Button[]): void {
  const row = el('div', 'prop-buttons');
  for (const [label, action, className = 'ghost', title = ''] of buttons) {
    const button = textEl('button', `btn ${className}`, label);
    explain(button, title);
    button.addEventListener('click', action);
    row.append(button);
  }
  parent.append(row);
}

/** A small button; its tooltip is its name for those who can't see it. */
export function signButton(sign: string, title: string, action: () => void): HTMLButtonElement {
  const button = textEl('button', 'icon-btn', sign);
  explain(button, title);
  button.addEventListener('click', action);
  return button;
}

/** A button of a formatting bar that is on or off. `markup` comes from the program only. */
export function _fmtBtn(
  parent: HTMLElement,
  markup: string,
  title: string,
  get: () => unknown,
  set: (on: boolean) => void,
): HTMLButtonElement {
  const button = el('button', 'icon-btn', markup);
  button.title = button.ariaLabel = title;
  const show = (): void => {
    button.classList.toggle('on', Boolean(get()));
    button.ariaPressed = String(Boolean(get()));
  };
  show();
  onRefresh(button, show);
  button.addEventListener('click', () => {
    step(() => _runSet(set, !get()));
    show();
  });
  parent.append(button);
  return button;
}
