import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { callInPage, loadScript } from '../../bench/page/run-in-editor';
import { openEditor, type OpenEditor } from '../editor';
import { makeFilm, SOUND, turnRight } from '../films/make-film';
import { numberedFilm } from '../films/numbered-film';

const ENCODED = '-pix_fmt yuv420p -c:v libx264 -preset veryfast -g 24 -sc_threshold 0 -bf 3';
const TEN_FRAMES = Array.from({ length: 10 }, (_, i) => i);

let editor: OpenEditor;
beforeAll(async () => {
  editor = await openEditor();
  await loadScript(editor.page, '../../tests/page/seqdec');
});
afterAll(() => editor?.close());

const make = (name: string, args: string) => makeFilm(join(editor.folder, name), args);
const numbersAt = (path: string, fps: number, times: number[]) =>
  callInPage<{ numbers: number[]; size: number[] }>(editor.page, 'numbersAt', path, fps, times);

test.each([
  ['24', 24],
  ['25', 25],
  ['30000/1001', 30000 / 1001],
  ['60', 60],
  ['5', 5],
])('at %s frames a second every time shows its own frame, wherever the reading starts', async (rate, fps) => {
  const path = make(`${fps}.mp4`, `${numberedFilm(rate, 4)} ${SOUND} ${ENCODED}`);
  const count = Math.floor(4 * fps);
  const whole = Array.from({ length: count }, (_, i) => i);
  const middle = (frame: number) => (frame + 0.5) / fps;
  expect((await numbersAt(path, fps, whole.map(middle))).numbers).toEqual(whole);
  for (let start = 1; start < count - 10; start += 19) {
    // The very start of a frame, too.
    const frames = TEN_FRAMES.map((i) => start + i);
    expect(
      (
        await numbersAt(
          path,
          fps,
          frames.map((frame) => frame / fps),
        )
      ).numbers,
    ).toEqual(frames);
  }
  const everyEighth = whole.filter((frame) => frame % 8 === 0);
  expect((await numbersAt(path, fps, everyEighth.map(middle))).numbers).toEqual(everyEighth);
});

test('films that were cut, start late, are turned or stretched, or have open groups of pictures', async () => {
  const whole = make('whole.mp4', `${numberedFilm(25, 4)} ${ENCODED}`);
  const frames = (times: number[], path: string) => numbersAt(path, 25, times);
  const times = [0.02, 0.5, 1, 1.5, 1.9].map((time) => time + 0.001);

  const cut = make('cut.mp4', `-ss 1.4 -i ${whole} -c copy`);
  expect((await frames(times, cut)).numbers).toEqual([35, 47, 60, 72, 82]);
  expect((await frames([1.5], cut)).numbers).toEqual([72]);

  const late = make('late.mp4', `-f lavfi -i sine=d=4 -itsoffset 0.6 -i ${whole} -c:v copy`);
  expect((await frames(times, late)).numbers).toEqual([0, 0, 10, 22, 32]);
  expect((await frames([0.3, 0.62], late)).numbers).toEqual([0, 0]);

  const open = make('open.mp4', `${numberedFilm(25, 4)} ${ENCODED} -x264-params open-gop=1`);
  for (const start of [20, 22, 23, 24, 46, 47, 48, 60])
    expect((await frames([start / 25, (start + 1) / 25], open)).numbers).toEqual([start, start + 1]);

  const upright = turnRight(make('upright.mp4', `${numberedFilm(25, 4)} -vf transpose=cclock ${ENCODED}`));
  expect(await frames(times, upright)).toEqual({ numbers: [0, 12, 25, 37, 47], size: [320, 180] });

  const stretched = make('stretched.mp4', `-i ${whole} -c copy -aspect 4:3`);
  expect((await frames([1], stretched)).size).toEqual([320, 240]);
});
