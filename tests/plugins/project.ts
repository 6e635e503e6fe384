// Data folders in which a plugin is installed, and a project was opened last.
import { cp, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

/** Of the trip board, which has logic and ten layers. */
export const BOARD = { plugin: 'com.example.trip-board', version: '1.2.0', widget: 'board', params: {} };

export const installBoard = (data: string): Promise<void> =>
  cp(join(import.meta.dirname, 'trip-board'), join(data, 'plugins', BOARD.plugin, BOARD.version), {
    recursive: true,
  });

/** Each clip has a track of its own, the topmost first. Gives the project's path. */
export async function projectOf(data: string, ...clips: object[]): Promise<string> {
  const path = join(data, 'Widget.ludra');
  const tracks = clips.map((clip) => ({ type: 'text', clips: [clip] }));
  await writeFile(path, JSON.stringify({ project: { name: 'Widget', tracks }, media: [] }));
  const recents = JSON.stringify([{ path, name: 'Widget' }]);
  await writeFile(join(data, 'settings.json'), JSON.stringify({ 'zx-lang': 'en', 'zx-recents': recents }));
  return path;
}
