// Installs what this computer lacks: the packages, ffmpeg, a browser, file dialogs and colour emoji.
import { spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { findBrowser } from '../desktop/browser/find-browser.js';
import { findProgram, toolPath } from '../desktop/find-program.js';

/** @typedef {'ffmpeg' | 'browser' | 'dialogs' | 'emoji'} Need */

const WINDOWS = process.platform === 'win32';
const LINUX = process.platform === 'linux';

/** @type {Record<Need, string>} */
const PURPOSE = {
  ffmpeg: 'ffmpeg (import and export)',
  browser: 'a Chromium-family browser that is no snap (the window)',
  dialogs: 'zenity (file dialogs)',
  emoji: 'a colour emoji font',
};

const CHROME_BY_HAND =
  'wget -O ~/chrome.deb https://dl.google.com/linux/direct/google-chrome-stable_current_amd64.deb' +
  ' && sudo apt install ~/chrome.deb';

/** What installs programs here, and what it calls them. @type {{ tool: string, type: string, names: Partial<Record<Need, string>> }[]} */
const INSTALLERS = [
  {
    tool: 'apt-get',
    type: 'sudo apt install',
    names: {
      ffmpeg: 'ffmpeg',
      // Where the system lets users make no sandbox of their own, the browser needs this one.
      browser: 'chromium chromium-sandbox',
      dialogs: 'zenity',
      emoji: 'fonts-noto-color-emoji',
    },
  },
  {
    tool: 'dnf',
    type: 'sudo dnf install',
    names: {
      ffmpeg: 'ffmpeg-free',
      browser: 'chromium',
      dialogs: 'zenity',
      emoji: 'google-noto-color-emoji-fonts',
    },
  },
  {
    tool: 'pacman',
    type: 'sudo pacman -S',
    names: { ffmpeg: 'ffmpeg', browser: 'chromium', dialogs: 'zenity', emoji: 'noto-fonts-emoji' },
  },
  { tool: 'brew', type: 'brew install', names: { ffmpeg: 'ffmpeg', browser: 'google-chrome' } },
  { tool: 'winget', type: 'winget install', names: { ffmpeg: 'Gyan.FFmpeg', browser: 'Google.Chrome' } },
];

/** @returns {Need[]} */
function missingPrograms() {
  /** @type {Need[]} */
  const missing = [];
  if (!toolPath('ffmpeg') || !toolPath('ffprobe')) missing.push('ffmpeg');
  if (!findBrowser()) missing.push('browser');
  if (LINUX && !findProgram('zenity') && !findProgram('kdialog')) missing.push('dialogs');
  if (LINUX && !hasEmoji()) missing.push('emoji');
  return missing;
}

/** Not every version of fc-list knows which fonts are in colour. */
function hasEmoji() {
  const { stdout } = spawnSync('fc-list', [':charset=1f3ac', 'family', 'color'], { encoding: 'utf8' });
  return /color=true|emoji/i.test(stdout ?? '');
}

const isRoot = () => process.getuid?.() === 0;

/** Starts apt-get without ever asking; undefined where that takes a password. */
function silentApt() {
  const prefix = isRoot() ? [] : ['sudo', '-n'];
  if (prefix.length > 0 && spawnSync('sudo', ['-n', 'true']).status !== 0) return undefined;
  // Right after the first start of a computer its own updates hold the lock for a while.
  const apt = ['apt-get', '-qq', '-o', 'DPkg::Lock::Timeout=300'];
  const [program = '', ...args] = [...prefix, 'env', 'DEBIAN_FRONTEND=noninteractive', ...apt];
  return (/** @type {string[]} */ ...wish) =>
    spawnSync(program, [...args, ...wish], { stdio: ['ignore', 'ignore', 'pipe'], encoding: 'utf8' });
}

function hasAptLists() {
  try {
    return readdirSync('/var/lib/apt/lists').some((name) => name.includes('_Packages'));
  } catch {
    return false;
  }
}

/** False on Ubuntu, whose package only brings the snap, which can't open the editor's profile. */
function aptHasBrowser() {
  if (!hasAptLists()) return !readFileSync('/etc/os-release', 'utf8').includes('ubuntu');
  const { stdout } = spawnSync('apt-cache', ['show', '--no-all-versions', 'chromium'], { encoding: 'utf8' });
  return Boolean(stdout) && !stdout.includes('snapd');
}

/** False where the network is missing. @param {Need[]} needs */
function aptInstall(needs) {
  const apt = silentApt();
  if (!apt) return true;
  const fresh = !hasAptLists();
  // Without a network this ends as if all were well.
  if (fresh) apt('update');
  if (!hasAptLists()) return false;
  const names = needs
    .filter((need) => need !== 'browser' || aptHasBrowser())
    .flatMap((need) => INSTALLERS[0]?.names[need]?.split(' ') ?? []);
  if (names.length === 0) return true;
  console.log(`Installing ${names.join(', ')} (some minutes) …`);
  const install = () => apt('install', '-y', '--no-install-recommends', ...names);
  let result = install();
  if (result.status !== 0 && !fresh && apt('update').status === 0) result = install();
  if (result.status !== 0) console.error(result.stderr.trim());
  return true;
}

/** A command with "sudo" as this user may type it: root needs none, and not everybody has it. @param {string} command */
function withRights(command) {
  if (!command.includes('sudo ') || (!isRoot() && findProgram('sudo'))) return command;
  const bare = command.replaceAll('sudo ', '');
  return isRoot() ? bare : `su - -c '${bare}'`;
}

/** What to type for what is missing; "" where that isn't known. @param {Need[]} needs */
function advice(needs) {
  const installer = INSTALLERS.find(({ tool }) => findProgram(tool));
  const onlySnap = needs.includes('browser') && installer?.tool === 'apt-get' && !aptHasBrowser();
  const names = needs
    .filter((need) => need !== 'browser' || !onlySnap)
    .map((need) => installer?.names[need])
    .join(' ');
  const commands = [];
  if (installer?.tool === 'apt-get' && !hasAptLists()) commands.push('sudo apt update');
  if (names && installer) commands.push(`${installer.type} ${names}`);
  if (onlySnap) commands.push(CHROME_BY_HAND);
  return commands.length > 0 ? `Type: ${withRights(commands.join(' && '))}` : '';
}

/**
 * @typedef {{ version: string, optional?: boolean, os?: string[], cpu?: string[], libc?: string[] }} Package
 * @param {string} file
 * @returns {Record<string, Package>}
 */
function lockedPackages(file) {
  return JSON.parse(readFileSync(file, 'utf8')).packages;
}

/** @type {string | undefined} */
let libc;

/** Which C library this Linux has. Asked once, as the answer takes some ms. */
function ownLibc() {
  libc ??= JSON.stringify(process.report.getReport()).includes('"glibcVersionRuntime"') ? 'glibc' : 'musl';
  return libc;
}

/** Whether npm installs this optional package here. @param {Package} wanted */
const fitsHere = ({ os, cpu, libc }) =>
  (!os || os.includes(process.platform)) &&
  (!cpu || cpu.includes(process.arch)) &&
  (!libc || libc.includes(ownLibc()));

/**
 * Compares with npm's own record, which an interrupted installation doesn't leave. An older Node.js may have made npm
 * leave out what fits here.
 */
export function packagesAreCurrent(folder = '.') {
  try {
    const installed = lockedPackages(join(folder, 'node_modules/.package-lock.json'));
    return Object.entries(lockedPackages(join(folder, 'package-lock.json'))).every(
      ([path, wanted]) =>
        path === '' ||
        (installed[path] ? installed[path].version === wanted.version : wanted.optional && !fitsHere(wanted)),
    );
  } catch {
    return false;
  }
}

/** @param {string} path */
function isWritable(path) {
  try {
    accessSync(path, constants.W_OK);
    return true;
  } catch {
    return false;
  }
}

/** Why there are no packages, and what to do; "" when all went well. */
function installPackages() {
  const closed = ['.', 'node_modules'].filter(existsSync).find((path) => !isWritable(path));
  if (closed) return `You may not write to ${resolve(closed)}. Copy the program into a folder of yours.`;
  console.log('Installing packages …');
  // Without a network npm would try for more than a minute.
  const patience = ['--fetch-retry-mintimeout=1000', '--fetch-retry-maxtimeout=4000'];
  const npm = ['npm', 'ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error', ...patience];
  // Two installations at once would delete each other's files.
  const alone = findProgram('flock') ? ['flock', '-n', 'package-lock.json'] : [];
  const [program = '', ...args] = [...alone, ...npm];
  const { status, stderr } = spawnSync(program, args, {
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
    shell: WINDOWS,
  });
  if (status === 0)
    return packagesAreCurrent()
      ? ''
      : 'npm reports no fault. Its settings may be the reason: npm config list';
  // flock gives up without a word.
  if (status === 1 && !stderr) return 'Another installation is running. Wait for its end, then start again.';
  console.error(stderr?.trim());
  return 'Check the network, then type: npm ci';
}

/**
 * Makes the repository's folder the current one and installs what is missing, as far as that needs no question.
 * @returns {Need[]} what is still missing; the user has been told
 */
export function setUp() {
  process.chdir(join(import.meta.dirname, '..'));
  const fault = packagesAreCurrent() ? '' : installPackages();
  if (fault) {
    console.error(`The packages could not be installed. ${fault}`);
    process.exit(1);
  }
  let missing = missingPrograms();
  if (missing.length === 0) return missing;
  const isOnline = !findProgram('apt-get') || aptInstall(missing);
  missing = missingPrograms();
  if (missing.length > 0) {
    const names = missing.map((need) => PURPOSE[need]).join(', ');
    const hint = isOnline ? advice(missing) : 'There is no network to install them.';
    console.error(`Missing: ${names}. ${hint}`.trim());
  }
  return missing;
}
