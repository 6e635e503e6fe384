// What the running host remembers; one host runs in a process at a time.
import type { HostEvents, Lang, ShortcutState } from '../common/bridge';
import type { SharedFiles } from '../desktop/server/shared-files';
import type { SettingsFile } from '../desktop/settings-file';
import type { Browser, FileDialogs, LocalServer, MainWindow, Shell } from '../desktop/types';

export const state = {
  /** The user's own folder for settings, recovery, recordings and plugins. */
  dataFolder: '',
  /** The user's own, where they look for their work. */
  documentsFolder: '',
  /** For everything that can be made again from the user's files. */
  TEMP_DIR: '',
  /** Language of the host's own texts; the page sends it at its start. */
  currentLang: 'pl' as Lang,
  /** What became of the global recording shortcuts. */
  SKROTY_STAN: [] as ShortcutState[],
  settings: null as SettingsFile | null,
  browser: null as Browser | null,
  window: null as MainWindow | null,
  server: null as LocalServer | null,
  shared: null as SharedFiles | null,
  dialogs: null as FileDialogs | null,
  shell: null as Shell | null,
};

/** Sends an event to the editor; dropped when its window has gone. */
export function push<K extends keyof HostEvents>(
  event: K,
  ...payload: HostEvents[K] extends undefined ? [] : [HostEvents[K]]
) {
  state.server?.push(event, payload[0]);
}
