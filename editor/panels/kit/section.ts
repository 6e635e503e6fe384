// The sections of a panel: they fold by their heads, for every clip alike, and stay so at the next start.
import { el } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { I18N } from '../../i18n/i18n';
import { _sectionColor, plainTitle } from './section-colour';

const STORE_KEY = 'zx-prop-collapsed';

function stored(): Set<unknown> {
  const list = storedJson(STORE_KEY);
  return new Set(Array.isArray(list) ? list : []);
}

/** A count in the title doesn't make another section of it. */
const keyOf = (title: string): string =>
  plainTitle(title)
    .replace(/[\d()]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();

/** What sections of one panel fold: the one that turns an element into a clip always stays open. */
const foldable = (panel: ParentNode): HTMLElement[] => [
  ...panel.querySelectorAll<HTMLElement>('.sec[data-key]:not(.convert)'),
];

export function _applyCollapsed(panel: ParentNode): void {
  const closed = stored();
  for (const section of foldable(panel)) {
    const isClosed = closed.has(section.dataset.key);
    section.classList.toggle('closed', isClosed);
    section.querySelector('.sec-head')!.ariaExpanded = String(!isClosed);
  }
}

/** With Ctrl it alone stays open. */
function _toggleSection(section: HTMLElement, { ctrlKey, metaKey }: MouseEvent | KeyboardEvent): void {
  const { key } = section.dataset;
  const panel = section.parentElement;
  if (!key || !panel || section.classList.contains('convert')) return;
  const closed = stored();
  const isAlone = ctrlKey || metaKey;
  if (isAlone) for (const other of foldable(panel)) closed.add(other.dataset.key);
  if (isAlone || closed.has(key)) closed.delete(key);
  else closed.add(key);
  settings.setItem(STORE_KEY, JSON.stringify([...closed]));
  _applyCollapsed(panel);
}

/** For what the user wants to see now. */
export function unfold(element: Element): void {
  const section = element.closest<HTMLElement>('.sec.closed');
  if (section) _toggleSection(section, new MouseEvent('click'));
}

/**
 * `title` is markup and comes from the dictionary only. `colourKey`, the section's Polish name, gives its colour and
 * lets it stay folded in every language. Rows are appended to the section itself.
 */
export function _section(box: HTMLElement, title: string, colourKey?: string): HTMLElement {
  const section = el('section', 'sec');
  section.dataset.key = keyOf(colourKey ?? title);
  section.style.setProperty('--tone', _sectionColor(colourKey ?? title));
  const head = el('header', 'sec-head');
  const caption = el('span', '', title);
  // Not on the whole head: the "?" in it has a tooltip of its own.
  caption.title = I18N.t('prop.sectionToggleTip');
  head.append(caption);
  section.ariaLabel = caption.textContent;
  head.tabIndex = 0;
  head.role = 'button';
  head.addEventListener('click', (event) => {
    const part = (event.target as Element).closest('button, input, select, label, a');
    if (!part) _toggleSection(section, event);
  });
  head.addEventListener('keydown', (press) => {
    if (press.key === 'Enter' && press.target === head) _toggleSection(section, press);
  });
  section.append(head);
  box.append(section);
  return section;
}
