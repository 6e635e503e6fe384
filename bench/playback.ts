// How far picture and sound are apart while the film plays, and whether the picture moves all the time.
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { makeFilm } from '../tests/films/make-film';
import type { Result } from './page/playback';
import { callInPage, loadScript } from './page/run-in-editor';

/**
 * The left half is white in the first 6 of every 30 frames and the beep sounds for the first 0.1
 * seconds, so both start with the second. The right half goes through the greys 0, 60, 120 and
 * 180, by which the page tells one frame from the next.
 */
const FLASH_AND_BEEP =
  '-f lavfi -i color=s=1280x720:r=30:d=30,geq=lum=if(lt(X\\,W/2)\\,255*lt(mod(N\\,30)\\,6)\\,60*mod(N\\,4)):cb=128:cr=128 ' +
  '-f lavfi -i aevalsrc=0.5*sin(2000*PI*t)*lt(mod(t\\,1)\\,0.1):s=48000:d=30 ' +
  '-c:v libx264 -preset veryfast -pix_fmt yuv420p -c:a aac';
const AGAINST = 'within 40 ms they seem to be one';

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    const { page } = editor;
    const film = makeFilm(join(editor.folder, 'film.mp4'), FLASH_AND_BEEP);
    await loadScript(page, 'playback');
    const address = `/media?p=${encodeURIComponent(film)}`;
    const results = await callInPage<Record<string, Result>>(page, 'run', address);
    return Object.entries(results).map(([name, { late, longest }]) => {
      const sorted = late.toSorted((a, b) => a - b).map(Math.round);
      // The middle value stands for all: of -5, 10, 20 and 30 it is 20, the upper of the two in
      // the middle. A negative one means that the beep came before its flash.
      const value = `sound ${sorted[sorted.length >> 1]} ms later (${sorted[0]} to ${sorted.at(-1)}), longest picture ${longest.toFixed(1)} frames`;
      return { name, value, against: AGAINST };
    });
  } finally {
    await editor.close();
  }
}
