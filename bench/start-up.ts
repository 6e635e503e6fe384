// How long the editor takes from the start of its process to a loaded page, against a bare browser with an empty one.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { findBrowser } from '../desktop/browser/find-browser';
import { attach } from '../scripts/attach.mjs';

const ROUNDS = 5;
const EMPTY_PAGE = 'data:text/html,empty';
const START_LIMIT_MS = 30_000;

/** The moment at which the page's load ended, in ms since 1970; attaching late doesn't change it. */
async function loadedAt(profile: string, address: string): Promise<number> {
  for (const limit = Date.now() + START_LIMIT_MS; ; await pause(50)) {
    try {
      const { browser, page } = await attach(profile, address);
      await page.waitForLoadState();
      const time = await page.evaluate(() => {
        const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
        return performance.timeOrigin + load.loadEventEnd;
      });
      await browser.close();
      return time;
    } catch (error) {
      if (Date.now() > limit) throw error;
    }
  }
}

/** Milliseconds from the start of the program to its loaded page, with a fresh profile. */
async function timeStart(command: (folder: string) => string[], address: string): Promise<number> {
  const folder = await mkdtemp(join(tmpdir(), 'tavelo-bench-'));
  const [program = '', ...args] = command(folder);
  const started = Date.now();
  const child = spawn(program, args, {
    stdio: 'ignore',
    // Without a display the window runs unseen.
    env: {
      ...process.env,
      DISPLAY: undefined,
      WAYLAND_DISPLAY: undefined,
      TAVELO_DATA: folder,
      TAVELO_DEBUG: '1',
    },
  });
  const ended = once(child, 'exit');
  try {
    return (await loadedAt(join(folder, 'profile'), address)) - started;
  } finally {
    child.kill();
    await ended;
    // Helpers of the browser may still write for a moment.
    await rm(folder, { recursive: true, force: true, maxRetries: 10 });
  }
}

const editor = (): string[] => [process.execPath, '-r', './scripts/node-version.cjs', 'build/host/main.js'];
const bareBrowser = (folder: string): string[] => [
  findBrowser() ?? 'chromium',
  '--headless=new',
  '--remote-debugging-port=0',
  `--user-data-dir=${join(folder, 'profile')}`,
  '--no-first-run',
  '--disable-background-networking',
  ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
  EMPTY_PAGE,
];

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  let [ours, bare] = [Infinity, Infinity];
  for (let round = 0; round < ROUNDS; round++) {
    ours = Math.min(ours, await timeStart(editor, '/app/'));
    bare = Math.min(bare, await timeStart(bareBrowser, EMPTY_PAGE));
  }
  return [
    {
      name: `Start-up (${Math.round(ours)} ms)`,
      value: `${(ours / bare).toFixed(2)} ×`,
      against: `a bare browser with an empty page (${Math.round(bare)} ms)`,
    },
  ];
}
