// Notes what later explains why keys go astray or the window stands still.
import { _opisElementu } from './focus-section';
import { state, type KeyRecord } from './state';

const MOST_TASKS = 30;
const MOST_DIALOGS = 10;

/**
 * Dropping one entry is enough, because a list grows by one at a time and so never exceeds `most`.
 * The oldest goes first, which keeps the newest last.
 */
function keep<T>(list: T[], entry: T, most: number): void {
  list.push(entry);
  if (list.length > most) list.shift();
}

function watchTasks(): void {
  new PerformanceObserver((tasks) => {
    for (const { duration, startTime } of tasks.getEntries())
      keep(state._dlugie, { ms: duration, start: startTime }, MOST_TASKS);
  }).observe({ type: 'longtask' });
}

function watchDialogs(): void {
  const observer = new MutationObserver((changes) => {
    for (const { target, oldValue } of changes) {
      const { id, classList } = target as HTMLElement;
      // The observer reports each change of the class, also on a dialog that is already open.
      // Comparing with the old value leaves just the step from closed to open.
      const wasOpen = oldValue?.split(' ').includes('open');
      if (classList.contains('open') && !wasOpen)
        keep(state._okna, { id: id || '?', start: performance.now() }, MOST_DIALOGS);
    }
  });
  // Finds the dialogs that exist at this moment, so they must be in the page before `startWatches`
  // runs; one added later is not watched.
  for (const dialog of document.querySelectorAll('.modal'))
    observer.observe(dialog, { attributeFilter: ['class'], attributeOldValue: true });
}

function recordOf({ key, code, ctrlKey, shiftKey, altKey, isTrusted }: KeyboardEvent): KeyRecord {
  const held = [ctrlKey && 'Ctrl', shiftKey && 'Shift', altKey && 'Alt'];
  return {
    klawisz: key,
    kod: code,
    modyfikatory: held.filter(Boolean).join('+'),
    zaufane: isTrusted,
    aktywny: _opisElementu(document.activeElement),
    przejety: null,
  };
}

function watchKeys(): void {
  const onTheWayDown = (press: KeyboardEvent): void => {
    const record = recordOf(press);
    state._klawisz = record;
    // Runs after the key press has been through the page. `??=` keeps the false that `onTheWayUp`
    // may have set; null means the press never came back up, so something took it. It holds on to
    // `record`, since `state._klawisz` may belong to a newer key by then.
    setTimeout(() => (record.przejety ??= true));
  };
  // Who takes a key keeps it from coming up to the window again.
  const onTheWayUp = (): void => {
    if (state._klawisz) state._klawisz.przejety = false;
  };
  // Capturing on the window comes before the listeners of the elements, so the record exists
  // before one of them can stop the event.
  window.addEventListener('keydown', onTheWayDown, { capture: true });
  window.addEventListener('keydown', onTheWayUp);
}

export function startWatches(): void {
  watchTasks();
  watchDialogs();
  watchKeys();
}
