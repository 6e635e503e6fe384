import { expect, onTestFinished, test, vi } from 'vitest';
import type { HostApi } from '../../../common/bridge';
import { settings } from '../../base/settings/settings';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { askForServers } from './foreign-servers';
import { entryOf, readEntries, restoreMedia } from './project-media';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  confirmLoss: vi.fn<HostApi['confirmLoss']>(async (question) => question.includes('“nas”')),
  fileExists: vi.fn<HostApi['fileExists']>(async () => false),
  fileKeys: vi.fn<HostApi['fileKeys']>(async (paths) => paths.map(() => '')),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

const FILES = [
  'C:\\film.mp4',
  'Z:\\film.mp4',
  String.raw`\\home\films\a.mp4`,
  String.raw`\\NAS\films\b.mp4`,
  '//evil/share/c.mp4',
  String.raw`\\?\UNC\evil\share\d.mp4`,
];

test('no server that the user does not want hears of a project', async () => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue('Win32');
  onTestFinished(() => void vi.restoreAllMocks());
  document.body.innerHTML = '<div id="toast"></div>';
  S.newProject();
  const { project } = S;
  const file = { path: String.raw`\\evil\share\work.mp4`, srcIn: 0, srcDur: 1 };
  const clip: Clip = { ...S.makeClip(null, 0, 1), reversed: true, reverse: file };
  project.tracks[0].clips.push(clip);
  const stored = FILES.map((path, i) => ({ id: `${i}`, path, type: 'video' }));
  const disc = {
    id: 'disc',
    path: 'C:\\disc.mp4',
    dvd: { files: ['//evil/disc/VTS_01_1.VOB'], title: null },
  };
  const entries = readEntries([...stored, disc]);
  await askForServers(project, entries, String.raw`\\home\projects\a.ludra`);
  await restoreMedia(entries, null);

  const asked = host.confirmLoss.mock.calls.map(([question]) => /“(.*)”/.exec(question)![1]);
  expect(asked).toEqual(['nas', 'evil']);
  const looked = [...host.fileExists.mock.calls, ...host.fileKeys.mock.calls].flat(2);
  expect(looked).toEqual(expect.arrayContaining(FILES.slice(0, 4)));
  expect(looked.filter((path) => /^[\\/]{2}.*evil/.test(path))).toEqual([]);
  expect(clip.reverse!.path).toBe('');
  // The next save must not lose where they are.
  expect(S.media.map((item) => entryOf(item).path)).toEqual([...FILES, disc.path]);
  expect(S.media.map((item) => entryOf(item).dvd?.files)).toContainEqual(disc.dvd.files);

  await askForServers(project, readEntries(stored.slice(0, 4)), null);
  expect(host.confirmLoss.mock.calls).toHaveLength(3);
  expect(settings.getItem('zx-servers')).toBe('["nas"]');
});
