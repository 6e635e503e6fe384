// Sections of the left panel open and close by their heads, and stay so at the next start.
import { el, textEl } from '../base/window/elements';
import { settings } from '../base/settings/settings';
import { storedJson } from '../base/settings/stored-json';

const KEY = 'zx-lib-collapsed';

const stored = (): Map<string, unknown> => new Map(Object.entries(storedJson(KEY) ?? {}));

const keepClosed = (id: string, isClosed: boolean): void =>
  settings.setItem(KEY, JSON.stringify(Object.fromEntries(stored().set(id, isClosed))));

/** `isClosed` is how the section starts until the user has opened or closed it. */
export function makeFoldable(section: HTMLElement, isClosed = false): void {
  const id = section.dataset.sec!;
  const head = section.querySelector<HTMLElement>('.sec-head')!;
  const turn = (): void => keepClosed(id, section.classList.toggle('closed'));
  section.classList.toggle('closed', (stored().get(id) ?? isClosed) === true);
  head.tabIndex = 0;
  head.role = 'button';
  head.addEventListener('click', turn);
  head.addEventListener('keydown', (press) => {
    if (press.key === 'Enter' && press.target === head) turn();
  });
}

/** The user has added something, which must not be hidden. */
export const openSection = (id: string): void => keepClosed(id, false);

interface SectionParts {
  title: string;
  /** Of what the user has there; the section starts closed without any. */
  count: number | null;
  button: HTMLButtonElement;
  body: HTMLElement[];
}

/** Made like those of the HTML files. */
export function ownSection(id: string, { title, count, button, body }: SectionParts): HTMLElement {
  const section = el('section', 'sec');
  section.dataset.sec = id;
  const head = el('header', 'sec-head');
  const counter = textEl('span', 'sec-count num', count === null ? '' : `(${count})`);
  head.append(textEl('span', '', title), counter, button);
  button.addEventListener('click', (event) => event.stopPropagation());
  const box = el('div', 'sec-body');
  box.append(...body);
  section.append(head, box);
  makeFoldable(section, count === null);
  return section;
}
