// Installs what this computer lacks: the packages, ffmpeg, a browser, file dialogs and colour emoji.
import { spawnSync } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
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
    names: { ffmpeg: 'ffmpeg', browser: 'chromium', dialogs: 'zenity', emoji: 'fonts-noto-color-emoji' },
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
  if (LINUX && !spawnSync('fc-list', [':charset=1f3ac:color=true']).stdout?.length) missing.push('emoji');
  return missing;
}

/** Starts apt-get without ever asking; undefined where that takes a password. */
function silentApt() {
  const prefix = process.getuid?.() === 0 ? [] : ['sudo', '-n'];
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

/** @param {Need[]} needs */
function aptInstall(needs) {
  const apt = silentApt();
  if (!apt) return;
  const fresh = !hasAptLists() && apt('update').status === 0;
  const names = needs
    .filter((need) => need !== 'browser' || aptHasBrowser())
    .map((need) => INSTALLERS[0]?.names[need] ?? '');
  if (names.length === 0) return;
  console.log(`Installing ${names.join(', ')} …`);
  const install = () => apt('install', '-y', '--no-install-recommends', ...names);
  let result = install();
  if (result.status !== 0 && !fresh && apt('update').status === 0) result = install();
  if (result.status !== 0) console.error(result.stderr.trim());
}

/** One line on what is missing and what to type. @param {Need[]} needs */
function explain(needs) {
  const installer = INSTALLERS.find(({ tool }) => findProgram(tool));
  const onlySnap = needs.includes('browser') && installer?.tool === 'apt-get' && !aptHasBrowser();
  const names = needs
    .filter((need) => need !== 'browser' || !onlySnap)
    .map((need) => installer?.names[need])
    .join(' ');
  const commands = [];
  if (names && installer) commands.push(`${installer.type} ${names}`);
  if (onlySnap) commands.push(CHROME_BY_HAND);
  const missing = `Missing: ${needs.map((need) => PURPOSE[need]).join(', ')}.`;
  console.error(commands.length > 0 ? `${missing} Type: ${commands.join(' && ')}` : missing);
}

/** @param {string} file @returns {Record<string, { version: string, optional?: boolean }>} */
function lockedPackages(file) {
  return JSON.parse(readFileSync(file, 'utf8')).packages;
}

/** Compares with npm's own record, which an interrupted installation doesn't leave. */
function packagesAreCurrent() {
  try {
    const installed = lockedPackages('node_modules/.package-lock.json');
    return Object.entries(lockedPackages('package-lock.json')).every(
      ([path, { version, optional }]) =>
        path === '' || (installed[path] ? installed[path].version === version : optional),
    );
  } catch {
    return false;
  }
}

function installPackages() {
  console.log('Installing packages …');
  const args = ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'];
  const { status } = spawnSync('npm', args, { stdio: ['ignore', 'ignore', 'inherit'], shell: WINDOWS });
  if (status === 0) return;
  console.error('The packages could not be installed. Check the network, then type: npm ci');
  process.exit(1);
}

/**
 * Makes the repository's folder the current one and installs what is missing, as far as that needs no question.
 * @returns {Need[]} what is still missing; the user has been told
 */
export function setUp() {
  process.chdir(join(import.meta.dirname, '..'));
  if (!packagesAreCurrent()) installPackages();
  let missing = missingPrograms();
  if (missing.length > 0 && findProgram('apt-get')) {
    aptInstall(missing);
    missing = missingPrograms();
  }
  if (missing.length > 0) explain(missing);
  return missing;
}
