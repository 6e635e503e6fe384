import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { startBrowser } from './browser';
import * as finder from './find-browser';

vi.mock('./find-browser', { spy: true });

const profile = mkdtempSync(join(tmpdir(), 'tavelo-browser-'));
afterEach(() => vi.unstubAllEnvs());
afterAll(() => rmSync(profile, { recursive: true, force: true, maxRetries: 5 }));
const options = { url: 'about:blank', profile, headless: true };

const found = (...programs: string[]) => vi.mocked(finder.findBrowsers).mockReturnValueOnce(programs);

test('says what to install when there is no browser, and why one does not start', async () => {
  found();
  await expect(startBrowser(options)).rejects.toThrow(
    /^No Chromium-family browser was found; please install /,
  );
  found('/nowhere/chromium');
  await expect(startBrowser(options)).rejects.toThrow('The browser /nowhere/chromium did not start.');
  found(process.execPath);
  await expect(startBrowser(options)).rejects.toThrow(/ did not start\.\n.*: bad option: --/);
});

const onLinux = test.runIf(process.platform === 'linux');

onLinux('says that a display does not answer', async () => {
  vi.stubEnv('DISPLAY', ':4711');
  await expect(startBrowser({ ...options, headless: false })).rejects.toThrow(
    'The display :4711 does not answer',
  );
});

onLinux('passes over a browser that is too old', async () => {
  const old = join(profile, 'old-browser');
  const answer = `JSON.stringify({ id, result: { product: 'Chrome/120.0.6099.224' } }) + '\\0'`;
  const script = `#!${process.execPath}
const { createReadStream, writeSync } = require('node:fs');
createReadStream('', { fd: 3 }).on('data', (message) => {
  const { id, method } = JSON.parse(String(message).split('\\0')[0]);
  if (method === 'Browser.close') process.exit();
  writeSync(4, ${answer});
});`;
  writeFileSync(old, script, { mode: 0o755 });
  found(old);
  await expect(startBrowser(options)).rejects.toThrow(
    /old-browser has version 120, but .* needs \d+ or newer/,
  );
  found(old, finder.findBrowser()!);
  const browser = await startBrowser(options);
  const { product } = await browser.send<{ product: string }>('Browser.getVersion');
  expect(product).not.toContain('Chrome/120.');
  await browser.end();
});

onLinux('a lock left under an earlier name of the computer does not count', async () => {
  symlinkSync('old-name-1', join(profile, 'SingletonLock'));
  const browser = await startBrowser(options);
  await browser.end();
});

test('requests fail with the browser’s own words, and with "closed" once it has gone', async () => {
  const browser = await startBrowser(options);
  await expect(browser.send('No.such')).rejects.toThrow("'No.such' wasn't found");
  const { targetInfos } = await browser.send<any>('Target.getTargets');
  const { targetId } = targetInfos.find((target: any) => target.type === 'page');
  const { sessionId } = await browser.send<any>('Target.attachToTarget', { targetId, flatten: true });
  const never = browser.send(
    'Runtime.evaluate',
    { expression: 'new Promise(() => {})', awaitPromise: true },
    sessionId,
  );
  const refused = expect(never).rejects.toThrow('closed');
  await browser.send('Target.detachFromTarget', { sessionId });
  await refused;
  await browser.end();
  await browser.ended;
  await expect(browser.send('Browser.getVersion')).rejects.toThrow('closed');
  await browser.end();
});
