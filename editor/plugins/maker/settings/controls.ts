// The form controls of the settings window, which write straight into the widget.
import { el, textEl, tickBox } from '../../../base/window/elements';
import { iconButton } from '../../../base/window/icons';
import { I18N } from '../../../i18n/i18n';
import { button, keepKeys } from '../../manager/text-prompt';
import { changed, type MadeWidget } from '../state';

/** `again` marks the widget changed and builds the tab anew, for changes after which it has other rows. */
export type Tab = (def: MadeWidget, again: () => void) => HTMLElement[];

export type Options = (readonly [value: string, label: string])[];

type More = Partial<Pick<HTMLInputElement, 'type' | 'placeholder' | 'title' | 'min' | 'max'>>;

/** A missing value is an empty text. The new one comes when the field is left, or by Enter. */
export function _input(value: unknown, change: (text: string) => void, more: More = {}): HTMLInputElement {
  const field = Object.assign(el('input'), {
    type: 'text',
    spellcheck: false,
    autocomplete: 'off',
    ...more,
  });
  if (more.type === 'number') field.step = 'any';
  field.value = String(value ?? '');
  keepKeys(field);
  field.addEventListener('change', () => {
    change(field.value);
    changed();
  });
  return field;
}

/** An emptied field is 0. */
export const numberInput = (
  value: unknown,
  change: (value: number) => void,
  more: More = {},
): HTMLInputElement => _input(value, (text) => change(Number(text) || 0), { type: 'number', ...more });

/** A value that isn't offered, as from a widget written by hand, stands first. */
export function _wybor(options: Options, value: string, change: (value: string) => void): HTMLSelectElement {
  const list = el('select');
  const offered = options.some(([known]) => known === value)
    ? options
    : [[value, value] as const, ...options];
  list.append(...offered.map(([known, label]) => new Option(label, known)));
  list.value = value;
  list.addEventListener('change', () => {
    change(list.value);
    changed();
  });
  return list;
}

/** A list whose choices are something to add. */
export function listToAdd(label: string, options: Options, add: (value: string) => void): HTMLSelectElement {
  const list = _wybor([['', `＋ ${label}`], ...options], '', (value) => value && add(value));
  list.classList.add('pwe-add');
  list.ariaLabel = label;
  return list;
}

export function labelled(label: string, control: HTMLElement, title = ''): HTMLElement {
  const box = Object.assign(el('label', 'field'), { title });
  box.append(textEl('span', '', label), control);
  return box;
}

export const tickField = (label: string, checked: boolean, change: (on: boolean) => void): HTMLElement =>
  tickBox(label, checked, (on) => {
    change(on);
    changed();
  });

/** Fields side by side. */
export function _wiersz(...fields: HTMLElement[]): HTMLElement {
  const line = el('div', 'pwe-line');
  line.append(...fields);
  return line;
}

/** What belongs to one parameter, layer or the like; `remove` takes it away. */
export function cardOf(lines: HTMLElement[], remove?: () => void): HTMLElement {
  const card = el('div', 'pwe-card');
  card.append(...lines);
  if (remove) lines[0].append(iconButton('x', I18N.t('pwf.delete'), remove));
  const first = lines[0].querySelector<HTMLInputElement | HTMLSelectElement>('input, select');
  if (first) Object.assign(card, { role: 'group', ariaLabel: first.value });
  return card;
}

export const hintText = (text: string): HTMLElement => textEl('p', 'hint', text);

export const smallButton = (label: string, run: () => unknown, title = ''): HTMLElement =>
  Object.assign(button(label, run, 'small'), { title });
