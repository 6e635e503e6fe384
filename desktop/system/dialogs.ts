// The system's file dialogs, shown by a helper program that every desktop has.
import { homedir } from 'node:os';
import { basename, dirname, extname, resolve } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { folderInTime, isSilent, statInTime } from '../silent-drives';
import { run, type Command } from './run';
import type { SettingsFile } from '../settings-file';
import type { FileDialogs, FileFilter } from '../types';

/** `folder` is where the dialogs of Linux begin; the other systems remember it themselves. */
export type DialogRequest = { title: string; folder: string } & (
  | { kind: 'open'; filters: FileFilter[]; multiple: boolean }
  | { kind: 'save'; filters: FileFilter[]; defaultName: string }
  | { kind: 'folder' }
);

const ANY = '*';
const isAny = (filter: FileFilter) => filter.extensions.includes(ANY);

/** The dialogs of Linux tell ".mp4" from ".MP4", which many cameras write. */
const patterns = (filter: FileFilter) =>
  isAny(filter)
    ? ANY
    : filter.extensions.flatMap((e) => [`*.${e.toLowerCase()}`, `*.${e.toUpperCase()}`]).join(' ');

// A title or name stands in one argument with its option, so that a leading "-" makes no option of it.
function zenity(request: DialogRequest): Command {
  const start = request.kind === 'save' ? resolve(request.folder, request.defaultName) : `${request.folder}/`;
  const args = ['--file-selection', `--title=${request.title}`, `--filename=${start}`];
  if (request.kind === 'folder') args.push('--directory');
  else {
    if (request.kind === 'save') args.push('--save', '--confirm-overwrite');
    else if (request.multiple) args.push('--multiple', '--separator=\n');
    for (const filter of request.filters)
      args.push(`--file-filter=${filter.name.replaceAll('|', '/')} | ${patterns(filter)}`);
  }
  return { program: 'zenity', args };
}

function kdialog(request: DialogRequest): Command {
  const args = [`--title=${request.title}`];
  if (request.kind === 'folder')
    return { program: 'kdialog', args: [...args, '--getexistingdirectory', '--', request.folder] };
  const filters = request.filters.map((f) => `${f.name.replaceAll(/[|()\n]/g, ' ')} (${patterns(f)})`);
  if (request.kind === 'save')
    args.push('--getsavefilename', '--', resolve(request.folder, request.defaultName));
  else {
    if (request.multiple) args.push('--multiple', '--separate-output');
    args.push('--getopenfilename', '--', request.folder);
  }
  return { program: 'kdialog', args: [...args, filters.join('\n')] };
}

const POWERSHELL_SCRIPT = `
Add-Type -AssemblyName System.Windows.Forms
[Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false
$owner = New-Object System.Windows.Forms.Form -Property @{ TopMost = $true }
if ($env:DIALOG_KIND -eq 'folder') {
  $dialog = New-Object System.Windows.Forms.FolderBrowserDialog
  $dialog.Description = $env:DIALOG_TITLE
} else {
  if ($env:DIALOG_KIND -eq 'save') {
    $dialog = New-Object System.Windows.Forms.SaveFileDialog
    $dialog.FileName = $env:DIALOG_NAME
  } else {
    $dialog = New-Object System.Windows.Forms.OpenFileDialog
    $dialog.Multiselect = $env:DIALOG_MULTIPLE -eq 'yes'
  }
  $dialog.Title = $env:DIALOG_TITLE
  $dialog.Filter = $env:DIALOG_FILTER
}
if ($dialog.ShowDialog($owner) -eq 'OK') {
  if ($env:DIALOG_KIND -eq 'folder') { $dialog.SelectedPath } else { $dialog.FileNames }
}`;

// Titles and names go in as environment variables: inside the script they could change what it does.
function powershell(request: DialogRequest): Command {
  const filters = request.kind === 'folder' ? [] : request.filters;
  return {
    program: 'powershell',
    args: [
      '-NoProfile',
      '-STA',
      '-EncodedCommand',
      Buffer.from(POWERSHELL_SCRIPT, 'utf16le').toString('base64'),
    ],
    env: {
      DIALOG_KIND: request.kind,
      DIALOG_TITLE: request.title,
      DIALOG_NAME: request.kind === 'save' ? request.defaultName : '',
      DIALOG_MULTIPLE: request.kind === 'open' && request.multiple ? 'yes' : 'no',
      DIALOG_FILTER: filters
        .map((f) => `${f.name.replaceAll('|', '/')}|${f.extensions.map((e) => `*.${e}`).join(';')}`)
        .join('|'),
    },
  };
}

