// Starts the host with its window, and ends it again.
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { version } from '../package.json';
import type { Boot } from '../common/bridge';
import { startBrowser } from '../desktop/browser';
import { systemDialogs } from '../desktop/dialogs';
import { mayOpen } from '../desktop/external-links';
import { startServer } from '../desktop/server';
import { openSettings } from '../desktop/settings-file';
import { systemShell } from '../desktop/shell';
import { lockInstance } from '../desktop/single';
import { toolPath } from '../desktop/tools';
import type { Browser, FileDialogs, LocalServer, MainWindow, Shell } from '../desktop/types';
import { openMainWindow } from '../desktop/window';
import { zabezpieczZamykanie } from './close-guard';
import { makeTempFolder, programFolder, userDataFolder } from './folders';
import { prepareRecordShortcuts, registerRecordShortcuts } from './record-shortcuts';
import { serveRequests } from './requests';
import { push, state } from './state';
import { sprzatajStareTemp } from './temp-files';
import { setLang } from './texts';
import { focusOff } from './window-help';

/** The clean-up of old temporary files doesn't compete with the program's start. */
const CLEANUP_DELAY_MS = 15_000;
const BACKGROUND = { dark: '#101114', light: '#f4f5f7' };

export interface HostOptions {
  data?: string;
  temp?: string;
  dialogs?: FileDialogs;
  shell?: Shell;
  /** The built page of the editor. */
  appFolder?: string;
  headless?: boolean;
  debugPort?: boolean;
  /** For the browser. */
  extraArgs?: string[];
}

export interface Host {
  origin: string;
  dataFolder: string;
  tempFolder: string;
  browser: Browser;
  window: MainWindow;
  server: LocalServer;
  /** Settles when the window has gone and everything is stored and stopped. */
  ended: Promise<void>;
  /** Does what the window's close button does: unsaved work is asked about. */
  requestClose(): void;
  /** Ends without asking. */
  stop(): Promise<void>;
}

/** Another host runs on the same data folder; its window has come to the front. */
export class AlreadyRunning extends Error {}

/** One host for each process at a time. Rejects with `AlreadyRunning` for a second start on the same data folder. */
export async function startHost(options: HostOptions = {}): Promise<Host> {
  const dataFolder = options.data ?? userDataFolder();
  const profile = join(dataFolder, 'profile');
  mkdirSync(profile, { recursive: true, mode: 0o700 });
  // Before the browser: two of them can't share a profile.
  const lock = await lockInstance(dataFolder);
  if (!lock.first) throw new AlreadyRunning('Tavelo is already running');

  // What has been started, to be stopped in the opposite order.
  const toStop: (() => unknown)[] = [() => lock.release()];
  const stopAll = async () => {
    for (const stop of toStop.splice(0).toReversed()) {
      try {
        await stop();
      } catch (error) {
        console.error(error);
      }
    }
  };

  try {
    for (const tool of ['ffmpeg', 'ffprobe'] as const)
      if (!toolPath(tool))
        console.error(
          `${tool} was found neither in ffmpeg-bin nor on the PATH: media can't be converted or exported without it.`,
        );
    const settings = openSettings(join(dataFolder, 'settings.json'));
    toStop.push(() => settings.flush());

    const theme = () => (settings.get('zx-theme') === 'light' ? 'light' : 'dark');
    const server = await startServer({
      appFolder: options.appFolder ?? join(programFolder(), 'build', 'editor'),
      boot: (): Boot => ({ version, settings: settings.all() }),
      background: () => BACKGROUND[theme()],
    });
    toStop.push(() => server.close());

    Object.assign(state, {
      dataFolder,
      TEMP_DIR: options.temp ?? makeTempFolder(dataFolder),
      currentLang: 'pl',
      server,
      dialogs: options.dialogs ?? systemDialogs(),
      shell: options.shell ?? systemShell(mayOpen),
    } satisfies Partial<typeof state>);
    mkdirSync(state.TEMP_DIR, { recursive: true });
    toStop.push(sprzatajStareTemp);
    serveRequests(server, {
      setLang,
      closeAnswer: (answer) => guard.answer(answer?.status),
      focusOff,
      settingsSet: settings.set,
      openExternal: (url) => void state.shell?.openExternal(url),
    });

    prepareRecordShortcuts(profile, server);
    const browser = await startBrowser({ ...options, url: `${server.origin}/boot`, profile, theme: theme() });
    toStop.push(() => browser.end());
    const { origin, port, secret } = server;
    const window = await openMainWindow(browser, {
      origin,
      port,
      secret,
      boot: '/boot',
      page: '/app/index.html',
    });
    state.window = window;
    toStop.push(() => (state.window = null));
    const guard = zabezpieczZamykanie(window, () => push('closeRequest'));
    lock.onSecondStart(() => void window.restoreAndFocus().catch(() => {}));

    toStop.push(registerRecordShortcuts(browser, profile, server));
    const cleanup = setTimeout(sprzatajStareTemp, CLEANUP_DELAY_MS);
    toStop.push(() => clearTimeout(cleanup));

    const ended = window.closed.then(stopAll);
    return {
      origin,
      dataFolder,
      tempFolder: state.TEMP_DIR,
      browser,
      window,
      server,
      ended,
      requestClose: guard.request,
      async stop() {
        await window.close();
        await ended;
      },
    };
  } catch (error) {
    await stopAll();
    throw error;
  }
}
