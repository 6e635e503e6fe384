// The keys that start and stop a recording while another program has the focus.
import type { ShortcutState } from '../common/bridge';
import { loadShortcuts, prepareShortcuts } from '../desktop/shortcuts';
import type { Browser, LocalServer } from '../desktop/types';
import { push, state } from './state';

export const SKROTY_NAGRYWANIA: Pick<ShortcutState, 'accel' | 'co'>[] = [
  { accel: 'CommandOrControl+Shift+R', co: 'screen' },
  { accel: 'CommandOrControl+Shift+L', co: 'voice' },
];

const wishes = SKROTY_NAGRYWANIA.map(({ accel, co }) => ({ accel, kind: co }));

/** Before the browser starts. */
export const prepareRecordShortcuts = (profile: string, server: LocalServer): void =>
  prepareShortcuts(profile, wishes, server);

/** Answers what releases the keys again. */
export function registerRecordShortcuts(browser: Browser, profile: string, server: LocalServer): () => void {
  const shortcuts = loadShortcuts(browser, profile, server);
  const pressed = (kind: string) => {
    const shortcut = SKROTY_NAGRYWANIA.find(({ co }) => co === kind);
    if (shortcut) push('recordShortcut', shortcut.co);
  };
  let released = false;
  state.SKROTY_STAN = [];
  void shortcuts.register(wishes, pressed).then((results) => {
    if (released) return;
    state.SKROTY_STAN = results.map(({ ok, error }, i) => ({ ...SKROTY_NAGRYWANIA[i]!, ok, blad: error }));
    for (const { accel, ok, blad } of state.SKROTY_STAN)
      if (!ok) console.warn('skrót globalny zajęty:', accel, blad ?? '');
  });
  return () => {
    released = true;
    shortcuts.release();
  };
}
