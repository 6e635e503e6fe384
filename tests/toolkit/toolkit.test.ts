/*
 * Tests both halves of the desktop toolkit against each other: the local server in this process
 * and the page's code in a real browser. The toolkit's page is built once into a temporary folder,
 * served from there, and shared by all tests, so they run on one page and one server. A test
 * usually registers a handler on the server, calls the toolkit inside the page with `evaluate`,
 * and compares what arrived on either side. Handlers stay until another one takes their name.
 */
import { mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { findBrowser } from '../../desktop/browser/find-browser';
import { type OrderedFrames, orderedFrames } from '../../desktop/ffmpeg/frame-order';
import { startServer } from '../../desktop/server/server';
import { sharedFiles, type SharedPlace } from '../../desktop/server/shared-files';
import type { LocalServer } from '../../desktop/types';
import type { toolkit as pageToolkit } from './main';

/**
 * Exists only in the page, where the built entry script puts it on the global object; code outside
 * `evaluate` can't use it.
 */
declare const toolkit: typeof pageToolkit;
/**
 * Filled by the script that is added before the page loads.
 */
declare const sockets: WebSocket[];

const folder = mkdtempSync(join(tmpdir(), 'tavelo-window-'));
const profile = mkdtempSync(join(tmpdir(), 'tavelo-profile-'));
let server: LocalServer;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  // The base has to match the `/app/` in the address that is opened below, or the page's scripts
  // aren't found.
  await build({
    configFile: false,
    logLevel: 'error',
    root: import.meta.dirname,
    base: '/app/',
    build: { outDir: folder, assetsInlineLimit: 0 },
  });
  server = await startServer({
    appFolder: folder,
    boot: () => ({ settings: { 'zx-theme': 'light' } }),
    isHarmless: async () => true,
    background: () => 'white',
  });
  // Without a profile the browser shares no files.
  browser = await chromium.launchPersistentContext(profile, { executablePath: findBrowser() });
  // The cookie carries the server's secret under a name with its port, and is set before the first
  // request of the page.
  await browser.addCookies([{ name: `s${server.port}`, value: server.secret, url: server.origin }]);
  page = await browser.newPage();
  // Has to be added before the page is opened: it swaps `WebSocket` for a class that keeps every
  // connection, so that a test can cut one.
  await page.addInitScript(() => {
    const opened: WebSocket[] = [];
    class Recorded extends WebSocket {
      constructor(address: string) {
        super(address);
        opened.push(this);
      }
    }
    Object.assign(globalThis, { WebSocket: Recorded, sockets: opened });
  });
  await page.goto(`${server.origin}/app/index.html`);
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
  // The profile can go only after the browser has let go of it.
  for (const made of [folder, profile]) rmSync(made, { recursive: true });
});

test('the page is isolated and reaches nothing but its own server', async () => {
  // A second server has another port and is therefore another origin, although it runs on the same
  // machine.
  const elsewhere = await startServer({
    appFolder: folder,
    boot: () => ({}),
    isHarmless: async () => true,
    background: () => '',
  });
  const blocked = await page.evaluate(async (address) => {
    // The listener is in place before the request, so the report can't be missed.
    const violation = new Promise((resolve) =>
      document.addEventListener('securitypolicyviolation', (event) => resolve(event.blockedURI), {
        once: true,
      }),
    );
    // The blocked request rejects; what counts is the address in the report.
    await fetch(address, { mode: 'no-cors' }).catch(() => {});
    return violation;
  }, `${elsewhere.origin}/boot`);
  expect(blocked).toBe(`${elsewhere.origin}/boot`);
  expect(await page.evaluate(() => crossOriginIsolated)).toBe(true);
  await elsewhere.close();
});

test('settings are read at once and sent to the host', async () => {
  const changes: unknown[] = [];
  server.handle('settingsSet', (args) => changes.push(args));
  // Nothing is awaited between writing and reading, so the values must come from the page's own
  // copy. The removed theme gives null.
  const values = await page.evaluate(() => {
    const { settings } = toolkit;
    const before = settings.getItem('zx-theme');
    settings.setItem('zx-theme', 'dark');
    settings.setItem('zx-lang', 'pl');
    settings.removeItem('zx-theme');
    return [before, settings.getItem('zx-theme'), settings.getItem('zx-lang')];
  });
  expect(values).toEqual(['light', null, 'pl']);
  // The host hears of the changes later, but in the order they were made; a removal arrives as
  // null.
  await vi.waitFor(() =>
    expect(changes).toEqual([
      ['zx-theme', 'dark'],
      ['zx-lang', 'pl'],
      ['zx-theme', null],
    ]),
  );
});

