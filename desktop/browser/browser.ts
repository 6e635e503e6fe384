// Starts the installed browser and talks to it over its DevTools pipe.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readlinkSync, rmSync } from 'node:fs';
import { hostname } from 'node:os';
import { join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { setTimeout as sleep } from 'node:timers/promises';
import { findBrowsers, OLDEST_BROWSER } from './find-browser';
import type { Browser, BrowserOptions } from '../types';

/** Screen and window capture through Windows Graphics Capture; other systems ignore the names. */
const WGC_FEATURES =
  'WebRtcAllowWgcScreenCapturer,WebRtcAllowWgcWindowCapturer,WebRtcAllowWgcDesktopCapturer';
/** How long a browser that was asked to end may take before it is killed, in ms. */
const END_LIMIT = 5000;
/** How long after its end a browser's last words may take to arrive, in ms. */
const WORDS_LIMIT = 500;
/** So many lines at their end give the reason. */
const WORDS_LINES = 3;

const INSTALL_HINT: Partial<Record<NodeJS.Platform, string>> = {
  linux: 'Chromium or Google Chrome, not as a snap',
  darwin: 'Google Chrome or Chromium',
  win32: 'Google Chrome or Microsoft Edge',
};

function browserArguments(o: BrowserOptions, headless: boolean): string[] {
  const root = process.getuid?.() === 0;
  return [
    `--app=${o.url}`,
    `--user-data-dir=${o.profile}`,
    '--remote-debugging-pipe',
    '--class=tavelo',
    '--no-first-run',
    '--no-default-browser-check',
    '--hide-crash-restore-bubble',
    // On a full disk the browser complains of its profile, over a window that works.
    '--noerrdialogs',
    '--password-store=basic',
    '--disable-quic',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--disable-popup-blocking',
    '--disable-gpu-shader-disk-cache',
    '--autoplay-policy=no-user-gesture-required',
    '--disable-background-timer-throttling',
    '--disable-renderer-backgrounding',
    '--disable-backgrounding-occluded-windows',
    '--enable-unsafe-swiftshader',
    '--enable-unsafe-extension-debugging',
    `--enable-features=PulseaudioLoopbackForScreenShare,${WGC_FEATURES}`,
    // The sandbox refuses to run as root; --test-type hides the warning about it.
    ...(root ? ['--no-sandbox', '--test-type'] : []),
    ...(headless ? ['--headless=new', '--screen-info={1920x1080}'] : []),
    ...(o.debugPort ? ['--remote-debugging-port=0'] : []),
    ...(o.extraArgs ?? []),
  ];
}

interface Request {
  session?: string;
  resolve: (result: any) => void;
  reject: (error: Error) => void;
}

/** Messages are JSON texts, each ended by a NUL byte. */
function readMessages(from: Readable, receive: (message: any) => void): void {
  let parts: Buffer[] = [];
  from.on('data', (chunk: Buffer) => {
    let start = 0;
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      parts.push(chunk.subarray(start, end));
      receive(JSON.parse(Buffer.concat(parts).toString('utf8')));
      parts = [];
      start = end + 1;
    }
    parts.push(chunk.subarray(start));
  });
}

/** What a killed browser left in its profile and the next one would stumble over. */
function removeLeftovers(profile: string): void {
  // Names a port that nobody listens on.
  rmSync(join(profile, 'DevToolsActivePort'), { force: true });
  // Names the computer and the process. After the computer got another name, the profile would count as taken.
  const lock = join(profile, 'SingletonLock');
  try {
    if (!readlinkSync(lock).startsWith(`${hostname()}-`)) rmSync(lock);
  } catch {
    // No lock, or a system where it is no link.
  }
}

/**
 * Takes the best browser that is new enough. Rejects with a sentence for the user when there is none or it doesn't
 * start.
 */
