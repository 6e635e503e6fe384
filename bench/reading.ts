// How quickly a speedometer reads its film: against the playing time, and against decoding the film only.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { makeFilm } from '../tests/films/make-film';
import { callInPage, loadScript } from './page/run-in-editor';

const SECONDS = 20;
/** In each second. */
const READINGS = 10;
const DISPLAY = { ink: '#ff2a1a', ground: '#120505', height: 44 };
/** Of the drawn display to the one in the film. */
const SCALE = 2;

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    const { page, folder } = editor;
    await loadScript(page, 'digits');
    const picture = join(folder, 'display.png');
    writeFileSync(picture, await callInPage<string>(page, 'draw', '187', DISPLAY), 'base64');
    const film = makeFilm(
      join(folder, 'film.mp4'),
      `-loop 1 -framerate 30 -t ${SECONDS} -i ${picture} -vf scale=iw*${SCALE}:-2,pad=1920:1080:(ow-iw)/2:(oh-ih)/2,noise=alls=8:allf=t -c:v libx264 -preset veryfast -pix_fmt yuv420p`,
    );
    const seconds = Array.from({ length: SECONDS * READINGS }, (_, i) => i / READINGS);
    const height = DISPLAY.height * SCALE;
    const times = await callInPage<[number, number]>(page, 'times', film, seconds, height);
    const [reading, decoding] = times.map((ms) => `${((1000 * SECONDS) / ms).toFixed(1)} × the playing time`);
    return [
      {
        name: `Reading a speedometer, 1920 pixels wide, ${READINGS} times a second`,
        value: reading,
        against: `decoding alone: ${decoding}; wanted: at least 4 ×`,
      },
    ];
  } finally {
    await editor.close();
  }
}
