// Where material is kept that exists only inside the program: it moves with the project.
import { mkdir } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { fileExists } from '../files/read-files';
import { state } from '../state';

export const PROJECT_ENDING = /\.ludra$/i;

/** The project's media folder, which may not be there yet; before the first save the user's own "recordings". */
export const recordingsPath = (projectPath: string | null): string =>
  projectPath
    ? join(dirname(projectPath), `${basename(projectPath).replace(PROJECT_ENDING, '')}_media`)
    : join(state.dataFolder, 'recordings');

/** The same folder, made when it is missing. */
export async function recordingsDir(projectPath: string | null): Promise<string> {
  const folder = recordingsPath(projectPath);
  await mkdir(folder, { recursive: true });
  return folder;
}

/** The path that the page names when it is an existing project file, else null. */
export const existingProject = async (path: unknown): Promise<string | null> =>
  typeof path === 'string' && PROJECT_ENDING.test(path) && (await fileExists(path)) ? path : null;
