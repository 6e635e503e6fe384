// Brings the media that would be lost with the program's own folders into the project's folder.
import type { GatheredFile, GatherItem } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { dirName, fileName } from '../../base/values/paths';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { lookAgain } from '../../jobs/changed-files';
import { Library } from '../../library/library';
import { isIn, mediaFolder, projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import type { MediaItem, Project } from '../../model/types';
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
    // A drawing that was given a size goes on being shown with it.
    if (!item.url.startsWith('data:')) item.url = U.toFileURL(to);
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

/** Copies the user's own files that the film shows; null when they don't want that. */
async function gatherExternal(projectPath: string, items: GatherItem[]): Promise<GatheredFile[] | null> {
  const used = S.usedMedia();
  const external = items.filter(({ id, path }) => used.has(id) && !isIn(mediaFolder(projectPath), path));
  if (external.length === 0) return [];
  const question = { n: external.length, dir: `${projectName(projectPath)}_media` };
  if (!(await U.confirm(I18N.t('app.copyUsedMediaQuestion', question)))) return null;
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

/** The media that haven't followed their project yet, by their ids, with its place before. */
const leftBehind = new WeakMap<Project, Map<string, string | null>>();

/** After the project was written to its place; `poprzedni` is the place before. Answers how many files came. */
export async function gatherMedia({ poprzedni }: { poprzedni: string | null }): Promise<number> {
  state._gathered = '';
  const { project, projectPath } = S;
  if (!projectPath) return 0;
  const removed = Library.removedMedia();
  const media = [...S.media, ...removed].filter(({ path, sfxId }) => path && !sfxId);
  const coming = new Map(leftBehind.get(project));
  if (poprzedni?.toLowerCase() !== projectPath.toLowerCase())
    for (const { id } of media) if (!coming.has(id)) coming.set(id, poprzedni);
  // The next save brings along what the film is being made of, what lies on a drive that is gone or silent, and what an
  // undo has brought back.
  const isLater = (item: MediaItem): boolean =>
    Exporter.running || item.missing === true || removed.includes(item);
  const later = media.filter(isLater);
  const left = new Map([...coming].filter(([id]) => later.some((item) => item.id === id)));
  leftBehind.set(project, left);
  // What the old place has gathered stays there for the old file.
  const isShared = ({ id, path }: MediaItem): boolean => {
    const from = coming.get(id);
    return !!from && isIn(mediaFolder(from), path);
  };
  const items = media
    .filter((item) => !isLater(item))
    .map((item): GatherItem => ({ id: item.id, path: item.path, copy: isShared(item) }));
  if (items.length === 0) return 0;

  const files = await gather(projectPath, items);
  // What the program made has come by itself: the question is about the others only.
  const came = new Set(files.map(({ id }) => id));
  const copied = await gatherExternal(
    projectPath,
    items.filter(({ id }) => coming.has(id) && !came.has(id)),
  );
  if (copied) files.push(...copied);
  // The answer holds for those that come later, too.
  else for (const item of later) if (!isShared(item)) left.delete(item.id);
  if (files.length === 0) return 0;
  redraw('frame', 'library');
  // From then on it is noticed when they are replaced.
  lookAgain();
  tellGathered(files);
  return files.length;
}
