import { beforeEach, expect, test, vi } from 'vitest';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { browserDropInfo, importFromBrowser } from './browser-pictures';
import { sniffImage } from './picture-bytes';

const WIDE = '<svg xmlns="http://www.w3.org/2000/svg" width="9000" height="2"><text>ą</text></svg>';
const PNG =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
const bytes = (text: string) => new TextEncoder().encode(text);
const notice = () => document.getElementById('toast')!.textContent;

const save = vi.spyOn(zx, 'saveRecording');
const fetchImage = vi.spyOn(zx, 'fetchImage');
vi.spyOn(zx, 'writeTemp').mockImplementation(async (_, drawing) =>
  URL.createObjectURL(new Blob([drawing as Uint8Array<ArrayBuffer>], { type: 'image/svg+xml' })),
);
vi.spyOn(U, 'toFileURL').mockImplementation((path) => path);
vi.spyOn(Media, 'importPath').mockImplementation(async (path) => ({ path }) as MediaItem);

beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div>';
  S.newProject();
  save.mockReset().mockImplementation(async ({ base, ext }) => `/${base}${ext}`);
  fetchImage.mockReset().mockRejectedValue(new Error('HTTP 404'));
});

const savedBytes = () => save.mock.lastCall![0] as { data: Uint8Array<ArrayBuffer> };

test.each([
  [
    'the pictures of the page first',
    {
      'text/html': `<a href="http://x/page"><img alt=">" src='http://x/a?b&amp;c'></a><IMG SRC="${PNG}"><img src="local.png">`,
      'text/uri-list': '# comment\r\nhttp://x/page\r\n\r\nhttp://x/a?b&amp;c',
      'text/plain': ' HTTPS://x/text \n',
    },
    ['http://x/a?b&c', PNG, 'http://x/page', 'HTTPS://x/text'],
  ],
  ['no other addresses', { 'text/uri-list': 'ftp://x/a.png\ndata:text/html,x\nfile:///a.png' }, []],
  ['no sentences', { 'text/plain': 'see http://x/a.png' }, []],
  ['nothing from the library', { 'zx/media': '1', 'text/plain': 'http://x/a.png' }, []],
])('a drag gives %s', (_, offered, urls) => {
  const data = new DataTransfer();
  for (const [type, text] of Object.entries(offered)) data.setData(type, text);
  expect(browserDropInfo(data)).toEqual({ urls });
});

test('the first address that holds a picture gives the one picture', async () => {
  fetchImage.mockResolvedValueOnce({ data: bytes('<html>a whole page'), type: 'text/html', name: 'x' });
  expect(await importFromBrowser([], ['http://x/page', 'http://x/gone', PNG, 'http://x/never'])).toBe(1);
  expect(fetchImage).toHaveBeenCalledTimes(2);
  // As it came, not drawn again.
  expect(savedBytes()).toMatchObject({ ext: '.png', base: 'image-from-browser', projectPath: null });
  expect(savedBytes().data).toHaveLength(70);
  expect(notice()).toBe('Image from the browser added to media');
  expect(await importFromBrowser([], ['http://1', 'http://2', 'http://3', 'http://4', PNG])).toBe(0);
  expect(notice()).toContain("Couldn't download the image");
});

test('a picture that few programs read becomes a PNG of a size that all can draw', async () => {
  const address = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(WIDE)}`;
  expect(await importFromBrowser([], [address])).toBe(1);
  const { data } = savedBytes();
  expect(sniffImage(data)).toBe('png');
  const { width, height } = await createImageBitmap(new Blob([data]));
  expect([width, height]).toEqual([8192, 2]);
});

test('with files the addresses are left alone; a bad file does not stop the others', async () => {
  const picture = new File([await (await fetch(PNG)).arrayBuffer()], 'photo.jpeg');
  const files = [new File(['no picture'], 'x.png'), picture];
  expect(await importFromBrowser(files, ['http://x/a.png'])).toBe(1);
  expect(save.mock.calls.map(([{ base }]) => base)).toEqual(['photo']);
  expect(fetchImage).not.toHaveBeenCalled();
  expect(notice()).toBe('Imported: 1, skipped: 1');
});
