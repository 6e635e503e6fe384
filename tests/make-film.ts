// Makes small films, sounds and pictures for tests.
import { execFileSync } from 'node:child_process';
import { toolPath } from '../desktop/find-program';

export const PICTURE = '-f lavfi -i testsrc2=s=320x180:r=30:d=1';
export const SOUND = '-f lavfi -i sine=d=1';

/** `args` are ffmpeg's, with single spaces between them. Answers the path. */
export function makeFilm(path: string, args: string): string {
  execFileSync(toolPath('ffmpeg')!, [...`-v error -y ${args}`.split(' '), path], { stdio: 'inherit' });
  return path;
}
