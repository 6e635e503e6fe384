// What follows from where a project's file lies: the project's name and the folder of its media.
import { dirName, fileName, separatorOf } from '../base/values/paths';

const PROJECT_ENDING = /\.ludra$/i;

/** By its name; a folder may have such a name too. */
export const isProjectFile = (path: string): boolean => PROJECT_ENDING.test(path);

export const projectName = (path: string): string => fileName(path).replace(PROJECT_ENDING, '');

/** Folders come with the separator that the path uses at their end. */
export const projectFolder = (path: string): string => dirName(path) + separatorOf(path);

export const mediaFolder = (path: string): string =>
  `${projectFolder(path)}${projectName(path)}_media${separatorOf(path)}`;

export const isIn = (folder: string, path: string): boolean =>
  path.toLowerCase().startsWith(folder.toLowerCase());
