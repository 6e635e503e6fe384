/*
 * Compares the colours of the preview with those of the exported film, for a clip with its green
 * screen taken out before a background. One editor serves the whole file. The preview canvas and
 * the film's first frame are both shrunk to the same small grid, and the same two fields are read
 * from each, so the numbers can be set side by side.
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { toolPath } from '../desktop/find-program';
import { openEditor, type OpenEditor } from './editor';
import { openProject, startExport } from './films/film-export';
import { makeFilm } from './films/make-film';
import { TEST_MS } from './setup/patience';

let editor: OpenEditor;
beforeAll(async () => void (editor = await openEditor()));
afterAll(() => editor?.close());

/**
 * At 1280×720 a field covers 80×80 pixels. Field 4 * 16 + 8 = 72 lies in row 4, column 8, thus at
 * x 640 to 720 and y 320 to 400, well inside the box drawn below.
 */
const [COLUMNS, ROWS] = [16, 9];

/** The colours in the upper left corner and in the middle of a picture of so many fields. */
const someOf = (bytes: number[]): number[][] =>
  [0, 4 * COLUMNS + 8].map((field) => bytes.slice(field * 3, field * 3 + 3));

async function shownColours(): Promise<number[][]> {
  const bytes = await editor.page.evaluate(
    ([w, h]) => {
      const g = Object.assign(document.createElement('canvas'), { width: w, height: h }).getContext('2d')!;
      g.imageSmoothingQuality = 'high';
      g.drawImage(document.querySelector<HTMLCanvasElement>('#previewCanvas')!, 0, 0, w, h);
      // Drops every fourth byte, the alpha, so that a field has three bytes here as in ffmpeg's
      // rgb24.
      return [...g.getImageData(0, 0, w, h).data].filter((_, i) => i % 4 < 3);
    },
    [COLUMNS, ROWS],
  );
  return someOf(bytes);
}

function filmColours(film: string): number[][] {
  const filter = `scale=${COLUMNS}:${ROWS}:flags=area:in_color_matrix=bt709`;
  const args = `-frames:v 1 -vf ${filter} -pix_fmt rgb24 -f rawvideo -`;
  return someOf([...execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', film, ...args.split(' ')])]);
}

test('what stood before a green screen stands before a background, in other colours, in the preview and the film', async () => {
  const { page, folder } = editor;
  const screen = 'color=c=0x20C040:s=1280x720:r=30:d=1,drawbox=x=480:y=240:w=320:h=240:c=0xE0A080:t=fill';
  const film = makeFilm(join(folder, 'screen.mp4'), `-f lavfi -i ${screen} -pix_fmt yuv420p`);
  // The box has a blue of 0x80 = 128 before grading, so the wait for more than 150 below ends only
  // when the grade is in effect too.
  const look = {
    chroma: { enabled: true, color: '#20c040', similarity: 0.1 },
    grade: { enabled: true, temp: -1 },
  };
  await openProject(editor, {
    files: { film },
    tracks: [[{ file: 'film', start: 0, duration: 1, ...look }]],
  });

  await page.click('[data-tab="bg"]');
  await page.click('#bgPresets .tile:has-text("Fire")');
  await expect.poll(() => page.locator('#tlTracks .clip').count()).toBe(2);
  // Each count is awaited before the next key, so that redo can't overtake undo.
  await page.keyboard.press('Control+z');
  await expect.poll(() => page.locator('#tlTracks .clip').count()).toBe(1);
  await page.keyboard.press('Control+y');

  // Above the orange of the fire stands what had been the colour of skin, without its red.
  await expect.poll(async () => (await shownColours())[1][2]).toBeGreaterThan(150);
  const shown = await shownColours();
  // The bare screen would give 0x20 - 0xC0 = -160 here, so a clear surplus of red means that the
  // background shows.
  expect(shown[0][0] - shown[0][1]).toBeGreaterThan(50);

  const exported = await startExport(editor, 'Fire', { expRes: '720' });
  // The film is read only after this dialog has come, hence the long timeout.
  await page.click('dialog[open]:has-text("Open the folder") button:text("No")', { timeout: TEST_MS });
  const colours = filmColours(exported).flat();
  // Six values, three for each field. Encoding loses a little, so they may differ by less than 6
  // of 255.
  for (const [i, value] of shown.flat().entries()) expect(Math.abs(colours[i] - value)).toBeLessThan(6);
});
