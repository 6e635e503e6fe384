// Drop-down menus: placed by hand outside their bars, which would cut them off.
import { byId } from '../base/elements';

/** Distance that a menu keeps from the window's edges, and from its arrow, in pixels. */
const EDGE = 6;
const ARROW_GAP = 4;

const openMenus = () => document.querySelectorAll('.dropmenu.open');

/** Closes every open drop-down, whoever opened it. */
export function closeSaveMenu(): void {
  for (const menu of openMenus()) menu.classList.remove('open');
}

/** Opens a menu with its left edge at `left`, moved as far as the window needs. */
export function openMenuAt(
  menu: HTMLElement,
  left: (width: number) => number,
  top: (height: number) => number,
): void {
  menu.classList.add('open');
  const { width, height } = menu.getBoundingClientRect();
  menu.style.left = `${Math.max(EDGE, Math.min(left(width), innerWidth - width - EDGE))}px`;
  menu.style.top = `${top(height)}px`;
}

/** Binds a drop-down to its arrow button. */
export function wireMenu(arrowId: string, menuId: string): void {
  const arrow = byId(arrowId);
  const menu = byId(menuId);
  arrow.addEventListener('click', (event) => {
    event.stopPropagation();
    const wasOpen = menu.classList.contains('open');
    closeSaveMenu();
    if (wasOpen) return;
    const box = arrow.getBoundingClientRect();
    openMenuAt(
      menu,
      (width) => box.right - width,
      (height) =>
        box.bottom + ARROW_GAP + height <= innerHeight
          ? box.bottom + ARROW_GAP
          : Math.max(EDGE, box.top - height - ARROW_GAP),
    );
  });
  document.addEventListener('mousedown', ({ target }) => {
    if (!menu.contains(target as Node) && !arrow.contains(target as Node)) menu.classList.remove('open');
  });
}

export function initMenus(): void {
  document.addEventListener('keydown', ({ key }) => {
    if (key === 'Escape') closeSaveMenu();
  });
  window.addEventListener('resize', closeSaveMenu);
}
