import { chmodSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { systemShell } from './shell';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-shell-'));
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test.runIf(process.platform === 'linux')('only folders and allowed addresses are opened', async () => {
  const log = join(folder, 'log');
  const program = (name: string, script: string) => {
    writeFileSync(join(folder, name), `#!/bin/sh\n${script}\n`);
    chmodSync(join(folder, name), 0o755);
  };
  program('xdg-open', `echo "open $1" >> '${log}'`);
  program('dbus-send', 'exit 1');
  program('gio', `echo "$1 $2" >> '${log}'; exit 2`);
  vi.stubEnv('PATH', folder);
  const films = join(folder, 'Filmy, 2026');
  const script = join(films, 'run.sh');
  mkdirSync(films);
  writeFileSync(script, '');

  const shell = systemShell((address) => address.startsWith('https://ok.example/'));
  const refused = [script, 'desktop', '', join(folder, 'none')];
  for (const path of refused) expect(await shell.openFolder(path), path).toBe(false);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(shell.openExternal('http://ok.example/')).toBe(false);
  expect(warn).toHaveBeenCalledWith('zablokowany adres zewnętrzny:', 'http://ok.example/');
  shell.showItem(join(folder, 'none'));
  expect(existsSync(log)).toBe(false);

  const lines = () => readFileSync(log, 'utf8').trim().split('\n');
  expect(await shell.openFolder(films)).toBe(true);
  expect(lines()).toEqual([`open ${films}`]);
  // Without a file manager that can select the item, its folder opens.
  shell.showItem(script);
  await vi.waitFor(() => expect(lines()).toEqual([`open ${films}`, `open ${films}`]));
  expect(shell.openExternal('https://ok.example/a')).toBe(true);
  await vi.waitFor(() => expect(lines()[2]).toBe('open https://ok.example/a'));
  await expect(shell.trash(script)).rejects.toThrow('run.sh');
  expect(lines()[3]).toBe(`trash ${script}`);
});
