import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startBrowser } from '../browser/browser';
import { loadShortcuts, prepareShortcuts, withShortcuts } from './shortcuts';

const list = [
  { accel: 'CommandOrControl+Shift+R', kind: 'screen' },
  { accel: 'CommandOrControl+Shift+L', kind: 'voice' },
];

test('keys are merged into the browser’s settings, and old keys of ours go', () => {
  const others = { 'linux:Ctrl+B': { command_name: 'b', extension: 'other', global: false } };
  const before = { zoom: 1, extensions: { pinned: [], commands: others } };
  const once: any = withShortcuts(before, [{ accel: 'CommandOrControl+Shift+9', kind: 'screen' }], 'linux');
  const twice: any = withShortcuts(once, list, 'linux');
  expect(Object.keys(twice.extensions.commands)).toEqual([
    'linux:Ctrl+B',
    'linux:Ctrl+Shift+R',
    'linux:Ctrl+Shift+L',
  ]);
  expect(twice).toMatchObject({ zoom: 1, extensions: { pinned: [], commands: others } });
  const mac: any = withShortcuts({}, list, 'darwin');
  expect(Object.keys(mac.extensions.commands)[0]).toBe('mac:Command+Shift+R');
});

test('the browser takes the keys, and at each start a pressed one reaches the new host', async () => {
  const profile = mkdtempSync(join(tmpdir(), 'tavelo-shortcuts-'));
  mkdirSync(join(profile, 'Default'));
  writeFileSync(join(profile, 'Default', 'Preferences'), '{"intl":{"accept_languages":"pl"}}');
  for (const keySecret of ['first', 'second']) {
    const server = createServer((_, response) => response.end()).listen(0, '127.0.0.1');
    await once(server, 'listening');
    await prepareShortcuts(profile, list, { port: (server.address() as AddressInfo).port, keySecret });

    const browser = await startBrowser({ url: 'about:blank', profile, headless: true });
    expect(await loadShortcuts(browser, profile, list)).toEqual(
      list.map(({ accel }) => ({ accel, ok: true, error: null })),
    );
    const { targetInfos } = await browser.send<any>('Target.getTargets');
    const { targetId } = targetInfos.find((target: any) => target.type === 'service_worker');
    const { sessionId } = await browser.send<any>('Target.attachToTarget', { targetId, flatten: true });
    const expression = `chrome.commands.onCommand.dispatch('voice')`;
    const pressed = once(server, 'request');
    await browser.send('Runtime.evaluate', { expression }, sessionId);
    const [{ method, url, headers }] = await pressed;
    expect([method, url, headers.authorization]).toEqual(['POST', '/key?voice', `Bearer ${keySecret}`]);
    await browser.end();
    server.close();
  }
  expect(readFileSync(join(profile, 'Default', 'Preferences'), 'utf8')).toContain('"accept_languages":"pl"');
  rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
});
