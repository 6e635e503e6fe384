// The one short notice of the window.

const SHOWN_MS = 2600;
const ERROR_SHOWN_MS = 5000;

let hiding: ReturnType<typeof setTimeout> | undefined;

export const showsError = (): boolean => document.querySelector('#toast.show.error') !== null;

/** Replaces the notice that is showing. */
export function toast(message: string, isError = false): void {
  const box = document.getElementById('toast');
  if (!box) return;
  box.textContent = message;
  box.classList.toggle('error', isError);
  box.classList.add('show');
  clearTimeout(hiding);
  hiding = setTimeout(() => box.classList.remove('show'), isError ? ERROR_SHOWN_MS : SHOWN_MS);
}
