// Brings the media that would be lost with the program's own folders into the project's folder.
import type { GatheredFile, GatherItem } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { dirName, fileName } from '../../base/values/paths';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { lookAgain } from '../../jobs/changed-files';
import { isIn, mediaFolder, projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import type { Project } from '../../model/types';
import { Playback } from '../../playback/playback';
import { widgetsLeftBehind } from './embed-plugins';
import { state } from '../state';
import { undisturbed } from './undisturbed';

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
  // It names the old place.
  delete item._key;
  Playback.forgetMedia(item.id);
}

async function gather(projectPath: string, items: GatherItem[]): Promise<GatheredFile[]> {
  listenOnce();
  const work = () => zx.gatherMedia(projectPath, items);
  try {
    const copies = items.some((item) => item.copy);
    const files = await (copies ? undisturbed(I18N.t('progress.gatherMedia'), work) : work());
    files.forEach(pointTo);
    return files;
  } catch (error) {
    console.warn('gatherMedia:', error);
    return [];
  }
}

/** Copies the user's own files that the film shows, if they want that. */
async function gatherExternal(projectPath: string, items: GatherItem[]): Promise<GatheredFile[]> {
  const used = S.usedMedia();
  const external = items.filter(({ id, path }) => used.has(id) && !isIn(mediaFolder(projectPath), path));
  if (external.length === 0) return [];
  const question = { n: external.length, dir: `${projectName(projectPath)}_media` };
  if (!(await U.confirm(I18N.t('app.copyUsedMediaQuestion', question)))) return [];
  const files: GatheredFile[] = [];
  let left = external.map((item) => ({ ...item, copy: true }));
  do {
    const copied = await gather(projectPath, left);
    files.push(...copied);
    left = left.filter(({ id }) => !copied.some((file) => file.id === id));
    // Who believes the project complete deletes the sources.
  } while (
    left.length > 0 &&
    (await U.confirm(I18N.t('app.mediaNotCopied', { n: left.length, name: fileName(left[0].path) })))
  );
  return files;
}

function tellGathered(files: GatheredFile[]): void {
  const dir = fileName(dirName(files[0].to));
  const copied = files.filter((file) => file.copied).length;
  const counts = [
    ['app.mediaGathered', files.length - copied],
    ['app.mediaCopied', copied],
  ] as const;
  const lines = counts.filter(([, n]) => n > 0).map(([key, n]) => `📁 ${I18N.t(key, { n, dir })}`);
  const names = widgetsLeftBehind().join(', ');
  if (names) lines.push(`⚠ ${I18N.t('app.widgetsLeftBehind', { names })}`);
  state._gathered = lines.join('\n');
  U.toast(state._gathered);
}

/** The place before, of projects whose media have not followed them yet. */
const leftBehind = new WeakMap<Project, string | null>();

/** After the project was written to its place; `poprzedni` is the place before. Answers how many files came. */
export async function gatherMedia({ poprzedni }: { poprzedni: string | null }): Promise<number> {
  state._gathered = '';
  const { project, projectPath } = S;
  if (!projectPath) return 0;
  const from = leftBehind.has(project) ? leftBehind.get(project)! : poprzedni;
  if (Exporter.running) {
    // The film would lose what it is made of. The next save brings it along.
    leftBehind.set(project, from);
    return 0;
  }
  leftBehind.delete(project);
  const isNewPlace = from?.toLowerCase() !== projectPath.toLowerCase();
  // What the old place has gathered stays there for the old file.
  const isShared = (path: string): boolean => isNewPlace && from !== null && isIn(mediaFolder(from), path);
  const items = S.media
    .filter((item) => item.path && !item.missing && !item.sfxId)
    .map(({ id, path }): GatherItem => ({ id, path, copy: isShared(path) }));
  if (items.length === 0) return 0;

  const files = await gather(projectPath, items);
  if (isNewPlace) {
    // What the program made has come by itself: the question is about the others only.
    const came = new Set(files.map(({ id }) => id));
    const others = items.filter(({ id }) => !came.has(id));
    files.push(...(await gatherExternal(projectPath, others)));
  }
  if (files.length === 0) return 0;
  redraw('frame', 'library');
  // From then on it is noticed when they are replaced.
  lookAgain();
  tellGathered(files);
  return files.length;
}
