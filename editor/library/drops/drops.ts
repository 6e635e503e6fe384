// Takes what the user drops onto the window from other programs into the library.
import { isForTextField } from '../../../desktop/page/guard';
import { zx } from '../../base/bridge';
import { byId } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { isProjectFile } from '../../model/project-paths';
import { browserDropInfo, importFromBrowser } from './browser-pictures';
import { droppedPositions, expandDroppedPaths, type DropPosition, type TellDropped } from './dropped-paths';
import { state } from '../state';

/** Marks what is dragged from the editor itself, like tiles, pictures and selected text. */
const OWN_DRAG = 'zx/own';

/** Browsers put the dragged picture there, only for as long as the drag lasts. */
const isTemporaryPicture = ({ name, path }: DropPosition): boolean =>
  /\.(png|jpe?g|gif|webp|avif|bmp|svg|ico)$/i.test(name) && /[\\/]te?mp[\\/]/i.test(path);

const isPackage = ({ name }: DropPosition): boolean => /\.tvlplugin$/i.test(name);

async function installPackages(packages: DropPosition[]): Promise<void> {
  for (const { path } of packages)
    await state
      .installFromPath(path)
      .catch((error: unknown) => console.warn(`plugin package ${path}:`, error));
}

async function importDropped(positions: DropPosition[]): Promise<void> {
  const errors: string[] = [];
  let refused = 0;
  const tell: TellDropped = (error, isRefused) => {
    errors.push(error);
    if (isRefused) refused++;
    U.toast(error, true);
  };
  let paths: string[];
  try {
    paths = await expandDroppedPaths(positions, tell);
  } catch (error) {
    console.warn('drop:', error);
    U.toast(I18N.t('media.importError', { name: positions[0].name }), true);
    return;
  }
  if (paths.length > Media.FEW_FILES) U.toast(I18N.t('media.importingFiles', { n: paths.length }));
  const { imported, skipped, errors: importErrors } = await Media.importFiles(paths);
  errors.push(...importErrors);
  const n = paths.length + refused;
  const bad = skipped + refused;
  // A few tiles speak for themselves where they are seen, and so does the notice that the library has the file already.
  const isSeen = n <= Media.FEW_FILES && byId('mediaGrid').checkVisibility();
  if (errors.length === 0 && (bad === 0 ? isSeen : n === 1)) return;
  const summary = bad
    ? I18N.t('media.importedPartial', { ok: imported, bad })
    : I18N.t('media.importedCount', { n: imported });
  Media.tellResult(n, summary, { imported, errors });
}

async function takeDrop(data: DataTransfer): Promise<void> {
  // All of this before the first wait, after which the browser has emptied the data.
  const { urls } = browserDropInfo(data);
  const files = [...data.files];
  const positions = await droppedPositions(data);
  const isOnDisk = (position: DropPosition): boolean =>
    position.path !== '' && !(urls.length > 0 && isTemporaryPicture(position));
  const onDisk = positions.filter(isOnDisk);
  if (onDisk.length === 0) {
    await importFromBrowser(files, urls);
    return;
  }
  const [{ path }, ...more] = onDisk;
  if (more.length === 0 && isProjectFile(path) && (await zx.fileExists(path))) {
    await state.openProjectPath(path);
    return;
  }
  await installPackages(onDisk.filter(isPackage));
  const media = onDisk.filter((position) => !isPackage(position));
  if (media.length > 0) await importDropped(media);
}

const isFromOutside = (event: DragEvent): boolean =>
  !event.defaultPrevented && !event.dataTransfer!.types.includes(OWN_DRAG) && !isForTextField(event);

export function initFileDrop(): void {
  const grid = byId('mediaGrid');
  const invite = (isInviting: boolean): boolean => grid.classList.toggle('drop', isInviting);
  document.addEventListener('dragstart', ({ dataTransfer }) => dataTransfer?.setData(OWN_DRAG, ''));
  document.addEventListener('dragover', (event) => {
    if (!isFromOutside(event)) return;
    event.preventDefault();
    event.dataTransfer!.dropEffect = 'copy';
    invite(true);
  });
  document.addEventListener('dragleave', ({ relatedTarget }) => {
    if (!relatedTarget) invite(false);
  });
  document.addEventListener('drop', (event) => {
    invite(false);
    if (!isFromOutside(event)) return;
    event.preventDefault();
    void takeDrop(event.dataTransfer!);
  });
}
