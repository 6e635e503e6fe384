// The floating menu at the mouse, one for the whole page.
import { closeMenus, showAlone } from '../../base/window/menus';
import { el, textEl } from '../../base/window/elements';
import { _splitLabel } from './menu-label';

export type MenuItem =
  | { sep: true }
  /** A caption above the items that follow. */
  | { head: string }
  | {
      /** May begin with a sign and end with its keys in brackets: "✂ Split (B)". */
      label: string;
      action: () => void;
      danger?: boolean;
      /** Drawn pale, yet it can be clicked: the action says why it can't be done now. */
      dim?: boolean;
      title?: string;
      /** The id of the command that it runs: the user's present key is shown instead of the written one. */
      command?: string;
    };

/** Distance from the window's right and lower edge, and from its upper one, in pixels. */
const EDGE = 10;
const TOP_EDGE = 6;

let box: HTMLElement;

/** Presses elsewhere, Escape and another size of the window close it like every drop-down. */
export function initMenu(): void {
  box = el('div', 'dropmenu');
  box.id = 'ctxMenu';
  // Before the clicked row acts, which may open something itself.
  box.addEventListener('click', closeMenus, { capture: true });
  document.body.append(box);
  window.addEventListener('blur', closeMenus);
}

function menuRow(item: Extract<MenuItem, { label: string }>): HTMLElement {
  const { label, action, danger, dim, title, command } = item;
  const row = el('button', 'menu-item');
  row.classList.toggle('danger', danger ?? false);
  row.classList.toggle('dim', dim ?? false);
  if (title) row.title = title;
  if (command) row.dataset.act = command;
  const { ico, text, key } = _splitLabel(label);
  const columns = [el('span', 'menu-sign'), el('span'), ...(key && !command ? [el('kbd')] : [])];
  [ico, text, key].forEach((content, i) => columns[i]?.append(content));
  row.append(...columns);
  row.addEventListener('click', () => action());
  return row;
}

/** Only the event's place is used; the caller suppresses the page's own menu. */
export function showMenu({ clientX, clientY }: MouseEvent, items: readonly MenuItem[]): void {
  const rows: HTMLElement[] = [];
  let mayDivide = false;
  for (const item of items) {
    if ('sep' in item) {
      if (mayDivide) rows.push(el('hr'));
    } else rows.push('head' in item ? textEl('div', 'menu-head', item.head) : menuRow(item));
    mayDivide = 'label' in item;
  }
  box.replaceChildren(...rows);
  showAlone(box);
  box.scrollTop = 0;
  const { width, height } = box.getBoundingClientRect();
  box.style.left = `${Math.min(clientX, innerWidth - width - EDGE)}px`;
  box.style.top = `${Math.max(TOP_EDGE, Math.min(clientY, innerHeight - height - EDGE))}px`;
}
