// Keeps the editor still while a dialog of the system is open, which is a window of its own.
import './cover.css';

export async function underCover<T>(work: () => Promise<T>): Promise<T> {
  const cover = document.createElement('dialog');
  cover.className = 'dialog-cover';
  cover.setAttribute('closedby', 'none');
  // Keeps the focus here when it is clicked, so that the editor's keys rest.
  cover.tabIndex = -1;
  cover.addEventListener('keydown', (event) => {
    event.preventDefault();
    event.stopPropagation();
  });
  document.body.append(cover);
  // When the cover closes, the keys go back to what has them: Space would press again what the mouse has just clicked.
  const used = document.activeElement as HTMLElement | null;
  if (!used?.matches(':focus-visible')) used?.blur();
  cover.showModal();
  try {
    return await work();
  } finally {
    cover.close();
    cover.remove();
  }
}
