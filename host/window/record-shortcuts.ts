// The keys that start and stop a recording while another program has the focus.
import type { ShortcutState } from '../../common/bridge';
import { loadShortcuts, prepareShortcuts } from '../../desktop/system/shortcuts';
import type { Browser, LocalServer } from '../../desktop/types';
import { push, state } from '../state';

/** The shortcuts of recording. */
export const SKROTY_NAGRYWANIA: Pick<ShortcutState, 'accel' | 'co'>[] = [
  { accel: 'CommandOrControl+Shift+R', co: 'screen' },
  { accel: 'CommandOrControl+Shift+L', co: 'voice' },
];

const wishes = SKROTY_NAGRYWANIA.map(({ accel, co }) => ({ accel, kind: co }));

/** Before the browser starts. */
export const prepareRecordShortcuts = (profile: string, server: LocalServer): Promise<void> =>
  prepareShortcuts(profile, wishes, server);

export async function registerRecordShortcuts(
  browser: Browser,
  profile: string,
  server: LocalServer,
): Promise<void> {
  server.onKey((kind) => {
    const shortcut = SKROTY_NAGRYWANIA.find(({ co }) => co === kind);
    if (shortcut) push('recordShortcut', shortcut.co);
  });
  const results = await loadShortcuts(browser, profile, wishes);
  // The window has been closed meanwhile.
  if (!state.window) return;
  state.SKROTY_STAN = results.map(({ ok, error }, i) => ({ ...SKROTY_NAGRYWANIA[i], ok, blad: error }));
  for (const { accel, ok, blad } of state.SKROTY_STAN)
    if (!ok) console.warn('skrót globalny zajęty:', accel, blad ?? '');
}
