import { execFileSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { toolPath } from '../desktop/find-program';
import { openEditor, type OpenEditor } from './editor';
import { makeFilm, SOUND } from './make-film';
import { DIGITS, numberedFilm } from './numbered-film';

let editor: OpenEditor;
beforeAll(async () => {
  editor = await openEditor();
  const { page } = editor;
  page.on('console', (m) => console.log(m.text()));
  await page.selectOption('#langSwitch', 'en');
});
afterAll(() => editor?.close());

/** The number lies from top to bottom, so that a wipe from the side shows one at each edge. */
const STANDING = '-vf transpose=cclock_flip,scale=320:180:flags=neighbor,setsar=1';
const ENCODED = '-pix_fmt yuv420p -c:v libx264 -preset veryfast';

/** The numbers at the left and at the right edge of each picture. */
function numbersOf(film: string): [number, number][] {
  const edge = (x: string) => `crop=iw/50:ih:${x}:0,scale=1:${DIGITS}:flags=area`;
  const graph = `[0:v]split[a][b];[a]${edge('0')}[l];[b]${edge('iw-ow')}[r];[l][r]hstack`;
  const args = ['-v', 'error', '-i', film, '-filter_complex', graph, '-fps_mode', 'passthrough'];
  const pixels = execFileSync(toolPath('ffmpeg')!, [...args, ...'-pix_fmt gray -f rawvideo -'.split(' ')]);
  const frames = pixels.length / (2 * DIGITS);
  const read = (frame: number, side: number) =>
    Array.from({ length: DIGITS }, (_, i) =>
      pixels[(frame * DIGITS + i) * 2 + side]! > 128 ? 2 ** i : 0,
    ).reduce((a, b) => a + b);
  return Array.from({ length: frames }, (_, frame) => [read(frame, 0), read(frame, 1)]);
}

async function openProject(film: string, clips: object[]): Promise<void> {
  const project = {
    fps: 30,
    tracks: [{ type: 'video', clips: clips.map((clip) => ({ type: 'video', mediaId: 'film', ...clip })) }],
  };
  const path = film.replace('.mp4', '.ludra');
  writeFileSync(
    path,
    JSON.stringify({ version: 1, project, media: [{ id: 'film', path: film, type: 'video' }] }),
  );
  editor.answers.open.push([path]);
  await editor.page.click('[data-act="open"]');
  await editor.page.locator('#toast.show', { hasText: 'Project loaded' }).waitFor();
}

async function exportFilm(name: string, choices: Record<string, string>): Promise<string> {
  const { page, folder, answers } = editor;
  await page.click('#btnExport');
  answers.folder.push(folder);
  await page.click('#expDirPick');
  await page.fill('#expName', name);
  for (const [id, value] of Object.entries({ expRes: '720', ...choices }))
    await page.selectOption(`#${id}`, value);
  await page.click('#btnExportStart');
  await page.click('dialog[open]:has-text("Open the folder") button:text("No")', { timeout: 50_000 });
  await page.click('#btnExportCancel');
  return join(folder, `${name}.mp4`);
}

test.each([24, 25, 30, 60])('%i', async (fps) => {
  const source = makeFilm(
    join(editor.folder, `source-${fps}.mp4`),
    `${numberedFilm(fps, 4)} ${SOUND} ${STANDING} ${ENCODED}`,
  );
  await openProject(source, [{ start: 0, duration: 2 }]);
  const film = await exportFilm(`film-${fps}`, { expFps: String(fps) });
  execFileSync('cp', [source, film, '/tmp/scratch-x-run/']);
  expect(numbersOf(film)).toEqual(Array.from({ length: fps * 2 }, (_, i) => [i, i]));
});
