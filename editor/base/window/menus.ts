// Drop-down menus: children of the body, placed by hand, because the bars would cut them off.
import { Keys } from '../keys/keys';
import { clamp } from '../values/numbers';
import { byId, textEl } from './elements';

/** Distance that a menu keeps from the window's edges, and from its arrow, in pixels. */
const EDGE = 6;
const ARROW_GAP = 4;

/** The button whose menu is open; it carries the class "open" as well. */
let button: HTMLElement | null = null;

/** What had the keyboard's focus before the menu opened. */
let before: HTMLElement | null = null;

export const menuButton = (): HTMLElement | null => button;

/** Closes the open drop-down, whoever opened it. */
export function closeMenus(): void {
  const focused = document.activeElement as HTMLElement | null;
  if (focused?.closest('.dropmenu.open')) {
    focused.blur();
    before?.focus();
  }
  button?.classList.remove('open');
  button = null;
  for (const menu of document.querySelectorAll('.dropmenu.open')) menu.classList.remove('open');
}

/** Rows that run a command name the user's present key for it. */
function showKeys(menu: HTMLElement): void {
  for (const row of menu.querySelectorAll<HTMLElement>('.menu-item[data-act]')) {
    row.querySelector('kbd')?.remove();
    const key = Keys.keyOf(row.dataset.act!);
    if (key) row.append(textEl('kbd', '', key));
  }
}

/** Opens a menu in place of any other one. */
export function showAlone(menu: HTMLElement): void {
  closeMenus();
  showKeys(menu);
  before = document.activeElement as HTMLElement | null;
  menu.classList.add('open');
}

/** Opens the menu of a button, as near to the wanted left edge as the window allows. */
export function openMenu(
  opener: HTMLElement,
  menu: HTMLElement,
  place: (opener: DOMRect, menu: DOMRect) => { left: number; top: number },
): void {
  showAlone(menu);
  button = opener;
  button.classList.add('open');
  const size = menu.getBoundingClientRect();
  const { left, top } = place(opener.getBoundingClientRect(), size);
  menu.style.left = `${clamp(left, EDGE, innerWidth - size.width - EDGE)}px`;
  menu.style.top = `${top}px`;
}

/** Below the arrow, or above it when there is no room, and flush with its right edge. */
function besideArrow(arrow: DOMRect, { width, height }: DOMRect): { left: number; top: number } {
  const below = arrow.bottom + ARROW_GAP;
  const above = Math.max(EDGE, arrow.top - height - ARROW_GAP);
  return { left: arrow.right - width, top: below + height <= innerHeight ? below : above };
}

/** Binds a drop-down to its arrow button. */
export function wireMenu(arrowId: string, menuId: string): void {
  const arrow = byId(arrowId);
  const menu = byId(menuId);
  arrow.addEventListener('click', (event) => {
    event.stopPropagation();
    if (button === arrow) closeMenus();
    else openMenu(arrow, menu, besideArrow);
  });
  // Before the clicked row acts, which may open something itself.
  menu.addEventListener('click', closeMenus, { capture: true });
}

/**
 * The arrows walk through an open menu, round and round, Space and Enter choose the row, Escape closes it; nobody else
 * sees them then.
 */
function walk(press: KeyboardEvent): void {
  if (press.key === 'Escape' && document.querySelector('.dropmenu.open')) {
    press.stopPropagation();
    return closeMenus();
  }
  const items = [...document.querySelectorAll<HTMLElement>('.dropmenu.open .menu-item:enabled')];
  const at = items.indexOf(document.activeElement as HTMLElement);
  if (at >= 0 && [' ', 'Enter'].includes(press.key)) press.stopPropagation();
  const step = { ArrowDown: 1, ArrowUp: -1 }[press.key];
  // With Ctrl they are the keys of commands that a clip's menu shows.
  if (!step || press.ctrlKey || items.length === 0) return;
  press.preventDefault();
  press.stopPropagation();
  items.at(at < 0 ? Math.min(step, 0) : (at + step) % items.length)!.focus();
}

/** What closes every menu: a press elsewhere, Escape, a command's key, and another size of the window. */
export function initMenus(): void {
  document.addEventListener('keydown', walk, { capture: true });
  document.addEventListener('mousedown', ({ target }) => {
    const pressed = target as Element;
    if (!button?.contains(pressed) && !pressed.closest('.dropmenu')) closeMenus();
  });
  document.addEventListener('keydown', (press) => {
    if (Keys.commandOf(press)) closeMenus();
  });
  window.addEventListener('resize', closeMenus);
}
