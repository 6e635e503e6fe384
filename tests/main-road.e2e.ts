/*
 * Leads the editor through one whole session, from an empty start over import, trimming, a
 * crossfade and playback to an exported film. The sources are made by ffmpeg in the editor's own
 * folder and handed over as the answer to the open dialog. The exported file is then judged from
 * outside, by its stream data and by the colours of its pictures. The steps build on each other,
 * so their order matters.
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { toolPath } from '../desktop/find-program';
import { probeMedia } from '../host/sources/probe';
import { notice, openEditor, type OpenEditor } from './editor';
import { startExport } from './films/film-export';
import { makeFilm } from './films/make-film';
import { TEST_MS } from './setup/patience';

const FPS = 30;

let editor: OpenEditor;

// The editor is still undefined if opening the first one fails, hence the question mark.
afterEach(() => editor?.close());

/** Two seconds of one colour, with a tone. */
const plainFilm = (colour: string): string =>
  makeFilm(
    join(editor.folder, `${colour}.mp4`),
    `-f lavfi -i color=${colour}:s=320x180:r=${FPS}:d=2 -f lavfi -i sine=d=2 -pix_fmt yuv420p`,
  );

/** What the pictures show one after another, each named once: "red", "blue" or "both". */
function scenesOf(film: string): string[] {
  // Each picture is averaged into a single pixel of three bytes, and passthrough keeps ffmpeg from
  // repeating or dropping pictures.
  const args =
    '-vf scale=1:1:flags=area:in_color_matrix=bt709 -fps_mode passthrough -pix_fmt rgb24 -f rawvideo -';
  const pixels = execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', film, ...args.split(' ')]);
  const scenes: string[] = [];
  for (let i = 0; i < pixels.length; i += 3) {
    // Pure red gives about 255, 0, 0 and counts as red; halfway through the crossfade both
    // channels are near 128, which makes "both". So does a black picture.
    const [red, blue] = [pixels[i] > 230, pixels[i + 2] > 230];
    const scene = red ? 'red' : blue ? 'blue' : 'both';
    if (scenes.at(-1) !== scene) scenes.push(scene);
  }
  return scenes;
}

test('from the first start to the finished film', async () => {
  editor = await openEditor();
  const { page, answers } = editor;
  await page.click('[data-act="recent"]');
  await page.click('#wNew');
  await notice(page, 'New project');

  // The answer has to wait in the queue before the click that opens the dialog.
  answers.open.push([plainFilm('red'), plainFilm('blue')]);
  await page.click('#btnImport');
  await notice(page, 'Imported files: 2');
  await page.dblclick('.media-tile:has-text("red")');
  await page.keyboard.press('Home');
  // Six presses of five frames each lead to frame 30, one second into the red film.
  for (let frame = 0; frame < FPS; frame += 5) await page.keyboard.press('Shift+ArrowRight');
  await page.keyboard.press('w');
  await page.keyboard.press('End');
  await page.dblclick('.media-tile:has-text("blue")');
  await page.click('.clip:has-text("red")');
  await page.click('[data-tab="transitions"]');
  await page.click('#transitionPresets .tile:has-text("Crossfade")');
  await notice(page, 'Crossfade');

  await page.keyboard.press('Home');
  await page.keyboard.press('Space');
  await expect.poll(() => page.textContent('#timeCurrent')).toMatch(/^00:00:0[12]/);
  // Playback has to stop by itself at the end before the export starts.
  await page.locator('#btnPlay:not(.playing)').waitFor();

  const film = await startExport(editor, 'Trip', { expRes: '720', expFps: String(FPS) });
  await page.click('dialog[open]:has-text("Open the folder") button:text("No")', { timeout: TEST_MS });
  // One second of red is left and two of blue follow, which makes 90 frames; the crossfade must
  // not shorten the film.
  expect(await probeMedia(film)).toMatchObject({
    codec: 'h264',
    width: 1280,
    height: 720,
    fps: FPS,
    nbFrames: 3 * FPS,
    hasAudio: true,
  });
  // The comparison is exact, so a black picture at the end would fail it with a fourth scene.
  expect(scenesOf(film)).toEqual(['red', 'both', 'blue']);
});
