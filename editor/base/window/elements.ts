// Making page elements, and texts that are safe inside markup.
import { clamp } from '../values/numbers';

/** `markup` is inserted as it stands: texts of users and files go through `esc` first. */
export function el<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className?: string,
  markup?: string,
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  if (className) element.className = className;
  if (markup) element.innerHTML = markup;
  return element;
}

/** The text stands as it is written, whoever wrote it. */
export function textEl<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  text: string,
): HTMLElementTagNameMap[Tag] {
  const element = el(tag, className);
  element.textContent = text;
  return element;
}

/** The tooltip is also the name of a button that shows a mere sign. */
export function explain(button: HTMLElement, tooltip: string): void {
  button.title = tooltip;
  if (!/[\p{L}\p{N}]/u.test(button.textContent)) button.ariaLabel = tooltip;
}

/** Buttons that a list has for each of its things are read out with theirs: "Lock: Video 1". */
export function nameAfter(thing: string, buttons: Iterable<HTMLElement>): void {
  for (const button of buttons) button.ariaLabel = `${button.title}: ${thing}`;
}

/** For texts that change with every frame: at a new text node the browser looks through the styles of the whole page. */
export function rewrite(element: HTMLElement, text: string): void {
  const { firstChild } = element;
  if (firstChild instanceof Text) firstChild.data = text;
  else element.textContent = text;
}

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

export const esc = (value: unknown): string => String(value ?? '').replace(/[&<>"']/g, (c) => ENTITIES[c]);

/** An element that the page's layout always has. */
export function byId<T extends HTMLElement = HTMLElement>(id: string): T {
  const element = document.getElementById(id);
  if (!element) throw new Error(`The page has no element "${id}"`);
  return element as T;
}

/** A text field or a list of the page's layout. */
export const field = (id: string): HTMLInputElement | HTMLSelectElement =>
  byId<HTMLInputElement | HTMLSelectElement>(id);

/** What is being typed counts once its field is left: who saves or closes must not miss it. */
export function takeTyped(): void {
  const typedIn = document.activeElement;
  if (!(typedIn instanceof HTMLInputElement || typedIn instanceof HTMLTextAreaElement)) return;
  typedIn.blur();
  // In a window that lies behind others the browser tells nobody.
  if (typedIn.isConnected && !document.hasFocus()) typedIn.dispatchEvent(new FocusEvent('blur'));
  if (typedIn.isConnected) typedIn.focus({ preventScroll: true });
}

/** A browser that speaks English drops the comma from fields of type "number": 7,5 became 75. All take a point. */
export function takeCommas(): void {
  document.addEventListener('beforeinput', (event) => {
    // What an input method composes arrives all the same, and would be there twice.
    if (!event.cancelable || !event.data?.includes(',')) return;
    if (!(event.target as Element).matches('[type="number"]')) return;
    event.preventDefault();
    document.execCommand('insertText', false, event.data.replaceAll(',', '.'));
  });
}

/** A box to tick, with what it means beside it. */
export function tickBox(label: string, isOn: boolean, set: (isOn: boolean) => void): HTMLLabelElement {
  const row = el('label', 'check');
  const box = Object.assign(el('input'), { type: 'checkbox', checked: isOn });
  box.addEventListener('change', () => set(box.checked));
  row.append(box, textEl('span', '', label));
  return row;
}

/** Moves the thumb of a slider. Its track is coloured from 0 to there, which shows what was changed. */
export function setSlider(slider: HTMLInputElement, value: number): void {
  slider.value = String(value);
  const [min, max] = [Number(slider.min || 0), Number(slider.max || 100)];
  const place = (at: number): number => ((clamp(at, min, max) - min) / (max - min)) * 100;
  const [from, to] = [place(0), place(slider.valueAsNumber)].toSorted((a, b) => a - b);
  slider.style.setProperty('--from', `${from}%`);
  slider.style.setProperty('--to', `${to}%`);
}

export const controlsIn = (box: HTMLElement): HTMLElement[] => [
  ...box.querySelectorAll<HTMLElement>('input, select, textarea, button'),
];

/** Fills a list anew. The user stays where they are: what is in view, and the control with the focus. */
export function refill(box: HTMLElement, children: HTMLElement[]): void {
  const { scrollTop } = box;
  const focused = controlsIn(box).indexOf(document.activeElement as HTMLElement);
  box.replaceChildren(...children);
  box.scrollTop = scrollTop;
  controlsIn(box)[focused]?.focus({ preventScroll: true });
}
