// Keeps the window out of the user's reach during a job that an edit would spoil.
import { U } from '../../base/u';

const KEPT = '#progressPanel, #toast, #shield, script';

function refuse(event: Event): void {
  if ((event.target as Element).closest?.('#progressPanel, dialog')) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Shows the job's progress; only the panel with its cancel button can still be used, also while other jobs run within. */
export async function undisturbed<T>(title: string, job: () => Promise<T>): Promise<T> {
  const covered = [...document.body.children].filter(
    (part): part is HTMLElement => part instanceof HTMLElement && !part.inert && !part.matches(KEPT),
  );
  const events = ['keydown', 'paste', 'dragover', 'drop'];
  U.progress.start(title);
  U.progress.block(true);
  for (const part of covered) part.inert = true;
  for (const name of events) window.addEventListener(name, refuse, true);
  try {
    return await job();
  } finally {
    for (const name of events) window.removeEventListener(name, refuse, true);
    for (const part of covered) part.inert = false;
    U.progress.done();
  }
}
