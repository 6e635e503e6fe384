import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import { request as httpRequest, type IncomingMessage } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { SILENCE_MS } from '../silent-drives';
import { startServer } from './server';
import type { LocalServer } from '../types';
import { pack, SLICE, slicesOf, unpack } from './wire';

// In the folder "asleep" lies a drive that never answers.
vi.mock('../silent-drives', async (original) => {
  const real = await original<typeof import('../silent-drives')>();
  const statInTime = (path: string) =>
    path.includes('asleep') ? new Promise<never>(() => {}) : real.statInTime(path);
  return { ...real, statInTime };
});

const folder = mkdtempSync(join(tmpdir(), 'tavelo-server-'));
const film = join(folder, 'Mój film #1 & 50%.MP4');
let server: LocalServer;
let cookie: string;

beforeAll(async () => {
  mkdirSync(join(folder, 'app/assets'), { recursive: true });
  writeFileSync(join(folder, 'app/index.html'), '<p>editor</p>');
  writeFileSync(join(folder, 'app/assets/main.js'), 'start()');
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  writeFileSync(film, '0123456789');
  writeFileSync(join(folder, 'empty.wav'), '');
  server = await startServer({
    appFolder: join(folder, 'app'),
    boot: () => ({ settings: JSON.parse('{"zx-a":"</script>\u2028","__proto__":"b"}') }),
    isHarmless: async () => true,
    background: () => '#123456',
  });
  cookie = `other=1; s${server.port}=${server.secret}`;
});

afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

async function ask(path: string, headers: Record<string, string> = {}, method = 'GET') {
  const request = httpRequest({ port: server.port, host: '127.0.0.1', path, method, headers });
  const [response] = (await once(request.end(), 'response')) as [IncomingMessage];
  const body = Buffer.concat(await response.toArray()).toString();
  return { status: response.statusCode, headers: response.headers, body };
}

const mediaPath = (path: string) => `/media?p=${encodeURIComponent(path)}`;

async function openSocket(headers: Record<string, string> = {}, path = '/ws'): Promise<WebSocket> {
  const socket = new WebSocket(`ws://127.0.0.1:${server.port}${path}`, {
    headers: { cookie, origin: server.origin, ...headers },
  });
  await once(socket, 'open');
  return socket;
}

async function answerTo(socket: WebSocket, message: { id: number; name: string; args: unknown[] }) {
  for (const slice of slicesOf(pack(message))) socket.send(slice);
  const [data] = await once(socket, 'message');
  return unpack(data) as { id: number; result?: unknown; error?: string };
}

test('only the own window gets in', async () => {
  const port = server.port;
  const statuses: [string, Record<string, string>, number][] = [
    ['/app/index.html', { cookie }, 200],
    ['/boot', {}, 200],
    ['/boot.js', {}, 403],
    ['/app/index.html', {}, 403],
    [mediaPath(film), {}, 403],
    ['/app/index.html', { cookie: `s${port}=${'0'.repeat(64)}` }, 403],
    ['/app/index.html', { cookie: `s${port + 1}=${server.secret}` }, 403],
    ['/app/index.html', { cookie, host: `evil.example:${port}` }, 421],
    ['/boot', { host: `localhost:${port}` }, 421],
  ];
  for (const [path, headers, status] of statuses)
    expect((await ask(path, headers)).status, `${path} ${JSON.stringify(headers)}`).toBe(status);

  const foreign: Record<string, string>[] = [
    { cookie: '' },
    { origin: 'http://evil.example' },
    { origin: `http://127.0.0.1:${port + 1}` },
    { host: `evil.example:${port}` },
  ];
  for (const headers of foreign)
    await expect(openSocket(headers), JSON.stringify(headers)).rejects.toThrow('403');
});

test('files come from the app folder only, with their types and the rules of the page', async () => {
  const page = await ask('/app/index.html', { cookie });
  expect(page.body).toBe('<p>editor</p>');
  expect(page.headers).toMatchObject({
    'content-type': 'text/html; charset=utf-8',
    'cross-origin-opener-policy': 'same-origin',
    'cross-origin-embedder-policy': 'require-corp',
    'cache-control': 'no-store',
    'content-security-policy': expect.stringContaining("default-src 'self'"),
  });
  expect((await ask('/app/assets/main.js', { cookie })).headers['content-type']).toContain('text/javascript');
  const outside = [
    '../secret.txt',
    '%2e%2e/secret.txt',
    '..%2fsecret.txt',
    `%2f${folder.slice(1)}/secret.txt`,
    'assets',
    'none.js',
    '',
    '%',
    'index.html%00.js',
  ];
  for (const path of outside) expect((await ask(`/app/${path}`, { cookie })).status, path).toBe(404);
});

