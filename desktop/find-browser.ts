// Finds the Chromium-family browser that is installed on this computer.
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/**
 * The order decides: findBrowser takes the first candidate that can be run.
 */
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

/** Every place that is searched, best first. */
export function browserCandidates(env = process.env, platform = process.platform): string[] {
  if (platform === 'darwin')
    return MAC_APPS.flatMap((app) =>
      ['/Applications', `${env.HOME}/Applications`].map((dir) => `${dir}/${app}.app/Contents/MacOS/${app}`),
    );
  // A folder variable that is not set is dropped; otherwise the text "undefined" would become part
  // of a path.
  if (platform === 'win32')
    return WINDOWS_PROGRAMS.flatMap((program) =>
      [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA]
        .filter((dir) => dir !== undefined)
        .map((dir) => `${dir}\\${program}`),
    );
  const folders = (env.PATH ?? '').split(delimiter).filter(Boolean);
  // The name is the outer loop: with a PATH of /a:/b, chromium is tried in /a, /b, /usr/bin and
  // /snap/bin before chromium-browser is tried in /a.
  return LINUX_NAMES.flatMap((name) => [...folders, '/usr/bin', '/snap/bin'].map((dir) => join(dir, name)));
}

/** The browser to use: the setting TAVELO_BROWSER, else the first one installed, else undefined. */
export function findBrowser(): string | undefined {
  const runs = (path: string) => {
    try {
      // Throws for a missing file or one this user may not execute; on Windows only existence
      // counts.
      accessSync(path, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  };
  // An empty setting counts as none; any other is returned as it is, without the check.
  return process.env.TAVELO_BROWSER || browserCandidates().find(runs);
}
