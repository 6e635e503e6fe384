// The compact text menu that stands in for the ribbon on small screens; its items click the ribbon's buttons.
import { byId, el, textEl } from '../../base/window/elements';
import { closeMenus, menuButton, openMenu } from '../../base/window/menus';
import { settings } from '../../base/settings/settings';
import { I18N } from '../../i18n/i18n';

const KEY = 'zx-ribbon';
const MENU_GAP = 2;

const state = {
  KEY,
  /** The menu is shown instead of the ribbon. */
  compact: false,
};

const isCompact = (): boolean => settings.getItem(KEY) === 'menu';

/** The menu of each top-level item. */
const menus = new Map<HTMLElement, HTMLElement>();

function open(top: HTMLElement): void {
  const menu = menus.get(top);
  if (menu) openMenu(top, menu, ({ left, bottom }) => ({ left, top: bottom + MENU_GAP }));
}

/** An item with the icon, label and tooltip of a ribbon button, which it clicks. */
function _item(source: HTMLButtonElement, className = 'menu-item'): HTMLButtonElement {
  const item = el('button', className);
  const icon = source.querySelector('.ico');
  if (icon && className === 'menu-item') item.append(icon.cloneNode(true));
  const label = source.querySelector<HTMLElement>('[data-i18n]');
  const text = textEl('span', '', (label ?? source).textContent.trim());
  if (label) text.dataset.i18n = label.dataset.i18n;
  item.append(text);
  item.title = source.title;
  for (const mark of ['act', 'i18nTitle'])
    if (source.dataset[mark]) item.dataset[mark] = source.dataset[mark];
  item.disabled = source.disabled;
  item.addEventListener('click', (event) => {
    event.stopPropagation();
    closeMenus();
    source.click();
  });
  return item;
}

/** The buttons of a ribbon group, a split button followed by what only its drop-down offers. */
function buttonsOf(group: Element): HTMLButtonElement[] {
  return [...group.querySelectorAll<HTMLButtonElement>('.rb')].flatMap((button) => {
    if (!button.closest('.rb-split')) return [button];
    const more = byId('saveMenu').querySelectorAll<HTMLButtonElement>('[data-act]');
    return [button, ...[...more].filter((item) => item.dataset.act !== button.dataset.act)];
  });
}

/** The arrows to the sides lead from one open menu to the next. */
function switchMenu(press: KeyboardEvent): void {
  const step = { ArrowRight: 1, ArrowLeft: -1 }[press.key];
  const tops = [...menus.keys()];
  const at = tops.indexOf(menuButton()!);
  if (!step || at < 0) return;
  press.stopPropagation();
  const next = tops.at((at + step) % tops.length)!;
  next.focus();
  open(next);
}

function build(): void {
  const bar = byId('menuBar');
  for (const menu of menus.values()) menu.remove();
  menus.clear();
  bar.replaceChildren();
  for (const group of document.querySelectorAll('#ribbon .rb-group')) {
    const buttons = buttonsOf(group);
    if (buttons.length === 1 && buttons[0].classList.contains('primary')) {
      bar.append(_item(buttons[0], 'menu-top primary'));
      continue;
    }
    const caption = group.querySelector<HTMLElement>('.rb-caption')!;
    const top = textEl('button', 'menu-top', caption.textContent);
    top.dataset.i18n = caption.dataset.i18n;
    const menu = el('div', 'dropmenu');
    menu.append(...buttons.map((button) => _item(button)));
    menus.set(top, menu);
    document.body.append(menu);
    top.addEventListener('keydown', switchMenu);
    menu.addEventListener('keydown', switchMenu);
    top.addEventListener('click', () => (menuButton() === top ? closeMenus() : open(top)));
    top.addEventListener('mouseenter', () => {
      const opened = menuButton();
      if (opened && opened !== top && menus.has(opened)) open(top);
    });
    bar.append(top);
  }
}

function _syncBtn(): void {
  const button = byId('ribbonSwitch');
  button.classList.toggle('on', state.compact);
  button.title = I18N.t(state.compact ? 'topbar.menuToRibbon' : 'topbar.ribbonToMenu');
}

function apply(): void {
  closeMenus();
  if (state.compact) document.documentElement.dataset.ribbon = 'menu';
  else delete document.documentElement.dataset.ribbon;
  byId('menuBar').hidden = !state.compact;
  _syncBtn();
  // Preview and timeline have more or less room now.
  window.dispatchEvent(new Event('resize'));
}

function set(compact: boolean): void {
  state.compact = compact;
  settings.setItem(KEY, compact ? 'menu' : 'ribbon');
  apply();
}

const toggle = (): void => set(!state.compact);

function init(): void {
  state.compact = isCompact();
  build();
  I18N.onChange(_syncBtn);
  apply();
}

export const MenuBar = Object.assign(state, { toggle, init });
