import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { UpdateState } from '../common/bridge';
import type { LocalServer, UpdateClient, UpdateEvent } from '../desktop/types';
import { state } from './state';
import * as updater from './updater';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-updater-'));
afterAll(() => rmSync(folder, { recursive: true }));

let pushed: UpdateState[] = [];
let busy = false;
let tell: (event: UpdateEvent) => void;
let client: UpdateClient;
let stop = () => {};
/** How each attempt to download ends. */
let attempts: (Error | null)[] = [];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setImmediate'] });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  pushed = [];
  busy = false;
  state.server = {
    push: (_event, payload) => void pushed.push(payload as UpdateState),
  } as Partial<LocalServer> as LocalServer;
  client = {
    configFile: join(folder, 'updates.yml'),
    onEvent: (f) => void (tell = f),
    check: vi.fn(async () => tell({ kind: 'checking' })),
    download: async () => {
      const failure = attempts.shift();
      if (failure) {
        tell({ kind: 'error', message: failure.message });
        throw failure;
      }
      tell({ kind: 'progress', percent: 41.6 });
      tell({ kind: 'downloaded', version: '2.0' });
    },
    quitAndInstall: vi.fn(),
  };
  feed('https://updates.example/');
});
afterEach(() => {
  stop();
  vi.useRealTimers();
});

const feed = (url: string) => writeFileSync(client.configFile, `provider: generic\nurl: ${url}\n`);
const begin = () => void (stop = updater.init(client, () => busy));
const statuses = () => pushed.map(({ status }) => status);

test('without a client there are no updates, and that is no error', async () => {
  stop = updater.init(null, () => false);
  expect(pushed).toEqual([{ status: 'disabled', version: null, percent: 0, error: null }]);
  expect(updater.check(false)).toBe(false);
  expect([updater.download(), updater.installNow()]).toEqual([false, 'notReady']);
  expect(updater.state().status).toBe('disabled');
});

test('the first check comes by itself, later ones by the user', async () => {
  begin();
  await vi.advanceTimersByTimeAsync(7999);
  expect(client.check).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(client.check).toHaveBeenCalledOnce();
  tell({ kind: 'none' });
  expect(updater.check(false)).toBe(true);
  tell({ kind: 'none' });
  const course = pushed.map(({ status, silent }) => `${status} ${silent}`);
  expect(course).toEqual([
    'idle true',
    'checking true',
    'current true',
    'current false',
    'checking false',
    'current false',
  ]);
  expect(updater.download()).toBe(false);
});

test('a feed that others could tamper with turns updates off', async () => {
  begin();
  feed('"http://updates.example/"');
  expect(updater.check(false)).toBe(false);
  expect(statuses()).toEqual(['disabled']);
  expect(client.check).not.toHaveBeenCalled();
  feed('HTTPS://updates.example/');
  expect(updater.check(false)).toBe(true);
});

test.each([
  ["a: 1\r\n  url:  'https://a.example/x'  \r\nurl: https://b.example", 'https://a.example/x'],
  ['url: "https://a.example"', 'https://a.example'],
  ['feed-url: https://a.example\nprovider: generic', ''],
])('the address of %j', (config, url) => expect(updater.feedUrlFrom(config)).toBe(url));

test('a download that breaks off goes on after pauses', async () => {
  begin();
  updater.check(false);
  tell({ kind: 'available', version: '2.0' });
  pushed = [];
  attempts = [new Error('reset'), new Error('reset'), null];
  expect([updater.download(), updater.download()]).toEqual([true, false]);
  await vi.advanceTimersByTimeAsync(11_000);
  expect(pushed).toMatchObject([
    { status: 'downloading', attempt: 1, retryIn: 0, percent: 0 },
    { status: 'downloading', attempt: 2, retryIn: 3, maxAttempts: 5 },
    { status: 'downloading', attempt: 3, retryIn: 8 },
    { status: 'downloading', retryIn: 0, percent: 42 },
    { status: 'downloaded', version: '2.0', percent: 100 },
  ]);

  busy = true;
  expect(updater.installNow()).toBe('busy');
  busy = false;
  expect(updater.installNow()).toBeNull();
  expect(client.quitAndInstall).not.toHaveBeenCalled();
  await vi.runAllTimersAsync();
  expect(client.quitAndInstall).toHaveBeenCalledOnce();
});

test('a check disturbs neither a download nor the update that waits', async () => {
  begin();
  updater.check(false);
  tell({ kind: 'available', version: '2.0' });
  attempts = [new Error('reset'), null];
  updater.download();
  await vi.advanceTimersByTimeAsync(0);
  pushed = [];
  updater.check(false);
  tell({ kind: 'available', version: '2.0' });
  expect(statuses()).toEqual(['downloading', 'checking', 'available', 'downloading']);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(client.check).toHaveBeenCalledTimes(2);

  updater.check(false);
  tell({ kind: 'error', message: 'offline' });
  expect(statuses().slice(-3)).toEqual(['checking', 'error', 'downloaded']);
  expect(updater.installNow()).toBeNull();
  tell({ kind: 'available', version: '2.1' });
  expect(updater.installNow()).toBe('notReady');
});

test('a download that can not succeed ends, and may be tried again', async () => {
  begin();
  updater.check(false);
  tell({ kind: 'available', version: '2.0' });
  expect(updater.installNow()).toBe('notReady');
  attempts = [new Error('New version is not signed by the application Publisher')];
  updater.download();
  await vi.advanceTimersByTimeAsync(0);
  tell({ kind: 'progress', percent: 99 });
  expect(pushed.at(-1)).toMatchObject({ status: 'downloadFailed', attempt: 1, retryIn: 0 });

  attempts = Array.from({ length: 5 }, (_, i) => new Error(`reset ${i}`));
  expect(updater.download()).toBe(true);
  await vi.runAllTimersAsync();
  expect(pushed.at(-1)).toMatchObject({ status: 'downloadFailed', attempt: 5, error: 'reset 4' });
  tell({ kind: 'error', message: 'offline' });
  expect(pushed.at(-1)).toMatchObject({ status: 'error', error: 'offline' });
});
