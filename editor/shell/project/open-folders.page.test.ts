import { beforeEach, expect, test, vi } from 'vitest';
import type { HostApi } from '../../../common/bridge';
import { settings } from '../../base/settings/settings';
import { openExportFolder } from './open-folders';

const host = vi.hoisted(() => ({
  openFolder: vi.fn<HostApi['openFolder']>(),
  pickFolder: vi.fn<HostApi['pickFolder']>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

beforeEach(() => {
  document.body.innerHTML = '<input id="expDir"><p id="toast"></p>';
});

test('an export folder that has gone is named, and another one takes its place', async () => {
  settings.setItem('zx-export-dir', '/gone');
  host.openFolder.mockImplementation(async (path) => path !== '/gone');
  host.pickFolder.mockResolvedValueOnce(null).mockResolvedValueOnce('/films');
  await openExportFolder();
  expect(document.getElementById('toast')!.textContent).toBe('Export folder no longer exists: /gone');
  expect(settings.getItem('zx-export-dir')).toBe('/gone');

  await openExportFolder();
  expect(settings.getItem('zx-export-dir')).toBe('/films');
  expect((document.getElementById('expDir') as HTMLInputElement).value).toBe('/films');
  expect(host.openFolder.mock.lastCall).toEqual(['/films']);
  await openExportFolder();
  expect(host.pickFolder).toHaveBeenCalledTimes(2);
});
