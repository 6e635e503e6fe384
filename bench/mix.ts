// How long the sound of a film of ten minutes takes: mixed, limited and as a WAV file.
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { makeFilm } from '../tests/films/make-film';
import { callInPage, loadScript } from './page/run-in-editor';

/**
 * Sets the length of both inputs and is what the measured seconds are compared with.
 */
const SECONDS = 600;
const PICTURE = `-f lavfi -i testsrc2=s=320x180:r=30:d=${SECONDS}`;
const SOUND = `-f lavfi -i anoisesrc=c=pink:a=0.5:r=48000:d=${SECONDS}`;

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    // Picture and sound are two separate inputs of ffmpeg, while the music below takes the sound
    // alone.
    const film = makeFilm(join(editor.folder, 'film.mp4'), `${PICTURE} ${SOUND} -ac 2 -preset ultrafast`);
    const music = makeFilm(join(editor.folder, 'music.m4a'), `${SOUND} -ac 2`);
    await loadScript(editor.page, 'mix');
    const results = await callInPage<Record<string, number>>(editor.page, 'run', film, music);
    // The page answers seconds by name. 12 s would become 1/50; the limit of 1/40 is 15 s, and a
    // larger number below the line is faster.
    return Object.entries(results).map(([name, seconds]) => ({
      name,
      value: `1/${Math.round(SECONDS / seconds)} of the film's length`,
      against: 'at most 1/40',
    }));
  } finally {
    await editor.close();
  }
}
