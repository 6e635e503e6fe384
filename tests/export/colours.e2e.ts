import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import { probeMedia } from '../../host/sources/probe';
import { openEditor, type OpenEditor } from '../editor';
import { exportFilm, openProject, pretendHardware } from '../films/film-export';
import { makeFilm } from '../films/make-film';

const COLOURS = ['0cdc02', '0000b2', 'd02020', 'e6b496', 'f0dc14', 'ffffff', '808080', '101010'];
/** What a browser may add or take when it shows a film, and what an encoder may in a plain area. */
const TOLERANCE = { preview: 13, film: 5 };
/** Side by side, from the top to the bottom. */
const CHART = `-f lavfi -i ${COLOURS.map((colour, i) => `color=0x${colour}:s=160x720:r=30:d=1,format=gbrp[${i}]`).join(';')};${COLOURS.map((_, i) => `[${i}]`).join('')}hstack=${COLOURS.length}`;
const HD = '-colorspace bt709 -color_primaries bt709 -color_trc bt709 -color_range tv';

let editor: OpenEditor;

/** Of the film in the upper half, and of the picture that lies over its lower half. */
const places = COLOURS.flatMap((_, i) => [
  [(i + 0.5) / COLOURS.length, 0.2],
  [0.25 + (i + 0.5) / COLOURS.length / 2, 0.75],
]);

beforeAll(async () => {
  editor = await openEditor();
  const { folder } = editor;
  const film = makeFilm(
    join(folder, 'chart.mp4'),
    `${CHART} -vf scale=out_color_matrix=bt709:out_range=tv,format=yuv420p ${HD} -c:v libx264 -crf 4`,
  );
  const picture = makeFilm(join(folder, 'chart.png'), `${CHART} -frames:v 1`);
  await openProject(editor, {
    files: { film, picture },
    tracks: [
      [{ file: 'picture', start: 0, duration: 0.4, transform: { y: 270, scale: 0.5 } }],
      [
        { file: 'film', start: 0, duration: 0.2 },
        // Looks the same, and yet must be drawn.
        { file: 'film', start: 0.2, duration: 0.2, transform: { flipV: true } },
      ],
    ],
  });
});
afterAll(() => editor?.close());

const expectChart = (seen: number[][], tolerance: number, where: string): void =>
  expect(
    seen.flatMap((colour, i) => {
      const wanted = COLOURS[i >> 1].match(/../g)!.map((value) => parseInt(value, 16));
      return colour.some((value, c) => Math.abs(value - wanted[c]) > tolerance) ? [{ colour, wanted }] : [];
    }),
    where,
  ).toEqual([]);

test('the preview shows the chart', async () => {
  const read = () =>
    editor.page.evaluate((places) => {
      const canvas = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
      const pixel = ([x, y]: number[]) =>
        canvas.getContext('2d')!.getImageData(x * canvas.width, y * canvas.height, 1, 1).data;
      return places.map((place) => [...pixel(place).subarray(0, 3)]);
    }, places);
  await editor.page.keyboard.press('Home');
  // The players open first.
  await expect.poll(async () => (await read())[0][1]).toBeGreaterThan(200);
  expectChart(await read(), TOLERANCE.preview, 'preview');
});

/** As players show it that take every large film for HD. */
function coloursOf(film: string, frame: number): number[][] {
  const [width, height] = [1280, 720];
  const graph = `select=eq(n\\,${frame}),scale=in_color_matrix=bt709:in_range=tv,format=rgb24`;
  const args = ['-v', 'error', '-i', film, '-vf', graph, '-frames:v', '1', '-f', 'rawvideo', '-'];
  const pixels = execFileSync(toolPath('ffmpeg')!, args, { maxBuffer: 1e8 });
  return places.map(([x, y]) => {
    const at = 3 * (Math.floor(y * height) * width + Math.floor(x * width));
    return [...pixels.subarray(at, at + 3)];
  });
}

test.each([
  ['h264', ''],
  ['av1', ''],
  ['h264', 'avc1'],
  ['av1', 'av01'],
  ['av1', 'avc1'],
])('a film in %s shows the same chart, with hardware for “%s”', async (format, hardware) => {
  await pretendHardware(editor, hardware);
  const film = await exportFilm(editor, `${format}${hardware}`, { expFps: '30', expFormat: format });
  expect(await probeMedia(film)).toMatchObject({ colorSpace: 'bt709', colorRange: 'tv' });
  for (const frame of [2, 9]) expectChart(coloursOf(film, frame), TOLERANCE.film, `frame ${frame}`);
});
