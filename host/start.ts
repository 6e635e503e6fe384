// Starts the host with its window, and ends it again.
import { mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { version } from '../package.json';
import type { Boot } from '../common/bridge';
import { startBrowser } from '../desktop/browser/browser';
import { systemDialogs } from '../desktop/system/dialogs';
import { mayOpen } from '../desktop/system/external-links';
import { programFolder, toolPath } from '../desktop/find-program';
import { removeRests } from '../desktop/safe-write';
import { onDrivesChanged } from '../desktop/silent-drives';
import { startServer } from '../desktop/server/server';
import { sharedFiles } from '../desktop/server/shared-files';
import { openSettings } from '../desktop/settings-file';
import { systemShell } from '../desktop/system/shell';
import { lockInstance } from '../desktop/system/single';
import type { Browser, FileDialogs, LocalServer, MainWindow, Shell, UpdateClient } from '../desktop/types';
import { openMainWindow } from '../desktop/browser/window';
import { zabezpieczZamykanie } from './window/close-guard';
import { exportCancel, removeExportRests } from './export/export';
import { documentsFolder, systemTempFolder, userDataFolder } from './files/folders';
import { exportJob } from './ffmpeg/jobs';
import { prepareRecordShortcuts, registerRecordShortcuts } from './window/record-shortcuts';
import { endRecordings } from './recording/rescue';
import { cancelInstalls } from './plugins/install';
import { tellSoon } from './plugins/creator/watch';
import { startPlugins } from './plugins/requests';
import { isHarmless } from './sources/drawings';
import { recordingsPath } from './projects/media-folder';
import { serveRequests } from './requests';
import { seqCloseAll } from './export/sample-streams';
import { push, state } from './state';
import { sprzatajStareTemp } from './files/temp-files';
import { M, setLang } from './texts';
import * as updater from './updater';

/** The clean-up of old temporary files doesn't compete with the program's start. */
const CLEANUP_DELAY_MS = 15_000;
const BACKGROUND = { dark: '#101114', light: '#f4f5f7' };

export interface HostOptions {
  /** A data folder of one's own, which then also holds temporary files and documents; else the user's. */
  data?: string;
  dialogs?: FileDialogs;
  shell?: Shell;
  /** None fits a program that is started from its folder. */
  updates?: UpdateClient;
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
  /** Whether the editor has been asked to close and not yet said what comes of it. */
  isAsking(): boolean;
  /** Ends without asking. */
  stop(): Promise<void>;
}

/** A page that begins knows nothing of what the one before it was making when it crashed. */
function endPageJobs(): void {
  exportCancel();
  endRecordings();
  seqCloseAll();
  cancelInstalls();
}

/** One host for each process at a time. Rejects with `AlreadyRunning` for a second start on the same data folder. */
export async function startHost(options: HostOptions = {}): Promise<Host> {
  const dataFolder = resolve(options.data || userDataFolder());
  const profile = join(dataFolder, 'profile');
  mkdirSync(profile, { recursive: true, mode: 0o700 });
  // Before the browser: two of them can't share a profile.
  const lock = await lockInstance(dataFolder);

  // What has been started, to be stopped in the opposite order.
  const toStop: (() => unknown)[] = [lock.release];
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
    toStop.push(settings.flush);

    const isDark = () => settings.get('zx-theme') !== 'light';
    const server = await startServer({
      appFolder: options.appFolder ?? join(programFolder(), 'build', 'editor'),
      boot(): Boot {
        endPageJobs();
        return { version, settings: settings.all() };
      },
      isHarmless,
      background: () => (isDark() ? BACKGROUND.dark : BACKGROUND.light),
    });
    toStop.push(server.close);

    Object.assign(state, {
      dataFolder,
      documentsFolder: options.data ? join(dataFolder, 'documents') : documentsFolder(),
      TEMP_DIR: (!options.data && systemTempFolder()) || join(dataFolder, 'temp'),
      currentLang: 'pl',
      settings,
      server,
      shared: sharedFiles(profile),
      dialogs:
        options.dialogs ??
        systemDialogs((fault) => (fault ? M('errDialogFailed') + fault : M('errNoDialogs')), settings),
      shell: options.shell ?? systemShell(mayOpen),
    } satisfies Partial<typeof state>);
    mkdirSync(state.TEMP_DIR, { recursive: true });
    toStop.push(sprzatajStareTemp, seqCloseAll);
    serveRequests(server, {
      setLang,
      closeAnswer: (answer) => guard.answer(answer?.status),
      focusOff: () => void state.window?.emulateFocus(false).catch(() => {}),
      settingsSet: settings.set,
      openExternal: (url) => void state.shell?.openExternal(String(url)),
    });

    await prepareRecordShortcuts(profile, server).catch((error: unknown) =>
      console.warn('There will be no recording shortcuts:', error),
    );
    const browser = await startBrowser({
      ...options,
      url: `${server.origin}/boot`,
      profile,
      dark: isDark(),
    });
    toStop.push(browser.end);
    state.browser = browser;
    const window = await openMainWindow(browser, { ...server, boot: '/boot', page: '/app/index.html' });
    state.window = window;
    toStop.push(() => (state.window = null));
    const guard = zabezpieczZamykanie(window, () => push('closeRequest'));
    lock.onSecondStart(async () => {
      await window.restoreAndFocus();
      return !browser.isUnseen;
    });

    void registerRecordShortcuts(browser, profile, server);
    toStop.push(updater.init(options.updates ?? null, exportJob.isRunning));
    const cleanup = setTimeout(() => {
      void sprzatajStareTemp();
      for (const folder of [dataFolder, recordingsPath(null), state.TEMP_DIR]) void removeRests(folder);
      void removeExportRests();
    }, CLEANUP_DELAY_MS);
    toStop.push(() => clearTimeout(cleanup));

    toStop.push(startPlugins());
    onDrivesChanged((isBack) => {
      push('drivesChanged');
      if (isBack) tellSoon();
    });

    const ended = window.closed.then(stopAll);
    return {
      origin: server.origin,
      dataFolder,
      tempFolder: state.TEMP_DIR,
      browser,
      window,
      server,
      ended,
      requestClose: guard.request,
      isAsking: guard.isAsking,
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
