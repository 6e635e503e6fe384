// Finds the Chromium-family browser on this computer; plain JavaScript, because the set-up needs it before anything is built.
import { accessSync, constants, readFileSync, realpathSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { pathFolders } from '../find-program.js';

/** Version of Chromium for which the program is built; the ones before know no hidden pages and would show them. */
export const OLDEST_BROWSER = 137;

const LINUX_NAMES = [
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'brave-browser',
  'microsoft-edge-stable',
  'microsoft-edge',
  'vivaldi-stable',
];
const MAC_APPS = ['Google Chrome', 'Chromium', 'Microsoft Edge', 'Brave Browser', 'Vivaldi'];
const WINDOWS_PROGRAMS = [
  'Google\\Chrome\\Application\\chrome.exe',
  'Microsoft\\Edge\\Application\\msedge.exe',
  'BraveSoftware\\Brave-Browser\\Application\\brave.exe',
  'Chromium\\Application\\chrome.exe',
  'Vivaldi\\Application\\vivaldi.exe',
];
/** Ubuntu's stand-in for the snap is a short shell script; a real start script or program is read no further. */
const STUB_BYTES = 16_384;

/** Every place that is searched, best first. */
function browserCandidates() {
  const { env, platform } = process;
  if (platform === 'darwin')
    return MAC_APPS.flatMap((app) =>
      ['/Applications', `${env.HOME}/Applications`].map((dir) => `${dir}/${app}.app/Contents/MacOS/${app}`),
    );
  if (platform === 'win32')
    return WINDOWS_PROGRAMS.flatMap((program) =>
      [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA]
        .filter((dir) => dir !== undefined)
        .map((dir) => `${dir}\\${program}`),
    );
  return LINUX_NAMES.flatMap((name) => [...pathFolders(), '/usr/bin'].map((dir) => join(dir, name)));
}

/**
 * A browser from a snap may not write into hidden folders, so it cannot open a profile of ours.
 * @param {string} path
 */
function isSnap(path) {
  return (
    realpathSync(path) === '/usr/bin/snap' ||
    (statSync(path).size < STUB_BYTES && readFileSync(path, 'utf8').includes('/snap/bin/'))
  );
}

/** @param {string} path */
function isUsable(path) {
  try {
    accessSync(path, constants.X_OK);
    return process.platform !== 'linux' || !isSnap(path);
  } catch {
    return false;
  }
}

/** The browsers to use, best first: only the setting TAVELO_BROWSER, else all that are installed. */
export function findBrowsers() {
  const { TAVELO_BROWSER } = process.env;
  if (TAVELO_BROWSER) return [TAVELO_BROWSER];
  // One browser has several names.
  return Array.from(
    new Set(
      browserCandidates()
        .filter(isUsable)
        .map((path) => realpathSync(path)),
    ),
  );
}

/** @returns {string | undefined} */
export const findBrowser = () => findBrowsers()[0];