export async function startBrowser(o: BrowserOptions): Promise<Browser> {
  const wanted = INSTALL_HINT[process.platform] ?? 'chromium';
  const { DISPLAY, WAYLAND_DISPLAY } = process.env;
  const noDisplay = process.platform === 'linux' && !DISPLAY && !WAYLAND_DISPLAY;
  if (noDisplay && !o.headless) console.log('No display: the window runs unseen. Ctrl+C ends it.');

  let refused = `No Chromium-family browser was found; please install ${wanted}.`;
  for (const program of findBrowsers()) {
    const { browser, version } = await launch(program, o, o.headless || noDisplay);
    if (!(version < OLDEST_BROWSER)) return browser;
    await browser.end();
    refused = `The browser ${program} has version ${version}, but Tavelo needs ${OLDEST_BROWSER} or newer; please update it.`;
  }
  throw new Error(refused);
}

/** Why it didn't start, by what it printed. */
function startFault(program: string, words: string): Error {
  if (/Missing X server|platform failed to initialize/.test(words)) {
    const display = process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
    return new Error(`The display ${display} does not answer, so the window can't open there.`);
  }
  const lines = words.trim().split('\n').slice(-WORDS_LINES);
  return new Error([`The browser ${program} did not start.`, ...lines].join('\n'));
}

async function launch(program: string, o: BrowserOptions, isUnseen: boolean) {
  removeLeftovers(o.profile);
  const child = spawn(program, browserArguments(o, isUnseen), {
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
    // Ctrl+C in the terminal is for the host, which asks about unsaved work; the browser would just end.
    detached: process.platform !== 'win32',
    // On Linux the system's theme colours the empty window, which would begin with a flash.
    env: { ...process.env, GTK_THEME: o.dark ? 'Adwaita:dark' : 'Adwaita' },
  });
  const toBrowser = child.stdio[3] as Writable;
  const fromBrowser = child.stdio[4] as Readable;

  let state: 'starting' | 'running' | 'gone' = 'starting';
  let words = '';
  child.stderr!.setEncoding('utf8').on('data', (text: string) => {
    if (state !== 'running') words += text;
  });
  let lastId = 0;
  const waiting = new Map<number, Request>();
  const listeners = new Map<string, ((params: any, session?: string) => void)[]>();

  const giveUp = (isLost: (request: Request) => boolean) => {
    for (const [id, request] of waiting)
      if (isLost(request)) {
        waiting.delete(id);
        request.reject(new Error('closed'));
      }
  };
  const ended = new Promise<void>((resolve) => {
    const end = (fault: number | null | Error) => {
      if (state === 'running' && fault !== 0) console.error('The browser has ended unexpectedly.');
      state = 'gone';
      giveUp(() => true);
      resolve();
    };
    child.once('exit', end);
    child.once('error', end);
  });
  // Writing to a browser that has just ended is no fault of ours: `ended` tells.
  toBrowser.on('error', () => {});
  fromBrowser.on('error', () => {});

  readMessages(fromBrowser, (message) => {
    if (message.id === undefined) {
      // The browser leaves requests to a page that has gone without an answer.
      if (message.method === 'Target.detachedFromTarget')
        giveUp(({ session }) => session === message.params.sessionId);
      for (const f of listeners.get(message.method) ?? []) f(message.params, message.sessionId);
      return;
    }
    const request = waiting.get(message.id);
    waiting.delete(message.id);
    if (message.error) request?.reject(new Error(message.error.message));
    else request?.resolve(message.result);
  });

  const browser: Browser = {
    isUnseen,
    ended,
    send: (method, params = {}, session) =>
      new Promise((resolve, reject) => {
        if (state === 'gone') return reject(new Error('closed'));
        const id = ++lastId;
        waiting.set(id, { session, resolve, reject });
        toBrowser.write(`${JSON.stringify({ id, method, params, sessionId: session })}\0`);
      }),
    on: (method, f) => void listeners.set(method, [...(listeners.get(method) ?? []), f]),
    async end() {
      const limit = setTimeout(() => child.kill('SIGKILL'), END_LIMIT);
      browser.send('Browser.close').catch(() => {});
      state = 'gone';
      await ended;
      clearTimeout(limit);
    },
  };

  try {
    const { product } = await browser.send<{ product: string }>('Browser.getVersion');
    state = 'running';
    return { browser, version: Number(/\/(\d+)/.exec(product)?.[1]) };
  } catch {
    await Promise.race([once(child, 'close'), sleep(WORDS_LIMIT)]);
    throw startFault(program, words);
  }
}
