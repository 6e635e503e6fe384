// Dialogs of the window: each is open while its backdrop carries the class "open".
import { byId } from '../elements';

/** What had the keyboard's focus before the dialog opened. */
const before = new WeakMap<HTMLElement, HTMLElement>();

/** Takes the keyboard along: Tab leads to the first control of the dialog's body, the arrows scroll it. */
export function openDialog(id: string): void {
  const dialog = byId(id);
  if (dialog.classList.contains('open')) return;
  before.set(dialog, document.activeElement as HTMLElement);
  dialog.classList.add('open');
  const find = (part: string) => dialog.querySelector<HTMLElement>(part);
  const start = find('.modal-body') ?? find('.modal-box');
  if (!start) return;
  start.tabIndex = -1;
  start.focus({ preventScroll: true });
  // From then on it's a stop for Tab where the browser needs one, to scroll a mere text.
  start.addEventListener('blur', () => start.removeAttribute('tabindex'), { once: true });
}

/** Gives the keyboard back to the control that had it. */
export function closeDialog(id: string): void {
  const dialog = byId(id);
  if (!dialog.classList.contains('open')) return;
  const focused = document.activeElement as HTMLElement;
  dialog.classList.remove('open');
  if (focused !== document.body && !dialog.contains(focused)) return;
  focused.blur();
  before.get(dialog)?.focus({ preventScroll: true });
}

/** The first open dialog in the page's order. */
export const openModal = (): HTMLElement | null => document.querySelector<HTMLElement>('.modal.open');

/** Presses the main button of the uppermost dialog, unless the focused control has a use of its own for Enter. */
export function enterDialog(press: KeyboardEvent): void {
  const isFree = (press.target as Element).matches('body, .modal-box, .modal-body, [type="text"]');
  if (!isFree || press.repeat || press.isComposing) return;
  // The focus may move to another button, which would be pressed as well.
  press.preventDefault();
  const uppermost = [...document.querySelectorAll('.modal.open')].at(-1);
  uppermost?.querySelector<HTMLButtonElement>('.modal-foot > .primary')?.click();
}

/** Lets every button with `data-close` close the dialog that it names, those made later too. */
export function wireModals(): void {
  document.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('[data-close]');
    if (button) closeDialog(button.dataset.close!);
  });
}
