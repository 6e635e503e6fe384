// Asks before the files of a project are looked for on other computers: Windows logs the user in wherever it looks.
import { zx } from '../../base/bridge';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem, Project } from '../../model/types';

/** The servers on which the user wants to open files. */
const KEY = 'zx-servers';
/** Windows takes both slashes for the same, and knows a longer way to write "\\server\share". */
const SERVER = /^[\\/]{2}(?:[?.][\\/]UNC[\\/])?([^\\/]+)/i;

/** "" for files on the user's own disks, and on network drives with a letter. */
const serverOf = (path: unknown): string => SERVER.exec(String(path))?.[1].toLowerCase() ?? '';

/** Before such a path, which then is none: no request finds anything there. */
const CLOSED = ' ';

/** As it stands in the project's file. */
export const storedPath = (path: string): string => path.trimStart();

async function isWanted(server: string): Promise<boolean> {
  const question = I18N.t('state.foreignServer', { server });
  if (!(await zx.confirmLoss(question, I18N.t('ribbon.open'), I18N.t('state.leaveMissing')))) return false;
  const stored = storedJson(KEY);
  settings.setItem(KEY, JSON.stringify([...(Array.isArray(stored) ? stored : []), server]));
  return true;
}

/** Media on servers that the user doesn't want count as missing from now on, and working films there are made anew. */
export async function askForServers(
  project: Project,
  media: Pick<MediaItem, 'path' | 'dvd'>[],
  projectPath: string | null,
): Promise<void> {
  if (!navigator.platform.startsWith('Win')) return;
  const clips = [...S.everyClip(project)];
  const works = clips.flatMap(({ reverse, stab, audio }) => [reverse?.path, stab?.path, audio.denoisePath]);
  const paths = [...media.flatMap(({ path, dvd }) => [path, ...(dvd?.files ?? [])]), ...works];
  const stored = storedJson(KEY);
  const open = new Set(['', serverOf(projectPath), ...(Array.isArray(stored) ? stored : [])]);
  for (const server of new Set(paths.map(serverOf)))
    if (!open.has(server) && (await isWanted(server))) open.add(server);

  const isClosed = (path: unknown): boolean => !open.has(serverOf(path));
  const close = (path: string): string => (isClosed(path) ? CLOSED + path : path);
  for (const item of media) {
    item.path = close(item.path);
    if (item.dvd) item.dvd.files = item.dvd.files.map(close);
  }
  for (const { reverse, stab, audio } of clips) {
    for (const file of [reverse, stab]) if (file && isClosed(file.path)) file.path = '';
    if (isClosed(audio.denoisePath)) audio.denoisePath = null;
  }
}
