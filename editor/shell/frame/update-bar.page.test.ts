import { beforeEach, expect, test, vi } from 'vitest';
import type { HostApi, UpdateState } from '../../../common/bridge';
import notices from '../../base/window/notices.html?raw';
import { I18N, setLang } from '../../i18n/i18n';
import about from '../windows/about-dialog.html?raw';
import { App } from '../app';
import { wireUpdates } from './update-bar';
import topbar from './topbar.html?raw';

const host = vi.hoisted(() => ({
  setLang: () => {},
  on: vi.fn<HostApi['on']>(),
  updateState: vi.fn<HostApi['updateState']>(),
  updateCheck: vi.fn<HostApi['updateCheck']>(),
  updateInstall: vi.fn<HostApi['updateInstall']>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

const find = (id: string): HTMLElement => document.getElementById(id)!;
const answer = (): string => find('updateCheckMsg').textContent;

function push(state: Partial<UpdateState>): void {
  const [, listener] = host.on.mock.lastCall!;
  listener({ status: 'idle', version: '0.30.0', percent: 0, error: null, silent: true, ...state } as never);
}

/** What the user reads in the bar, and the buttons beside it; nothing when it is hidden. */
function bar(): string[] {
  if (find('updateBar').hidden) return [];
  const buttons = [...find('updateBar').querySelectorAll<HTMLElement>('.btn:not([hidden])')];
  return [find('updateMsg').textContent, ...buttons.map((button) => button.textContent)];
}

beforeEach(() => {
  document.body.innerHTML = topbar + about + notices;
  I18N.apply();
  App.version = '0.29.0';
  App._updateDismissed = false;
  host.updateState.mockRejectedValue(new Error('gone'));
  wireUpdates();
});

test.each<[Partial<UpdateState>, string[]]>([
  [{ status: 'checking' }, []],
  [{ status: 'error' }, []],
  [{ status: 'available' }, ['Version 0.30.0 is available.', 'Download']],
  [{ status: 'downloading', percent: 41, attempt: 1 }, ['Downloading update… 41%']],
  [
    { status: 'downloading', percent: 41, attempt: 2, maxAttempts: 5 },
    ['Downloading update… 41% (attempt 2 of 5)'],
  ],
  [
    { status: 'downloading', attempt: 2, maxAttempts: 5, retryIn: 3 },
    ['Connection dropped — retrying the download in 3 s (attempt 2 of 5)…'],
  ],
  [
    { status: 'downloadFailed' },
    ["Couldn't download version 0.30.0 — the connection dropped several times.", 'Try again'],
  ],
  [{ status: 'downloaded' }, ['Version 0.30.0 is ready to install.', 'Install and restart']],
])('the bar shows %o', (state, shown) => {
  push(state);
  expect(bar()).toEqual(shown);
  expect(answer()).toBe('');
});

test('a hidden bar comes back only for who asks, in the language of the window', async () => {
  push({ status: 'available' });
  find('updateDismiss').click();
  push({ status: 'downloading', percent: 50 });
  expect(bar()).toEqual([]);

  host.updateCheck.mockResolvedValueOnce(true);
  find('btnCheckUpdate').click();
  expect(answer()).toBe('Checking…');
  push({ status: 'current', silent: false });
  expect([answer(), ...bar()]).toEqual(['You have the latest version (0.29.0).']);
  push({ status: 'available', silent: false });
  expect(answer()).toBe('Version 0.30.0 is available — see the bar at the top of the window.');
  setLang('es');
  expect(bar()).toEqual(['La versión 0.30.0 está disponible.', 'Descargar']);
  expect(answer()).toMatch('La versión 0.30.0 está disponible');
});

test('a check and an installation that can not start are answered', async () => {
  host.updateCheck.mockResolvedValueOnce(false);
  find('btnCheckUpdate').click();
  await expect.poll(answer).toBe('Updates only work in the installed version.');
  expect((find('btnCheckUpdate') as HTMLButtonElement).disabled).toBe(false);

  const notice = () => find('toast').textContent;
  host.updateInstall.mockResolvedValueOnce('busy').mockRejectedValueOnce(new Error('gone'));
  find('updateInstall').click();
  await expect.poll(notice).toMatch('Export in progress');
  find('updateInstall').click();
  await expect.poll(notice).toMatch('Could not start the installer');
});