test("requests get their results, the host's own errors, and events", async () => {
  // Four bytes come back as their second half, 3 and 4. Three bytes are odd and raise the error
  // whose text the page must see.
  server.handle('half', ([bytes]) => {
    const { length } = bytes as Uint8Array;
    if (length % 2) throw new Error('Plik jest uszkodzony');
    return (bytes as Uint8Array).subarray(length / 2);
  });
  // Not awaited yet: the page has to listen before the event is pushed further down.
  const heard = page.evaluate(
    () => new Promise((resolve) => toolkit.connect().on('updateState', (state) => resolve(state))),
  );
  const results = await page.evaluate(async () => {
    const { request } = toolkit.connect();
    const failed = request('half', new Uint8Array(3)).catch((error: Error) => String(error));
    const half = request<Uint8Array>('half', new Uint8Array([1, 2, 3, 4]));
    return [await failed, (await half).join()];
  });
  expect(results).toEqual(['Error: Plik jest uszkodzony', '3,4']);
  server.push('updateState', { state: 'disabled' });
  expect(await heard).toEqual({ state: 'disabled' });
});

/**
 * Gives the path and the ids still waiting in `__f`, which must be none once the host has answered
 * or failed.
 */
const lookUp = () =>
  page.evaluate(() =>
    toolkit
      .filePath(new File(['x'], 'Film.mp4'))
      .then((path) => [path, Object.keys((globalThis as any).__f)]),
  );

test('the host finds a file by its id; without an answer there is no path', async () => {
  // Plays the host by looking the id up in the page while the request is still open, so the file
  // must be registered under it by then.
  server.handle('filePaths', async ([id]) => [
    await page.evaluate((id) => `/films/${(globalThis as any).__f[id].name}`, id as number),
  ]);
  expect(await lookUp()).toEqual(['/films/Film.mp4', []]);
  server.handle('filePaths', () => {
    throw new Error('gone');
  });
  expect(await lookUp()).toEqual(['', []]);
});

test('the clipboard asks the host for the focus only when the browser refuses', async () => {
  const calls: string[] = [];
  for (const name of ['focusOn', 'focusOff']) server.handle(name, () => void calls.push(name));
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  const copied = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(2, 2);
    // A canvas without a context can't be turned into a picture.
    canvas.getContext('2d');
    const png = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
    const good = await toolkit.copyPng(png);
    const types = (await navigator.clipboard.read()).flatMap((item) => item.types);
    // The first 20 bytes are no complete PNG, so copying gives false instead of throwing.
    const bad = await toolkit.copyPng(png.slice(0, 20));
    const text = await toolkit.copyText('zażółć');
    return [good, types, bad, text, await navigator.clipboard.readText()];
  });
  expect(copied).toEqual([true, ['image/png'], false, true, 'zażółć']);
  // Everything so far went without a refusal, so the host was never asked.
  expect(calls).toEqual([]);

  const retried = await page.evaluate(async () => {
    const write = navigator.clipboard.writeText.bind(navigator.clipboard);
    let refusals = 1;
    // Only the first call is refused; the second reaches the real clipboard, and the copy
    // succeeds.
    navigator.clipboard.writeText = (text) =>
      refusals-- > 0 ? Promise.reject(new DOMException('', 'NotAllowedError')) : write(text);
    return toolkit.copyText('again');
  });
  expect(retried).toBe(true);
  await vi.waitFor(() => expect(calls).toEqual(['focusOn', 'focusOff']));
});

/**
 * Sends `count` grey pictures, each 10 lighter than the last. `ready` is awaited before each
 * `add`, `finish` waits for the rest, and `stop` runs even when one of them rejects.
 */
const drawFrames = (count: number) =>
  page.evaluate(async (count) => {
    const canvas = document.createElement('canvas');
    const pencil = canvas.getContext('2d')!;
    const frames = toolkit.drawnFrames(canvas);
    try {
      for (let n = 0; n < count; n++) {
        pencil.fillStyle = `rgb(${n * 10} ${n * 10} ${n * 10})`;
        pencil.fillRect(0, 0, canvas.width, canvas.height);
        await frames.ready();
        frames.add(n, { surface: canvas, films: [] });
      }
      await frames.finish();
    } finally {
      frames.stop();
    }
  }, count);