test("the page's start record comes through unharmed", async () => {
  const { body } = await ask('/boot.js', { cookie });
  const page: { zxBoot?: { settings: object } } = {};
  // oxlint-disable-next-line no-new-func
  new Function('globalThis', body)(page);
  expect(Object.entries(page.zxBoot!.settings)).toEqual([
    ['zx-a', '</script>\u2028'],
    ['__proto__', 'b'],
  ]);
  expect((await ask('/boot')).body).toContain('#123456');
});

test.each([
  [undefined, 200, '0123456789', undefined],
  ['bytes=0-', 206, '0123456789', 'bytes 0-9/10'],
  ['bytes=2-4', 206, '234', 'bytes 2-4/10'],
  ['bytes=9-99', 206, '9', 'bytes 9-9/10'],
  ['bytes=-3', 206, '789', 'bytes 7-9/10'],
  ['bytes=-99', 206, '0123456789', 'bytes 0-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=-0', 416, '', 'bytes */10'],
  ['bytes=4-2', 200, '0123456789', undefined],
  ['bytes=0-1,3-4', 200, '0123456789', undefined],
  ['frames=1-2', 200, '0123456789', undefined],
])('media range %s', async (range, status, body, contentRange) => {
  const headers: Record<string, string> = range ? { cookie, range } : { cookie };
  const whole = await ask(mediaPath(film), headers);
  expect([whole.status, whole.body, whole.headers['content-range']]).toEqual([status, body, contentRange]);
  const head = await ask(mediaPath(film), headers, 'HEAD');
  expect([head.status, head.body, head.headers['content-length']]).toEqual([
    status,
    '',
    whole.headers['content-length'],
  ]);
});

test('a player that asks for the whole rest of a film gets it in pieces', async () => {
  const long = join(folder, 'long.mp4');
  writeFileSync(long, new Uint8Array(5_000_000));
  const rest = async (from: number): Promise<number> => {
    const { headers } = await ask(mediaPath(long), { cookie, range: `bytes=${from}-` }, 'HEAD');
    const [first, last, size] = /(\d+)-(\d+)\/(\d+)/.exec(headers['content-range']!)!.slice(1).map(Number);
    expect([first, size]).toEqual([from, 5_000_000]);
    return last + 1;
  };
  expect(await rest(await rest(await rest(0)))).toBe(5_000_000);
});

test('of the files on the disk none is a script, a style or a page', async () => {
  const types = { 'evil.js': 'application/octet-stream', 'a.html': 'application/octet-stream' };
  for (const [name, type] of Object.entries({
    ...types,
    'a.woff2': 'font/woff2',
    'a.svg': 'image/svg+xml',
  })) {
    const path = join(folder, name);
    writeFileSync(path, 'x');
    expect((await ask(mediaPath(path), { cookie })).headers['content-type'], name).toBe(type);
  }
});

test('media that is no file is not found, an empty one is empty', async () => {
  expect((await ask(mediaPath(film), { cookie })).headers['content-type']).toBe('video/mp4');
  for (const path of ['', 'film.mp4', folder, join(folder, 'none.mp4'), '/dev/zero'])
    expect((await ask(mediaPath(path), { cookie })).status, path).toBe(404);
  expect((await ask(mediaPath(join(folder, 'empty.wav')), { cookie })).status).toBe(200);
});

test.runIf(process.platform === 'linux')('a player that leaves lets go of its file', async () => {
  const long = join(folder, 'long.mp4');
  writeFileSync(long, Buffer.alloc(30_000_000));
  const isOpen = () =>
    readdirSync('/proc/self/fd').some((fd) => {
      try {
        return readlinkSync(`/proc/self/fd/${fd}`) === long;
      } catch {
        return false;
      }
    });
  const request = httpRequest({
    port: server.port,
    host: '127.0.0.1',
    path: mediaPath(long),
    headers: { cookie },
  });
  const [response] = (await once(request.end(), 'response')) as [IncomingMessage];
  expect(isOpen()).toBe(true);
  response.on('error', () => {});
  request.destroy();
  await vi.waitFor(() => expect(isOpen()).toBe(false));
});

