// Dialogs of the window: each is open while its backdrop carries the class "open".
import { byId } from './elements';

export const openDialog = (id: string): void => byId(id).classList.add('open');

export const closeDialog = (id: string): void => byId(id).classList.remove('open');

/** The first open dialog in the page's order. */
export const openModal = (): HTMLElement | null => document.querySelector<HTMLElement>('.modal.open');

/** Lets every button with `data-close` close the dialog that it names, those made later too. */
export function wireModals(): void {
  document.addEventListener('click', ({ target }) => {
    const button = (target as Element).closest<HTMLElement>('[data-close]');
    if (button) closeDialog(button.dataset.close!);
  });
}