test.each(['memory that both share', 'the socket'])(
  'drawn frames reach the host in their order through %s; a failure ends the run, not the next one',
  async (way) => {
    const lights: number[] = [];
    // A frame is either a place in the shared file, which must be read first, or the bytes
    // themselves. The first byte is the brightness of the top left pixel.
    const read = async (frame: SharedPlace | Uint8Array) =>
      void lights.push(('file' in frame ? await files.read(frame) : frame)[0]);
    const files = sharedFiles(profile);
    // The answer false tells the page that no file can be shared, which sends the frames through
    // the socket.
    server.handle('shareFile', ([name, size]) =>
      way === 'the socket' ? false : files.share(name as string, size as number),
    );
    const take = (frames: OrderedFrames<SharedPlace | Uint8Array>) =>
      server.handle('drawnFrame', ([n, frame]) => frames.add(n as number, frame as Uint8Array));

    const frames = orderedFrames(read);
    take(frames);
    // Brightness in video range goes from 16 to 235: frame 1 has grey 10 and gives 25, frame 19
    // has grey 190 and gives 179.
    await drawFrames(20);
    // From black to white in steps of 10.
    expect(lights).toEqual(Array.from({ length: 20 }, (_, n) => Math.round(16 + (n * 10 * 219) / 255)));

    frames.stop(new Error('koder padł'));
    await expect(drawFrames(20)).rejects.toThrow('koder padł');
    // On a busy machine the last frames of the failed run may still be on their way.
    await vi.waitFor(async () => {
      take(orderedFrames(read));
      await drawFrames(3);
    });
    files.close();
  },
);

test('frames that are stopped before the first one take no room on the disk', async () => {
  // Resolves once the page asks for shared memory, and leaves that request without an answer, so
  // no frame can have been sent.
  const asked = new Promise<void>((resolve) =>
    server.handle('shareFile', () => {
      resolve();
      return new Promise(() => {});
    }),
  );
  // A handle keeps the function in the page, where it is called later.
  const stop = await page.evaluateHandle(() => toolkit.drawnFrames({ width: 2000, height: 1000 }).stop);
  await asked;
  await stop.evaluate((stop) => stop());
  const files = readdirSync(join(profile, 'Default', 'File System'), { recursive: true, encoding: 'utf8' });
  const sizes = files.map((file) => statSync(join(profile, 'Default', 'File System', file)).size);
  // The canvas has two million pixels, so room for one frame, even at a byte per pixel, would
  // exceed this.
  expect(Math.max(...sizes)).toBeLessThan(1_000_000);
});

test('the page plays media of the disk into an untainted canvas', async () => {
  // The space, `#`, `&` and Polish letters all have to survive in the address; a bare `#` would
  // cut it off.
  const picture = join(folder, 'Zdjęcie #1 & 2.svg');
  writeFileSync(
    picture,
    '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>',
  );
  const alpha = await page.evaluate(async (path) => {
    const image = new Image();
    image.src = toolkit.mediaAddress(path);
    await image.decode();
    const pencil = new OffscreenCanvas(9, 9).getContext('2d')!;
    pencil.drawImage(image, 0, 0);
    // Reading pixels throws on a tainted canvas. The middle lies in the rectangle, so its alpha is
    // 255.
    return pencil.getImageData(4, 4, 1, 1).data[3];
  }, picture);
  expect(alpha).toBe(255);
});

test('a lost connection fails what waits and comes back by itself', async () => {
  server.handle('never', () => new Promise(() => {}));
  server.handle('ping', () => 'pong');
  const answers = await page.evaluate(async () => {
    const { request } = toolkit.connect();
    // Makes sure that a connection is open before it is cut.
    await request('ping');
    // The rejection is caught before the socket closes, so it can't go unhandled.
    const lost = request('never').catch((error: Error) => error.message);
    sockets.at(-1)!.close();
    const message = await lost;
    // Sent right after the loss, without any call to connect again.
    return [message, await request('ping')];
  });
  expect(answers).toEqual(['The connection to the host was lost', 'pong']);
});
