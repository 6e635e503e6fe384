// What follows from where a project's file lies: the project's name and the folder of its media.
import { U } from '../../base/u';

const PROJECT_ENDING = /\.ludra$/i;

export const projectName = (path: string): string => U.fileName(path).replace(PROJECT_ENDING, '');

/** With the separator that the path uses at its end. */
export function mediaFolder(path: string): string {
  const separator = U.separatorOf(path);
  return `${U.dirName(path)}${separator}${projectName(path)}_media${separator}`;
}