test('a player that wants the rest of a film on a silent drive soon leaves its connection to others', async () => {
  const rest = ask(mediaPath(join(folder, 'asleep/film.mp4')), { cookie, range: 'bytes=9-' });
  const held = new Promise((later) => setTimeout(later, SILENCE_MS / 2, 'held'));
  expect(await Promise.race([rest.catch(() => 'free'), held])).toBe('free');
});

test('20 MB cross in both directions, byte for byte', async () => {
  const socket = await openSocket();
  server.handle('turn', ([bytes]) => ({ turned: (bytes as Uint8Array).toReversed() }));
  const sent = Uint8Array.from({ length: 20_000_000 }, (_, i) => i % 251);
  const { result } = await answerTo(socket, { id: 1, name: 'turn', args: [sent] });
  const { turned } = result as { turned: Uint8Array };
  expect(Buffer.compare(turned.toReversed(), sent)).toBe(0);
  // Its last slice is empty.
  server.handle('count', ([bytes]) => (bytes as Uint8Array).length);
  const message = (length: number) => ({ id: 2, name: 'count', args: [new Uint8Array(length)] });
  const length = 4 * SLICE - pack(message(2 * SLICE)).length;
  expect(pack(message(length)).length % SLICE).toBe(0);
  expect((await answerTo(socket, message(length))).result).toBe(length);
  socket.close();
});

test('errors arrive with their own message, and nothing that the page sends ends the host', async () => {
  const socket = await openSocket();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  server.handle('failAtOnce', () => {
    throw new Error('nieznany plik "a"');
  });
  server.handle('failLater', () => Promise.reject(new TypeError('Brak miejsca na dysku')));
  server.handle('add', ([a, b]) => (a as number) + (b as number));
  const errorOf = async (name: string) => (await answerTo(socket, { id: 7, name, args: [] })).error;
  expect(await errorOf('failAtOnce')).toBe('nieznany plik "a"');
  expect(await errorOf('failLater')).toBe('Brak miejsca na dysku');
  expect(await errorOf('toString')).toBe('The host knows no request "toString"');

  socket.send(pack({ name: 'failAtOnce', args: [] }));
  expect(await answerTo(socket, { id: 8, name: 'add', args: [2, 3] })).toEqual({ id: 8, result: 5 });
  expect(logged).toHaveBeenCalledOnce();

  for (const rubbish of ['null', Buffer.from([1, 0, 0, 0, 49]), pack(null as never)]) {
    const broken = await openSocket();
    broken.send(rubbish);
    expect((await once(broken, 'close'))[0]).toBe(1007);
  }
  expect(await answerTo(socket, { id: 9, name: 'add', args: [1, 1] })).toEqual({ id: 9, result: 2 });
  logged.mockRestore();
  socket.close();
});

test('events reach the window, not its workers', async () => {
  const [page, worker] = [await openSocket(), await openSocket({}, '/ws?worker')];
  const heard: unknown[] = [];
  for (const socket of [page, worker]) socket.on('message', (data) => heard.push(unpack(data as Buffer)));
  server.push('updateState', { state: 'disabled' });
  await vi.waitFor(() => expect(heard).toEqual([{ event: 'updateState', payload: { state: 'disabled' } }]));
  server.handle('ping', () => 'pong');
  await answerTo(worker, { id: 1, name: 'ping', args: [] });
  expect(heard).toHaveLength(2);
  page.terminate();
  worker.terminate();
  server.push('updateState');
});

test("a shortcut counts only with the extension's own key", async () => {
  const kinds: string[] = [];
  server.onKey((kind) => kinds.push(kind));
  const authorization = `Bearer ${server.keySecret}`;
  expect((await ask('/key?screen', { cookie }, 'POST')).status).toBe(403);
  expect((await ask('/key?screen', { authorization: `Bearer ${server.secret}` }, 'POST')).status).toBe(403);
  expect((await ask('/key?screen', { authorization })).status).toBe(405);
  expect((await ask('/key?voice', { authorization }, 'POST')).status).toBe(204);
  expect(kinds).toEqual(['voice']);
});
