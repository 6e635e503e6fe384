import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { Recent } from '../../base/settings/recent';
import { settings } from '../../base/settings/settings';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { SFX } from '../../sound/sfx/sfx';
import { preview as previewFile } from '../folders/folder-sounds';
import { MY_KEY, myList } from './my-sfx';
import html from './sfx-pane.html?raw';
import { addMyFiles, SfxPane } from './sfx-pane';
import { preview } from './sfx-preview';
import { UserFolders } from '../folders/user-folders';

vi.spyOn(zx, 'writeTemp').mockResolvedValue('/tmp/new.wav');
vi.spyOn(zx, 'probe').mockResolvedValue(null);
const openMedia = vi.spyOn(zx, 'openMedia');
const fileExists = vi.spyOn(zx, 'fileExists');
vi.spyOn(Media, 'importPath').mockImplementation(async (path) => {
  const item = { id: path, path, type: 'audio', duration: 3 } as MediaItem;
  S.media.push(item);
  return item;
});

const find = (selector: string): HTMLElement => document.querySelector<HTMLElement>(selector)!;
const texts = (selector: string): string[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const notice = (): string => find('#toast').textContent;
const tile = (sound: string): HTMLElement => find(`.sound-tile:has([data-sound="${sound}"])`);
const playing = (): string[] =>
  [...document.querySelectorAll<HTMLElement>('.playing')].map(({ dataset }) => dataset.sound!);

beforeEach(() => {
  document.body.innerHTML = `${html}<div id="toast"></div>`;
  for (const key of [MY_KEY, 'zx-lib-collapsed']) settings.removeItem(key);
  Recent.clear();
  UserFolders._sfxFilter = '';
  fileExists.mockResolvedValue(true);
  film('video', 'audio 0-5', 'audio');
  SfxPane.init();
  SfxPane.renderList();
});

async function choose(...paths: string[]): Promise<void> {
  openMedia.mockResolvedValueOnce(paths);
  await addMyFiles();
}

test.each([
  ['pl', '0,2 s', '🔁 8,0 s'],
  ['en', '0.2 s', '🔁 8.0 s'],
  ['es', '0,2 s', '🔁 8,0 s'],
] as const)('in "%s" every effect has its length', (lang, ...lengths) => {
  I18N.lang = lang;
  SfxPane.renderList();
  expect(texts('.sound-tile')).toHaveLength(44);
  expect(texts('.sound-tile .num').filter((text) => !/^(🔁 )?\d[.,]\d s$/.test(text))).toEqual([]);
  expect([tile('beep'), tile('rain')].map((one) => one.querySelector('.num')!.textContent)).toEqual(lengths);
});

test('a click puts the effect at the playhead, on a track that is free there', async () => {
  S.playhead = 4;
  tile('ding').click();
  S.playhead = 0;
  await vi.waitFor(() => expect(notice()).toBe('🔊 Added effect Ding to the timeline'));
  expect(written()).toEqual(['video', 'audio 0-5', 'audio 4-7']);
  tile('rain').click();
  await vi.waitFor(() => expect(notice()).toMatch(/^🔁 Added background Rain — line up/));
  expect(Recent.get('sfx')).toEqual(['rain', 'ding']);
  SfxPane.renderList();
  expect(texts('.sound-tile:has(.tile-fav) .tile-name')).toEqual(['Rain', 'Ding']);
});

test('an effect that comes during an export is placed after it', async () => {
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  tile('beep').click();
  await vi.waitFor(() => expect(S.media.some(({ sfxId }) => sfxId === 'beep')).toBe(true));
  await new Promise((later) => setTimeout(later));
  expect(written()).toEqual(['video', 'audio 0-5', 'audio']);
  exporting.mockRestore();
  await vi.waitFor(() => expect(written()).toEqual(['video', 'audio 0-5', 'audio 0-3']));
});

test('never are two sounds heard at once, however slowly they come', async () => {
  const start = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause');
  const buffer = new AudioBuffer({ length: 48_000, sampleRate: 48_000 });
  const answers: (() => void)[] = [];
  vi.spyOn(SFX, 'render').mockImplementation(
    () => new Promise((resolve) => answers.push(() => resolve(buffer))),
  );
  await choose('/a.mp3');
  const previews = ['ding', 'rain', 'ding'].map((id) => preview(id));
  expect(playing()).toEqual(['ding']);
  for (const answer of answers) answer();
  await Promise.all(previews);
  expect(start).toHaveBeenCalledOnce();

  tile('my:/a.mp3').querySelector<HTMLElement>('.play')!.click();
  expect([playing(), SfxPane._previewSrc]).toEqual([['my:/a.mp3'], null]);
  const button = document.createElement('button');
  previewFile('/b.mp3', button);
  expect([playing(), pause.mock.calls.length]).toEqual([[], 1]);
  previewFile('/b.mp3', button);
  vi.mocked(SFX.render).mockRestore();
});

test('own files stay in the list, newest first, and their names are no markup', async () => {
  await choose('/film.mp4');
  expect(notice()).toContain('accepts sound files only');
  await choose('/<b>old.mp3', '/film.mp4', '/new.take.WAV');
  expect(notice()).toBe('Added to “My SFX”: 2');
  await choose('/new.take.WAV', '/film.mp4', '/<b>old.mp3');
  expect(notice()).toContain('accepts sound files only');
  await choose('/new.take.WAV');
  expect(notice()).toBe('Those sounds are already in “My SFX”');
  const names = (): string[] => texts('.sec .tile-name');
  expect(names()).toEqual(['new.take', '<b>old']);
  expect(find('[data-sec="mySfx"]').classList.contains('closed')).toBe(false);

  tile('my:/new.take.WAV').click();
  await vi.waitFor(() => expect(written()).toEqual(['video', 'audio 0-5', 'audio 0-3']));
  // It didn't say how long it is before.
  expect(myList().map(({ dur }) => dur)).toEqual([3, 0]);
  find('.sec .remove').click();
  expect([names(), written()]).toEqual([['<b>old'], ['video', 'audio 0-5', 'audio 0-3']]);

  await choose(...Array.from({ length: 62 }, (_, i) => `/${i}.mp3`));
  expect([names().length, names()[0], names().at(-1)]).toEqual([60, '61', '2']);
});

test('an own file that is gone is marked, and not inserted', async () => {
  await choose('/a.mp3');
  const [gone] = [tile('my:/a.mp3')];
  fileExists.mockResolvedValue(false);
  gone.click();
  await vi.waitFor(() => expect(gone.classList.contains('missing')).toBe(true));
  expect([notice(), written()]).toEqual(['File not found: /a.mp3', ['video', 'audio 0-5', 'audio']]);
});

test.each(['{', '{}', '[3, {"path": 3}, null, "x"]'])('the damaged list %s does no harm', (stored) => {
  settings.setItem(MY_KEY, stored);
  SfxPane.renderList();
  expect(myList()).toEqual([]);
});

test('the search finds names, descriptions and categories', async () => {
  await choose('/my bell.mp3');
  const search = async (text: string, found: string[]): Promise<void> => {
    (find('#sfxSearch') as HTMLInputElement).value = text;
    find('#sfxSearch').dispatchEvent(new Event('input'));
    await vi.waitFor(() => expect(texts('.tile-name')).toEqual(found));
  };
  await search(' BELL', ['my bell', 'Ding', 'Chime', 'Magic sparkle', 'Cash register (ka-ching)']);
  await search('<i>', []);
  expect(texts('.empty')).toEqual(['No results for "<i>"']);
});