const APPLE_SCRIPT = `
on run argv
  set {kind, heading, fileName, several} to items 1 thru 4 of argv
  if kind is "folder" then
    set chosen to {choose folder with prompt heading}
  else if kind is "save" then
    set chosen to {choose file name with prompt heading default name fileName}
  else if (count of argv) is 4 then
    set chosen to choose file with prompt heading multiple selections allowed (several is "yes")
  else
    set chosen to choose file with prompt heading of type (items 5 thru -1 of argv) multiple selections allowed (several is "yes")
  end if
  if class of chosen is not list then set chosen to {chosen}
  set answer to ""
  repeat with one in chosen
    set answer to answer & POSIX path of one & linefeed
  end repeat
  return answer
end run`;

// The script comes through the input, so that everything after "-" is an argument of the script.
function osascript(request: DialogRequest): Command {
  const filters = request.kind === 'open' ? request.filters : [];
  return {
    program: 'osascript',
    args: [
      '-',
      request.kind,
      request.title,
      request.kind === 'save' ? basename(request.defaultName) : '',
      request.kind === 'open' && request.multiple ? 'yes' : 'no',
      ...(filters.some(isAny) ? [] : new Set(filters.flatMap((f) => f.extensions))),
    ],
    input: APPLE_SCRIPT,
  };
}

/** The helper programs that can show this dialog, best first. */
export function dialogCommands(request: DialogRequest, platform = process.platform): Command[] {
  if (platform === 'win32') return [powershell(request)];
  if (platform === 'darwin') return [osascript(request)];
  return [zenity(request), kdialog(request)];
}

/** One path a line; a line break inside a name is followed by no root. */
export const chosenPaths = (output: string): string[] =>
  output
    .replace(/\r?\n$/, '')
    .split(/\r?\n(?=\/|[A-Za-z]:\\|\\\\)/)
    .filter(Boolean);

/** The path with the first filter's ending, unless it has one of the endings offered. */
export function withEnding(path: string, filters: FileFilter[]): string {
  const endings = filters.flatMap((f) => f.extensions);
  const first = endings.find((e) => e !== ANY);
  const fits = endings.some((e) =>
    e === ANY ? extname(path) !== '' : path.toLowerCase().endsWith(`.${e.toLowerCase()}`),
  );
  return first === undefined || fits ? path : `${path}.${first}`;
}

/** The exit code of every helper whose dialog was closed without a choice. */
const CANCELLED = 1;

/**
 * What the user reads when no dialog can be shown: `fault` is the helper program that failed, "" where none is
 * installed.
 */
type Apology = (fault: string) => string;

async function show(request: DialogRequest, apology: Apology): Promise<string[]> {
  let fault = '';
  for (const command of dialogCommands(request)) {
    try {
      const { code, output } = await run(command);
      if (code === 0) return chosenPaths(output);
      if (code === CANCELLED) return [];
      fault ||= `${command.program} (${code})`;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
    }
  }
  throw new Error(apology(fault));
}

const FOLDER = 'dialog-folder';
/** Milliseconds that a dialog waits for the drive on which it would begin, or has ended. */
const PATIENCE_MS = 1000;

/** A drive that doesn't answer can't say that the name is free. */
const isTaken = (path: string): Promise<boolean> =>
  Promise.race([statInTime(path).then(() => true, isSilent), sleep(PATIENCE_MS, true)]);

/** Dialogs begin in the folder of the last file, which `settings` keep for the next start. */
export function systemDialogs(apology: Apology, settings: Pick<SettingsFile, 'get' | 'set'>): FileDialogs {
  const folderNow = async (): Promise<string> => {
    const last = settings.get(FOLDER);
    if (!last) return homedir();
    const isThere = folderInTime(last).then(
      () => last,
      () => homedir(),
    );
    return Promise.race([isThere, sleep(PATIENCE_MS, homedir())]);
  };
  const chooseFiles = async (request: DialogRequest) => {
    const paths = await show(request, apology);
    if (paths[0] !== undefined) settings.set(FOLDER, dirname(paths[0]));
    return paths;
  };
  return {
    open: async (o) => chooseFiles({ kind: 'open', folder: await folderNow(), ...o }),
    folder: async (o) =>
      (await show({ kind: 'folder', folder: await folderNow(), ...o }, apology))[0] ?? null,
    async save(o) {
      let defaultName = o.defaultName;
      for (;;) {
        const [chosen] = await chooseFiles({ kind: 'save', folder: await folderNow(), ...o, defaultName });
        if (chosen === undefined) return null;
        const path = withEnding(chosen, o.filters);
        // The user was not asked about replacing this file: the dialog comes again with its whole name.
        if (path === chosen || !(await isTaken(path))) return path;
        defaultName = path;
      }
    },
  };
}
