// Keys that work while another program has the focus: the browser grabs them for a small extension of ours.
import { createHash } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { writeFileSafely } from '../safe-write';
import type { Browser, LocalServer, ShortcutResult, ShortcutWish } from '../types';

/** Any text will do: the browser derives the extension's id from it. */
const KEY = Buffer.from('Tavelo recording shortcuts').toString('base64');
const EXTENSION_ID = createHash('sha256')
  .update(Buffer.from(KEY, 'base64'))
  .digest('hex')
  .slice(0, 32)
  .replace(/./g, (digit) => String.fromCharCode(97 + parseInt(digit, 16)));

/** The worker may take this long to start on a busy machine, in ms. */
const WORKER_LIMIT = 30_000;

const extensionFolder = (profile: string) => join(profile, 'Tavelo shortcuts');

const manifest = (list: ShortcutWish[]) => ({
  manifest_version: 3,
  name: 'Tavelo',
  version: '1',
  key: KEY,
  background: { service_worker: 'worker.js' },
  host_permissions: ['http://127.0.0.1/*'],
  commands: Object.fromEntries(list.map(({ kind }) => [kind, { description: kind, global: true }])),
});

// The browser keeps this script from start to start, so what changes stands in a file of its own.
const WORKER = `\
chrome.commands.onCommand.addListener(async (kind) => {
  const { port, keySecret } = await (await fetch('host.json')).json();
  await fetch('http://127.0.0.1:' + port + '/key?' + kind, {
    method: 'POST',
    headers: { Authorization: 'Bearer ' + keySecret },
  });
});
`;

/** The browser's own record of the keys; a manifest may ask only for a few that nobody wants. */
export function withShortcuts(preferences: any, list: ShortcutWish[], platform = process.platform): object {
  const [prefix, control] =
    platform === 'darwin' ? ['mac', 'Command'] : [platform === 'win32' ? 'windows' : 'linux', 'Ctrl'];
  const others = Object.entries<any>(preferences.extensions?.commands ?? {}).filter(
    ([, command]) => command.extension !== EXTENSION_ID,
  );
  const ours = list.map(({ accel, kind }) => [
    `${prefix}:${accel.replace('CommandOrControl', control)}`,
    { command_name: kind, extension: EXTENSION_ID, global: true },
  ]);
  return {
    ...preferences,
    extensions: { ...preferences.extensions, commands: Object.fromEntries([...others, ...ours]) },
  };
}

/** Must run before the browser starts: it reads these files only then. */
export async function prepareShortcuts(
  profile: string,
  list: ShortcutWish[],
  { port, keySecret }: Pick<LocalServer, 'port' | 'keySecret'>,
): Promise<void> {
  const folder = extensionFolder(profile);
  await mkdir(folder, { recursive: true, mode: 0o700 });
  await writeFile(join(folder, 'manifest.json'), JSON.stringify(manifest(list)));
  await writeFile(join(folder, 'worker.js'), WORKER);
  await writeFile(join(folder, 'host.json'), JSON.stringify({ port, keySecret }));

  const file = join(profile, 'Default', 'Preferences');
  let preferences = {};
  try {
    preferences = JSON.parse(await readFile(file, 'utf8'));
  } catch {
    // A first start, or a file that the browser would throw away too.
  }
  await mkdir(join(profile, 'Default'), { recursive: true, mode: 0o700 });
  await writeFileSafely(file, JSON.stringify(withShortcuts(preferences, list)));
}

/** Kinds of the shortcuts that have a key. */
async function boundKinds(browser: Browser): Promise<string[]> {
  const url = `chrome-extension://${EXTENSION_ID}/worker.js`;
  for (const start = Date.now(); Date.now() - start < WORKER_LIMIT; await sleep(50)) {
    const { targetInfos } = await browser.send<{ targetInfos: any[] }>('Target.getTargets');
    const target = targetInfos.find((target) => target.url === url);
    if (!target) continue;
    const { sessionId } = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
      targetId: target.targetId,
      flatten: true,
    });
    const expression =
      'chrome.commands.getAll().then((all) => all.filter((c) => c.shortcut).map((c) => c.name))';
    const { result } = await browser.send<{ result: { value?: string[] } }>(
      'Runtime.evaluate',
      { expression, awaitPromise: true, returnByValue: true },
      sessionId,
    );
    await browser.send('Target.detachFromTarget', { sessionId });
    // Undefined while the worker is still starting.
    if (result.value) return result.value;
  }
  return [];
}

/** Takes the list that `prepareShortcuts` had. Whether another program holds a key can't be known. */
export async function loadShortcuts(
  browser: Browser,
  profile: string,
  list: ShortcutWish[],
): Promise<ShortcutResult[]> {
  try {
    await browser.send('Extensions.loadUnpacked', { path: extensionFolder(profile) });
    const bound = await boundKinds(browser);
    return list.map(({ accel, kind }) => ({ accel, ok: bound.includes(kind), error: null }));
  } catch (error) {
    return list.map(({ accel }) => ({ accel, ok: false, error: (error as Error).message }));
  }
}
