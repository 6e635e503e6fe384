// The one short notice of the window.

const SHOWN_MS = 2600;
const ERROR_SHOWN_MS = 5000;

let hiding: ReturnType<typeof setTimeout> | undefined;
/** Comes back after each other notice. */
let lasting = '';

export const showsError = (): boolean => document.querySelector('#toast.show.error') !== null;

function hideInTime(): void {
  clearTimeout(hiding);
  // The window is minimised: the notice is still to be read.
  if (document.hidden) document.addEventListener('visibilitychange', hideInTime, { once: true });
  else hiding = setTimeout(goOn, showsError() ? ERROR_SHOWN_MS : SHOWN_MS);
}

const hide = (): void => document.getElementById('toast')?.classList.remove('show');

function goOn(): void {
  if (!lasting) hide();
  else if (document.getElementById('toast')?.textContent !== lasting) toast(lasting);
}

/** Replaces the notice that is showing, unless that is an error which nobody can have seen yet. */
export function toast(message: string, isError = false): void {
  const box = document.getElementById('toast');
  if (!box || (document.hidden && showsError() && !isError)) return;
  box.textContent = message;
  box.classList.toggle('error', isError);
  box.classList.add('show');
  hideInTime();
}

/** A notice that stays until the answer is called. */
export function lastingToast(message: string): () => void {
  lasting = message;
  toast(message);
  return () => {
    if (lasting === message) lasting = '';
    if (document.getElementById('toast')?.textContent === message) hide();
  };
}
