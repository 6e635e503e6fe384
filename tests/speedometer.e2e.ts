/*
 * Checks that the speedometer widget reads numbers off a filmed display. The films are made here:
 * red seven-segment digits are drawn on black with FFmpeg boxes, from the same segment table that
 * the program has. Each test opens a project with the widget above such a film, drags a frame
 * around the digits in the preview, and waits for the notice with the result. The second test goes
 * on to the saved project and samples the stored readings at chosen seconds.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { SEG } from '../editor/widgets/digits/seven-segment';
import { _sample } from '../editor/widgets/speedometer/values/readings';
import { notice, openEditor, type OpenEditor } from './editor';
import { openProject } from './films/film-export';
import { makeFilm } from './films/make-film';

let editor: OpenEditor;

afterEach(() => editor?.close());

const SECONDS = 8;
/** Left edge, top, width and height of the segments of a digit, in pixels. */
const BARS: Record<string, [number, number, number, number]> = {
  a: [5, 0, 16, 5],
  b: [21, 5, 5, 16],
  c: [21, 26, 5, 16],
  d: [5, 42, 16, 5],
  e: [0, 26, 5, 16],
  f: [0, 5, 5, 16],
  g: [5, 21, 16, 5],
};

/** For `makeFilm`. Shows the number in the middle. */
const number = (shown: string, when: string): string =>
  [...shown]
    .flatMap((digit, i) =>
      [...SEG[Number(digit)][0]].map((segment) => {
        // Each digit is 26 pixels wide and 47 high and starts 36 after the one before, so two
        // digits cover 130 to 192 across and 66 to 113 down.
        const [x, y, w, h] = BARS[segment];
        return `,drawbox=${130 + 36 * i + x}:${66 + y}:${w}:${h}:red:fill:enable='${when}'`;
      }),
    )
    .join('');

/** Shows a number in each stretch, given with the second of its end. */
const showing = (name: string, ...numbers: [shown: string, end: number][]): string => {
  // A stretch begins where the previous one ended and stops 0.01 s before its own end, so two
  // numbers never overlap. With ends at 3 and 8 the first shows from 0 to 2.99 and the second from
  // 3 to 7.99; at 30 frames a second no frame falls into the gap.
  const shown = numbers.map(([digits, end], i) =>
    number(digits, `between(t,${numbers[i - 1]?.[1] ?? 0},${end - 0.01})`),
  );
  // The last end is also the film's length, so the ends must be given in rising order.
  const ground = `color=black:s=320x180:r=30:d=${numbers.at(-1)![1]}`;
  return makeFilm(join(editor.folder, name), `-f lavfi -i ${ground}${shown.join('')} -pix_fmt yuv420p`);
};

const whole = { file: 'film', start: 0, duration: SECONDS };
const text = { content: 'Speedometer', widget: { kind: 'speedo' } };
/**
 * Spreads `whole` for its times, then turns the clip into a text without media that carries the
 * widget.
 */
const speedometer = { ...whole, type: 'text', mediaId: null, text, transform: { x: 600, y: 200 } };

async function markDigits(): Promise<void> {
  const { page } = editor;
  await page.click('.clip >> nth=0');
  await page.click('button:has-text("Mark area")');
  const { x, y, width } = (await page.locator('#previewCanvas').boundingBox())!;
  // Converts the film's pixels to those of the preview, whose size depends on the window.
  const scale = width / 320;
  // The frame from 122, 58 to 200, 121 leaves 8 pixels around both digits.
  await page.mouse.move(x + 122 * scale, y + 58 * scale);
  await page.mouse.down();
  await page.mouse.move(x + 200 * scale, y + 121 * scale, { steps: 5 });
  await page.mouse.up();
}

test('a display is marked once, its film is read, and a digit is taught', async () => {
  editor = await openEditor();
  const { page } = editor;
  const film = showing('ride.mp4', ['47', 3], ['52', SECONDS]);
  await openProject(editor, { files: { film }, tracks: [[speedometer], [whole]] });
  await markDigits();
  await notice(page, 'Read 100% of frames, highest 52');
  expect(await page.textContent('#propContent')).toContain('Read 100% of frames · highest 52 km/h');

  await page.click('button:has-text("Check the reading")');
  // The first stretch is on screen, so the check gives 47 and not the highest number.
  await notice(page, 'Reading in this frame: 47');
  await page.fill('#propContent input[placeholder="87"]', '47');
  await page.click('button:has-text("Teach")');
  await notice(page, 'Digit shapes remembered (4 7)');
  await notice(page, 'Read 100% of frames, highest 52');

  // A film that can't be decoded is played instead.
  await page.evaluate(() => Reflect.deleteProperty(globalThis, 'VideoDecoder'));
  await page.click('button:has-text("Read again")');
  // The share of frames is left open here, since playing a film may skip some.
  await notice(page, 'of frames, highest 52');
});

test('digits marked on a stabilised piece are read in the pictures of the others too', async () => {
  editor = await openEditor();
  const { page, folder } = editor;
  // The source shows 11 throughout, a number that no check expects: readings have to come from the
  // stabilised files.
  const film = showing('ride.mp4', ['11', SECONDS]);
  const steady = (srcDur: number, path: string) => ({ stabilized: true, stab: { path, srcIn: 0, srcDur } });
  const first = { ...whole, duration: 3, ...steady(3, showing('first.mp4', ['47', 3])) };
  // Backwards from the eighth second to the third.
  const reverse = { path: film, srcIn: 3, srcDur: 5 };
  // The stabilised file itself runs forwards, with 52 up to its second 2 and 63 after it; the clip
  // plays it from the end.
  const back = { ...steady(5, showing('back.mp4', ['52', 2], ['63', 5])), reversed: true, reverse };
  const second = { ...whole, start: 3, duration: 5, ...back };
  await openProject(editor, { files: { film }, tracks: [[speedometer], [first, second]] });
  await markDigits();
  await notice(page, 'Read 100% of frames, highest 63');
  await page.keyboard.press('Control+s');
  await notice(page, 'Project saved');
  const saved = readdirSync(folder).find((name) => name.endsWith('.ludra'))!;
  const { tracks } = JSON.parse(readFileSync(join(folder, saved), 'utf8')).project;
  const { segs } = tracks[0].clips[0].text.widget.read;
  // Second 4 is 1 s into the reversed clip, thus second 4 of its 5 s file, which shows 63. Second
  // 7 is 4 s in, thus second 1, which shows 52.
  expect([1, 4, 7].map((second) => _sample(segs, second))).toEqual([47, 63, 52]);
});
