import { mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { startBrowser } from './browser';
import * as finder from './find-browser';

vi.mock('./find-browser', { spy: true });

const profile = mkdtempSync(join(tmpdir(), 'tavelo-browser-'));
afterAll(() => rmSync(profile, { recursive: true, force: true, maxRetries: 5 }));
const options = { url: 'about:blank', profile, headless: true };

test('says what to install when there is no browser, and which one does not start', async () => {
  vi.mocked(finder.findBrowser).mockReturnValueOnce(undefined);
  await expect(startBrowser(options)).rejects.toThrow(
    /^No Chromium-family browser was found; please install /,
  );
  for (const program of ['/nowhere/chromium', process.execPath]) {
    vi.mocked(finder.findBrowser).mockReturnValueOnce(program);
    await expect(startBrowser(options)).rejects.toThrow(`The browser ${program} did not start.`);
  }
});

test.runIf(process.platform === 'linux')(
  'a lock left under an earlier name of the computer does not count',
  async () => {
    symlinkSync('old-name-1', join(profile, 'SingletonLock'));
    const browser = await startBrowser(options);
    await browser.end();
  },
);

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
