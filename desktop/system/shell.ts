// Hands addresses and files over to the user's own programs: browser, mail, file manager, bin.
import { spawn } from 'node:child_process';
import { dirname, isAbsolute } from 'node:path';
import { pathToFileURL } from 'node:url';
import { folderInTime, statInTime } from '../silent-drives';
import { run } from './run';
import type { Shell } from '../types';

/** Some openers run as long as the program they start: after this time the start counts as done. */
const STARTED_MS = 3000;

/** True when the program started and reported no error. It lives on when the host ends. */
function start(program: string, args: string[]): Promise<boolean> {
  return new Promise((resolve) => {
    const child = spawn(program, args, { detached: true, stdio: 'ignore' });
    const timer = setTimeout(() => resolve(true), STARTED_MS);
    const done = (started: boolean) => {
      clearTimeout(timer);
      resolve(started);
    };
    child.on('error', () => done(false));
    child.on('exit', (code) => done(code === 0));
    child.unref();
  });
}

const TRASH_SCRIPTS = {
  darwin: `on run argv
  tell application "Finder" to delete (POSIX file (item 1 of argv) as alias)
end run`,
  win32: `
Add-Type -AssemblyName Microsoft.VisualBasic
$kind = if (Test-Path -LiteralPath $env:TRASH_PATH -PathType Container) { 'DeleteDirectory' } else { 'DeleteFile' }
[Microsoft.VisualBasic.FileIO.FileSystem]::$kind($env:TRASH_PATH, 'OnlyErrorDialogs', 'SendToRecycleBin')`,
};

interface SystemCalls {
  openAddress(address: string): Promise<boolean>;
  openFolder(path: string): Promise<boolean>;
  showItem(path: string): Promise<boolean>;
  trash(path: string): ReturnType<typeof run>;
}

const linux: SystemCalls = {
  openAddress: (address) => start('xdg-open', [address]),
  openFolder: (path) => start('xdg-open', [path]),
  async showItem(path) {
    // A comma would part the list of items.
    const item = pathToFileURL(path).href.replaceAll(',', '%2C');
    const selected = await start('dbus-send', [
      '--session',
      '--print-reply',
      '--dest=org.freedesktop.FileManager1',
      '/org/freedesktop/FileManager1',
      'org.freedesktop.FileManager1.ShowItems',
      `array:string:${item}`,
      'string:',
    ]);
    return selected || start('xdg-open', [dirname(path)]);
  },
  trash: (path) => run({ program: 'gio', args: ['trash', path] }),
};

const mac: SystemCalls = {
  openAddress: (address) => start('open', [address]),
  // In the Finder, because a program is a folder too and would run.
  openFolder: (path) => start('open', ['-a', 'Finder', path]),
  showItem: (path) => start('open', ['-R', path]),
  trash: (path) => run({ program: 'osascript', args: ['-', path], input: TRASH_SCRIPTS.darwin }),
};

const windows: SystemCalls = {
  openAddress: (address) => start('rundll32', ['url.dll,FileProtocolHandler', address]),
  // The file manager reports an error even when all went well.
  openFolder: async (path) => {
    await start('explorer', [path]);
    return true;
  },
  showItem: (path) => start('explorer', [`/select,${path}`]),
  trash: (path) =>
    run({
      program: 'powershell',
      args: ['-NoProfile', '-EncodedCommand', Buffer.from(TRASH_SCRIPTS.win32, 'utf16le').toString('base64')],
      env: { TRASH_PATH: path },
    }),
};

/** `mayOpen` says which addresses may leave the program. */
export function systemShell(mayOpen: (address: string) => boolean): Shell {
  const system = process.platform === 'win32' ? windows : process.platform === 'darwin' ? mac : linux;
  return {
    openExternal(address) {
      if (!mayOpen(address)) {
        console.warn('zablokowany adres zewnętrzny:', address.slice(0, 200));
        return false;
      }
      void system.openAddress(address);
      return true;
    },
    // Folders only: opening a file would run it in its program.
    async openFolder(path) {
      const info = isAbsolute(path) ? await folderInTime(path).catch(() => undefined) : undefined;
      return info?.isDirectory() ? system.openFolder(path) : false;
    },
    showItem(path) {
      if (!isAbsolute(path)) return;
      statInTime(path).then(
        () => system.showItem(path),
        () => {},
      );
    },
    async trash(path) {
      if (!isAbsolute(path)) throw new Error(`Not a whole path: ${path}`);
      const { code } = await system.trash(path);
      if (code !== 0) throw new Error(`Could not be moved to the bin: ${path}`);
    },
  };
}
