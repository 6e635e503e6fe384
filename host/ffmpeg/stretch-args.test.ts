/*
 * Cuts short stretches out of a made film whose frames and samples tell their own position, then
 * compares what each cut begins with.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { frameNumbers, makeFilm, numbered } from '../../tests/films/make-film';
import { stretchArgs } from './stretch-args';

test('a stretch has its own first pictures and samples, also just before a keyframe', () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-stretch-'));
  // Each keyframe comes before three pictures that are shown earlier.
  const gops = 'open-gop=1:keyint=12:min-keyint=12:bframes=3:b-adapt=0:scenecut=0';
  // The sound rises by a quarter each second, so a sample's value gives its time.
  const sound = '-f lavfi -i aevalsrc=t/4:s=8000:d=3';
  const src = makeFilm(
    join(folder, 'film.mov'),
    `${numbered(25, 3)} ${sound} -c:v libx264 -x264-params ${gops} -c:a pcm_s16le`,
  );
  // 0.12 seconds are 3 pictures at 25 a second, and 960 samples at 8000.
  const cut = (start: number, format: string) =>
    makeFilm(join(folder, `cut.${format}`), `${stretchArgs(start, 0.12).join(' ')} -i ${src}`);
  // Keyframes come every 12 pictures, so 33 to 35 lie just before the one at 36. Starts below 25
  // have less than the full second of lead.
  for (const first of [1, 10, 23, 33, 34, 35, 36, 47]) {
    expect(frameNumbers(cut(first / 25, 'mkv'))).toEqual([first, first + 1, first + 2]);
    const samples = readFileSync(cut(first / 25, 'sw'));
    expect([samples.length / 2, samples.readInt16LE()]).toEqual([960, Math.round((first / 100) * 32768)]);
  }
  rmSync(folder, { recursive: true });
});
