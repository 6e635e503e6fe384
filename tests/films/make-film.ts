// Makes small films, sounds and pictures for tests.
import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { toolPath } from '../../desktop/find-program';

export const PICTURE = '-f lavfi -i testsrc2=s=320x180:r=30:d=1';
export const SOUND = '-f lavfi -i sine=d=1';

/** Frames that are as bright as their number, up to 219; for `frameNumbers`. */
export const numbered = (fps: string | number, seconds: number): string =>
  `-f lavfi -i nullsrc=s=64x32:r=${fps}:d=${seconds},geq=lum=16+N:cb=128:cr=128`;

/** `args` are ffmpeg's, with single spaces between them. Answers the path. */
export function makeFilm(path: string, args: string): string {
  execFileSync(toolPath('ffmpeg')!, [...`-v error -y ${args}`.split(' '), path], { stdio: 'inherit' });
  return path;
}

/** Marks an MP4 film as to be turned to the right, as a phone does; not every ffmpeg can. Answers its path. */
export function turnRight(film: string): string {
  const bytes = readFileSync(film);
  const matrix = bytes.indexOf('tkhd') + 44;
  [0, 1, 0, -1, 0].forEach((n, i) => bytes.writeInt32BE(n * 0x10000, matrix + i * 4));
  writeFileSync(film, bytes);
  return film;
}

/** Which of the `numbered` frames the film shows. */
export function frameNumbers(film: string): number[] {
  const args = ['-v', 'error', '-i', film, ...'-vf scale=1:1 -fps_mode passthrough -pix_fmt gray'.split(' ')];
  return Array.from(execFileSync(toolPath('ffmpeg')!, [...args, '-f', 'rawvideo', '-']), (light) =>
    Math.round((light * 219) / 255),
  );
}
