// Gives the programs that we start a language setting in which they know every letter; plain JavaScript for `npm test`.
import { spawnSync } from 'node:child_process';

/** Without UTF-8 zenity refuses a title with "ó", and the browser finds no folder that has one in its name. */
export function useUtf8() {
  if (process.platform !== 'linux') return;
  const { stdout } = spawnSync('locale', ['charmap'], { encoding: 'utf8' });
  if (stdout?.trim() !== 'UTF-8') process.env.LC_ALL = 'C.UTF-8';
}
