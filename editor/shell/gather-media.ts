// Brings the media that would be lost with the program's own folders into the project's folder.
import type { GatheredFile, GatherItem } from '../../common/bridge';
import { zx } from '../base/bridge';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { mediaFolder, projectName } from './project-paths';
import { state } from './state';
import { undisturbed } from './undisturbed';

const sameText = (a: string, b: string): boolean => a.toLowerCase() === b.toLowerCase();
const isIn = (folder: string, path: string): boolean => path.toLowerCase().startsWith(folder.toLowerCase());

/**
 * Marks what the project needs as copies of its own: always what its old folder holds, and the user's own files if they
 * want that.
 */
async function chooseCopies(
  items: GatherItem[],
  projectPath: string,
  previous: string | null,
): Promise<void> {
  const target = mediaFolder(projectPath);
  const outside = items.filter((item) => !isIn(target, item.path));
  const gathered = (item: GatherItem): boolean => previous !== null && isIn(mediaFolder(previous), item.path);
  const used = S.usedMedia();
  const external = outside.filter((item) => !gathered(item) && used.has(item.id));
  const question = { n: external.length, dir: `${projectName(projectPath)}_media` };
  const copyExternal =
    external.length > 0 && (await U.confirm(I18N.t('app.copyUsedMediaQuestion', question)));
  for (const item of outside) item.copy = gathered(item) || (copyExternal && external.includes(item));
}

function listenOnce(): void {
  if (state._gatherListener) return;
  state._gatherListener = true;
  zx.on('gatherProgress', ({ i, n, name }) =>
    U.progress.set(n ? ((i - 1) / n) * 100 : 0, I18N.t('progress.loadProjectFile', { i, n, name })),
  );
}

function pointTo({ id, to }: GatheredFile): void {
  const item = S.mediaById(id);
  if (!item) return;
  // A converted copy goes on playing in place of a file that the window can't open.
  if (!item.playPath || item.playPath === item.path) {
    if (item.playPath) item.playPath = to;
    item.url = U.toFileURL(to);
  }
  item.path = to;
  // not built yet: the media's players open the file at its new place
}

/** After the project was written to its place; `poprzedni` is the place before. Answers how many files have moved. */
export async function gatherMedia({ poprzedni }: { poprzedni: string | null }): Promise<number> {
  const { projectPath } = S;
  const items = S.media
    .filter((item) => item.path && !item.missing && !item.sfxId)
    .map(({ id, path }): GatherItem => ({ id, path, copy: false }));
  if (!projectPath || items.length === 0) return 0;
  if (!poprzedni || !sameText(poprzedni, projectPath)) await chooseCopies(items, projectPath, poprzedni);

  listenOnce();
  const gather = () => zx.gatherMedia(projectPath, items);
  let files: GatheredFile[];
  try {
    const copies = items.some((item) => item.copy);
    files = await (copies ? undisturbed(I18N.t('progress.gatherMedia'), gather) : gather());
  } catch (error) {
    console.warn('gatherMedia:', error);
    return 0;
  }
  if (files.length === 0) return 0;
  files.forEach(pointTo);
  redraw('frame');
  const dir = U.fileName(U.dirName(files[0].to));
  U.toast(`📁 ${I18N.t('app.mediaGathered', { n: files.length, dir })}`);
  return files.length;
}
