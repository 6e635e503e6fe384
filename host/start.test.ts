import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { build } from 'vite';
import type { HostDiagnostics } from '../common/bridge';
import { AlreadyRunning } from '../desktop/system/single';
import { exportJob } from './ffmpeg/jobs';
import { startHost, type Host, type HostOptions } from './start';

let scratch = '';
let options: HostOptions;
let host: Host;
let session = '';

/** Runs a script in the page. */
async function inPage<T>(expression: string): Promise<T> {
  const { result, exceptionDetails } = await host.browser.send<{
    result: { value: T };
    exceptionDetails?: { exception: { description: string } };
  }>('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true }, session);
  if (exceptionDetails) throw new Error(exceptionDetails.exception.description);
  return result.value;
}

beforeAll(async () => {
  scratch = mkdtempSync(join(tmpdir(), 'tavelo-host-'));
  const appFolder = join(scratch, 'page');
  await build({
    configFile: false,
    logLevel: 'error',
    root: join(import.meta.dirname, '../tests/setup/smallest-editor'),
    base: '/app/',
    build: { outDir: appFolder, emptyOutDir: true, modulePreload: false },
  });
  options = { data: join(scratch, 'data'), headless: true, appFolder };
  host = await startHost(options);
  const { targetInfos } = await host.browser.send<{
    targetInfos: { type: string; targetId: string; url: string }[];
  }>('Target.getTargets');
  const { targetId } = targetInfos.find(({ type, url }) => type === 'page' && url.startsWith(host.origin))!;
  ({ sessionId: session } = await host.browser.send<{ sessionId: string }>('Target.attachToTarget', {
    targetId,
    flatten: true,
  }));
  await vi.waitFor(async () => expect(await inPage('document.title')).toBe('ready'));
});

afterAll(async () => {
  await host?.stop();
  rmSync(scratch, { recursive: true, force: true, maxRetries: 5 });
});

test('the page reaches the host through its bridge', async () => {
  expect(await inPage('zx.version')).toMatch(/^\d+\.\d+\.\d+$/);
  const [path, same] = await inPage<[string, boolean]>(`(async () => {
    const film = new Uint8Array(9_000_000).map((_, i) => i);
    const path = await zx.writeTemp('.mp4', film);
    const back = await zx.readFile(path);
    return [path, back.length === film.length && back.every((byte, i) => byte === film[i])];
  })()`);
  expect(path.startsWith(host.tempFolder)).toBe(true);
  expect(same).toBe(true);
});

test('the page learns where a file lies, and reaches the clipboard', async () => {
  const film = join(scratch, 'zażółć.mp4');
  writeFileSync(film, 'film');
  await inPage(`document.body.append(Object.assign(document.createElement('input'), { type: 'file' }))`);
  const { result } = await host.browser.send<{ result: { objectId: string } }>(
    'Runtime.evaluate',
    { expression: `document.querySelector('input')` },
    session,
  );
  await host.browser.send('DOM.setFileInputFiles', { files: [film], objectId: result.objectId }, session);
  expect(await inPage(`zx.pathOfFile(document.querySelector('input').files[0])`)).toBe(film);
  expect(await inPage(`zx.pathOfFile(new File([], 'drawn.png'))`)).toBe('');
  // Full screen uses up the last click, as some seconds do.
  await inPage(`document.body.requestFullscreen().then(() => document.exitFullscreen(), () => {})`);
  expect(await inPage(`zx.clipText('film')`)).toBe(true);
});

test('the diagnostics know the program, the browser and ffmpeg', async () => {
  const info = await inPage<HostDiagnostics>('zx.diagInfo()');
  expect(info).toMatchObject({
    wersjaApp: await inPage('zx.version'),
    shell: expect.stringMatching(/^\w+\/\d+\./),
    engine: expect.stringMatching(/^\d+\./),
    runtime: process.versions.node,
    katalogTymczasowy: host.tempFolder,
    flagi: expect.stringContaining('WebRtcAllowWgcScreenCapturer'),
    gpu: { webgl: expect.any(String) },
    ffmpeg: { blad: null, svtav1: true, filtry: { brak: [], zrodlo: '-filters', naglowek: '' } },
  });
  expect(info.ffmpeg.wersja).toMatch(/^\S*\d/);
  expect(info.ffmpeg.filtry!.n).toBeGreaterThan(50);
  await vi.waitFor(async () =>
    expect((await inPage<HostDiagnostics>('zx.diagInfo()')).skroty.map(({ co }) => co)).toEqual([
      'screen',
      'voice',
    ]),
  );
});

test('failures arrive with their own message', async () => {
  const message = (call: string) => inPage(`${call}.then(() => 'done', (error) => error.message)`);
  const address = 'http://127.0.0.1/film.mp4';
  expect(await message(`zx.convert("${address}")`)).toBe(`ścieżka musi być pełna: ${address}`);
  expect(await message('zx.readFile("relative.mp4")')).toBe('ścieżka musi być pełna: relative.mp4');
});

test('the window is in front when the browser asks in it what to record', async () => {
  const focus = vi.spyOn(host.window, 'restoreAndFocus');
  expect(await inPage('zx.captureSources()')).toEqual([]);
  expect(focus).toHaveBeenCalledOnce();
  focus.mockRestore();
});

test('a second start brings the first window to the front and ends', async () => {
  const focus = vi.spyOn(host.window, 'restoreAndFocus');
  await expect(startHost(options)).rejects.toThrow(AlreadyRunning);
  await vi.waitFor(() => expect(focus).toHaveBeenCalledOnce());
  expect(await inPage('zx.version')).toBeTruthy();
});

test('a page that comes back after a crash finds no export of the one before', async () => {
  void exportJob.start(['-f', 'image2pipe', '-i', '-', join(scratch, 'film.mp4')]);
  host.browser.send('Page.crash', {}, session).catch(() => {});
  await vi.waitFor(() => expect(exportJob.isRunning()).toBe(false));
  // Until a page is taken for one that the user has touched, it closes without a question.
  const isReady = () => inPage(`document.title === 'ready' && navigator.userActivation.hasBeenActive`);
  await vi.waitFor(async () => expect(await isReady()).toBe(true));
});

test('the window closes only when the editor agrees, and leaves everything stored', async () => {
  let ended = false;
  void host.ended.then(() => (ended = true));
  const pressClose = async (answers: string[]) => {
    await inPage(`answers.push(...${JSON.stringify(answers)})`);
    host.browser.send('Page.close', {}, session).catch(() => {});
  };
  await pressClose(['asking', 'cancel']);
  await vi.waitFor(async () => expect(await inPage('answers.length')).toBe(0));
  await inPage('zx.recoverySave("{}", null, "Holiday")');
  expect(ended).toBe(false);

  await pressClose(['close']);
  await host.ended;
  expect(readFileSync(join(options.data!, 'odzyskiwanie.json'), 'utf8')).toContain('Holiday');
  await expect(fetch(host.origin)).rejects.toThrow();
});
