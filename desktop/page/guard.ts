// Keeps the browser's own habits out of the editor's windows: its keys, menus, links, drops and new windows.
import { KF_OKNO, MIN_HEIGHT, MIN_WIDTH } from '../browser/child-window';

export interface GuardOptions {
  /** Gets every address that would have left the editor. */
  openExternal: (url: string) => void;
}

type Page = Window & typeof globalThis;

/** After this time without a change the user has let go of the window's edge. */
const RESIZED_MS = 200;

/** A few samples long. */
const SILENCE = 'data:audio/wav;base64,UklGRioAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQYAAACAgICAgIA=';

const MAC = navigator.platform.startsWith('Mac');

const names = (list: string) => new Set(list.split(' '));
const ALONE = names(
  'f1 f3 f5 f6 f7 f10 f11 browserback browserforward browserrefresh browserhome browsersearch',
);
const WITH_ALT = names('arrowleft arrowright home d e f');
/** With Control, or Command on macOS; Shift or not. */
const WITH_CONTROL = names(
  'a b c d e f g h j k l m n o p q r s t u w + - = _ 0 1 2 3 4 5 6 7 8 9 f4 f5 tab pageup pagedown delete',
);
/** Without Shift these belong to the text fields, and on macOS to the system. */
const LEFT_ALONE = names(MAC ? 'a c delete h m q' : 'a c delete');

function opensDeveloperTools(event: KeyboardEvent, key: string): boolean {
  const control = event.ctrlKey || event.metaKey;
  return (
    key === 'f12' ||
    (control && event.shiftKey && ['i', 'j'].includes(key)) ||
    (event.metaKey && event.altKey && event.code === 'KeyI')
  );
}

function isBrowserShortcut(event: KeyboardEvent, key: string): boolean {
  if (MAC ? event.metaKey : event.ctrlKey)
    return WITH_CONTROL.has(key) && (event.shiftKey || !LEFT_ALONE.has(key));
  return event.altKey ? WITH_ALT.has(key) : ALONE.has(key);
}

/** The editor still gets the browser's shortcuts; only what the browser would do with them is cancelled. */
function guardKeys(page: Page): void {
  page.addEventListener(
    'keydown',
    (event) => {
      // Chosen autofill entries send key events without a key.
      const key = (event.key ?? '').toLowerCase();
      const swallowed = opensDeveloperTools(event, key);
      if (swallowed) event.stopImmediatePropagation();
      if (swallowed || isBrowserShortcut(event, key)) event.preventDefault();
    },
    { capture: true },
  );
  // The browser would zoom the whole page, and keep that for the next start.
  page.addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), {
    capture: true,
    passive: false,
  });
  // Its menu offers "Reload" and the developer tools.
  page.addEventListener('contextmenu', (event) => event.preventDefault(), { capture: true });
}

function guardLinks(page: Page, openExternal: (url: string) => void): void {
  const follow = (event: MouseEvent) => {
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href]');
    if (!link || event.defaultPrevented || link.getAttribute('href')?.startsWith('#')) return;
    event.preventDefault();
    openExternal(link.href);
  };
  page.addEventListener('click', follow);
  page.addEventListener('auxclick', follow);
  page.navigation.addEventListener('navigate', (event) => {
    if (event.destination.sameDocument || !event.cancelable) return;
    event.preventDefault();
    openExternal(event.destination.url);
  });
}

/** Text that is dragged over a text field, which takes it by itself. */
export const isForTextField = ({ dataTransfer, target }: DragEvent): boolean =>
  !dataTransfer?.types.includes('Files') &&
  Boolean((target as Element).closest?.('input, textarea, [contenteditable]'));

/** What nobody in the editor takes would replace the page. */
function refuseDrop(event: DragEvent): void {
  const { dataTransfer } = event;
  if (event.defaultPrevented || !dataTransfer || isForTextField(event)) return;
  event.preventDefault();
  dataTransfer.dropEffect = 'none';
}

/** The browser would let the window shrink until nothing in it can be used. */
function keepSize(page: Page, minWidth: number, minHeight: number): void {
  let settled: ReturnType<typeof setTimeout>;
  page.addEventListener('resize', () => {
    clearTimeout(settled);
    settled = setTimeout(() => {
      const { outerWidth, outerHeight, screen } = page;
      const width = Math.max(outerWidth, Math.min(minWidth, screen.availWidth));
      const height = Math.max(outerHeight, Math.min(minHeight, screen.availHeight));
      if (width > outerWidth || height > outerHeight) page.resizeTo(width, height);
    }, RESIZED_MS);
  });
}

function guardPage(page: Page, openExternal: (url: string) => void): void {
  guardKeys(page);
  guardLinks(page, openExternal);
  page.addEventListener('dragover', refuseDrop);
  page.addEventListener('drop', refuseDrop);
  page.open = (url = '') => {
    openExternal(String(url));
    return null;
  };
}

/** A page that has never played anything opens no films while it is minimised: an export would stand still. */
function openFilmsUnseen(): void {
  const player = new Audio(SILENCE);
  player.muted = true;
  player.play().catch(() => {});
}

/** The editor fills the window; until then it looks like the editor. */
function dressChild(page: Page): void {
  page.document.title = 'Tavelo';
  page.document.documentElement.style.background = '#1d1e24';
  const icon = document.querySelector<HTMLLinkElement>('link[rel~="icon"]');
  if (!icon) return;
  const link = page.document.createElement('link');
  link.rel = 'icon';
  link.href = icon.href;
  page.document.head.append(link);
}

/** Call once, before the editor starts. The host gets the size and place rules of the child window right. */
export function installGuard({ openExternal }: GuardOptions): void {
  const open = window.open.bind(window);
  guardPage(window, openExternal);
  keepSize(window, 1200, 700);
  openFilmsUnseen();
  const refuse = window.open;
  window.open = (url, name, features) => {
    if (url !== 'about:blank' || name !== KF_OKNO) return refuse(url);
    const child = open(url, name, features) as Page | null;
    if (child) {
      guardPage(child, openExternal);
      keepSize(child, MIN_WIDTH, MIN_HEIGHT);
      dressChild(child);
    }
    return child;
  };
  // The host sees the question that the browser raises, refuses it, and asks the editor.
  window.addEventListener('beforeunload', (event) => event.preventDefault());
}
