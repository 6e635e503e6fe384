import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { callInPage, loadScript } from '../../bench/page/run-in-editor';
import type { Clip } from '../../editor/model/types';
import { probeMedia } from '../../host/sources/probe';
import { openEditor, type OpenEditor } from '../editor';
import { makeFilm, SOUND } from '../films/make-film';
import { numberedFilm } from '../films/numbered-film';
import type { Way } from '../page/export-frames';

let editor: OpenEditor;
beforeAll(async () => {
  editor = await openEditor();
  await loadScript(editor.page, '../../tests/page/export-frames');
});
afterAll(() => editor?.close());

const H264 = '-pix_fmt yuv420p -c:v libx264 -preset veryfast -bf 2 -g 100 -sc_threshold 0';
const VP9 = '-pix_fmt yuv420p -c:v libvpx-vp9 -deadline realtime -cpu-used 8 -g 50 -c:a libopus';
const SOURCE_FPS = 25;
const EXPORT_FPS = 30;

test.each<[string, string, Way[], Partial<Clip>, boolean?]>([
  ['whose first picture is late.mp4', `-an ${H264} -use_editlist 0`, ['decoder', 'player'], { in: 2 }],
  ['that begins at second 5.mkv', `-an ${H264} -output_ts_offset 5`, ['decoder', 'player'], { in: 2 }],
  ['whose sound begins early.webm', VP9, ['player', 'copy'], { in: 3 }, true],
  ['in slow motion.mp4', H264, ['decoder', 'player'], { in: 1.03, speed: 0.45 }],
  ['in quick motion.mp4', H264, ['decoder', 'player'], { in: 0.5, speed: 5.3 }],
])('a film %s shows the right frame at every time', async (name, args, ways, clip, isSoundFirst) => {
  const path = makeFilm(join(editor.folder, name), `${numberedFilm(SOURCE_FPS, 8)} ${SOUND} ${args}`);
  // Each ffmpeg has its own idea of how much earlier.
  const late = isSoundFirst ? (await probeMedia(path))!.pictureStart : 0;
  const shown = Array.from({ length: EXPORT_FPS }, (_, frame) => {
    const second = clip.in! + ((frame + 0.5) / EXPORT_FPS) * (clip.speed ?? 1);
    return Math.floor((second - late) * SOURCE_FPS);
  });
  for (const way of ways)
    expect(await callInPage(editor.page, 'numbersOf', path, way, clip, EXPORT_FPS), way).toEqual(shown);
});

test.each<[string, string, Way]>([
  ['small.mp4', `-s 640x360 ${H264}`, 'decoder'],
  ['large.mp4', `-s 1280x720 ${H264}`, 'decoder'],
  ['full range.mp4', `-s 1280x720 ${H264} -pix_fmt yuvj420p`, 'decoder'],
  ['large.webm', `-s 1280x720 ${VP9}`, 'copy'],
])('%s, which does not say its colours, has those of the preview', async (name, args, way) => {
  const path = makeFilm(join(editor.folder, name), `-f lavfi -i color=c=0xC02050:d=2 ${args}`);
  const colourBy = (way: Way) => callInPage<number[]>(editor.page, 'colourOf', path, way);
  const shown = await colourBy('player');
  const exported = await colourBy(way);
  for (const [i, value] of shown.entries()) expect(Math.abs(exported[i] - value)).toBeLessThan(4);
});

test('a 4K film that is halved for a film in HD shows what the preview does', async () => {
  const path = makeFilm(
    join(editor.folder, '4K.mp4'),
    `-f lavfi -i testsrc2=s=3840x2160:d=0.2 ${H264} -colorspace bt709 -color_primaries bt709 -color_trc bt709`,
  );
  const detailBy = (way: Way) =>
    callInPage<{ width: number; bytes: number[] }>(editor.page, 'detailOf', path, way);
  const [shown, halved] = [await detailBy('player'), await detailBy('decoder')];
  expect([shown.width, halved.width]).toEqual([3840, 1920]);
  const off = halved.bytes.map((value, i) => Math.abs(value - shown.bytes[i]));
  expect(Math.max(...off)).toBeLessThan(4);
});
