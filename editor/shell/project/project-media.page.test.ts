import { expect, test, vi } from 'vitest';
import type { HostApi } from '../../../common/bridge';
import { I18N } from '../../i18n/i18n';
import { isAsKnown } from '../../jobs/changed-files';
import { S } from '../../model/s';
import { readEntries, restoreMedia } from './project-media';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  fileExists: vi.fn<HostApi['fileExists']>(async (path) => path.startsWith('/tmp/new')),
  fileKeys: vi.fn<HostApi['fileKeys']>(async (paths) =>
    paths.map((path) => (path.startsWith('/tmp/new') ? path : '')),
  ),
  probe: vi.fn<HostApi['probe']>(async () => null),
  audioPeaks: vi.fn<HostApi['audioPeaks']>(async () => null),
  writeTemp: vi.fn<HostApi['writeTemp']>(async (ending) => `/tmp/new${ending}`),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

test('built-in sounds are made anew, since their files were temporary', async () => {
  document.body.innerHTML = '<div id="toast"></div>';
  I18N.lang = 'es';
  S.newProject();
  const entry = { type: 'audio', path: '/tmp/gone.wav', duration: 1 };
  await restoreMedia(
    readEntries([
      { ...entry, id: 'a', sfxId: 'ding', name: '🔊 Ding' },
      { ...entry, id: 'b', sfxId: 'from-a-later-version', name: '🔊 Zap' },
    ]),
    null,
  );
  expect(S.media.map(({ id, path, name, sfxId, missing }) => [id, path, name, sfxId, !!missing])).toEqual([
    ['a', '/tmp/new.wav', '🔊 Campanilla', 'ding', false],
    // Stays, so that the next save doesn't lose it.
    ['b', '/tmp/gone.wav', '🔊 Zap', 'from-a-later-version', true],
  ]);
  expect(document.getElementById('toast')!.textContent).toBe('No se pudo recuperar el efecto: 🔊 Zap');
  // 1.4 s in stereo behind the header.
  expect(host.writeTemp.mock.calls.map(([, data]) => data.byteLength)).toEqual([44 + 1.4 * 48_000 * 4]);
});

test('a film that nobody can read is missing until it changes, and keeps its length; a sound stays', async () => {
  S.newProject();
  await restoreMedia(
    readEntries([
      { id: 'a', type: 'video', path: '/tmp/new.mp4', duration: 77 },
      { id: 'b', type: 'audio', path: '/tmp/new.wav', duration: 33 },
    ]),
    null,
  );
  expect(S.media.map(({ duration, missing, _key }) => [duration, missing, _key])).toEqual([
    [77, true, '/tmp/new.mp4'],
    [33, undefined, '/tmp/new.wav'],
  ]);
});

test('a film whose drive answers again before the project is open comes back', async () => {
  S.newProject();
  host.fileExists.mockResolvedValueOnce(false);
  await restoreMedia(readEntries([{ id: 'a', type: 'video', path: '/tmp/new.mp4', duration: 77 }]), null);
  expect(S.media[0]).toMatchObject({ duration: 77, missing: true });
  expect(isAsKnown(S.media[0], '/tmp/new.mp4')).toBe(false);
});

test('unsaved work of a project on a silent drive waits for that only once', async () => {
  S.newProject();
  let giveUp!: () => void;
  const silence = new Promise<boolean>((answer) => (giveUp = () => answer(false)));
  host.fileExists.mockClear().mockReturnValue(silence);
  const entries = readEntries([{ id: 'a', type: 'video', path: '/drive/films/a.mp4' }]);
  const restored = restoreMedia(entries, '/drive/projects/Trip.ludra');
  const asked = host.fileExists.mock.calls.length;
  giveUp();
  await restored;
  expect([S.media[0].missing, host.fileExists.mock.calls.length]).toEqual([true, asked]);
});
