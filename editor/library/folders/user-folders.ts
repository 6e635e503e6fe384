// Folders of the user's own material, at hand in every project without an import.
import type { DirListing } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { debounce } from '../../base/debounce';
import { byId, el, nameAfter, textEl } from '../../base/window/elements';
import { icon, iconButton } from '../../base/window/icons';
import { U } from '../../base/u';
import { fileName } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { mediaRows } from './folder-media';
import { _renderSfxFiles } from './folder-sounds';
import {
  _files,
  folderState,
  forgetListing,
  get,
  listing,
  _load,
  refresh,
  _save,
  type FolderKind,
} from './folder-store';
import { keeper, setChildren } from '../media/kept-elements';
import { searchText } from '../search';
import { openSection, ownSection } from '../sections';

/**
 * Awaits the picker, then the reading, and a cancelled picker changes nothing. The path is saved
 * before it is read, so the folder is already in the list while the reading runs. Adding a folder
 * twice keeps one entry but reads it again.
 */
export async function add(kind: FolderKind): Promise<void> {
  const dir = await zx.pickFolder();
  if (!dir) return;
  const folders = _load();
  if (!folders[kind].includes(dir)) folders[kind].push(dir);
  _save(folders);
  if (kind === 'sfx') openSection('sfxFolders');
  // Rows and message take their numbers from the listing, so both wait until this reading is over;
  // drawn earlier, they would show no count.
  await refresh(kind, dir);
  render(kind);
  U.toast(I18N.t('folders.added', { n: listing(kind, dir)?.files.length ?? 0, dir }));
}

/** Out of the list; the files on the disk stay. */
function remove(kind: FolderKind, dir: string): void {
  // The saved list and the kept listing must both lose the folder before the drawing, which builds
  // its rows from them.
  const folders = _load();
  folders[kind] = folders[kind].filter((other) => other !== dir);
  _save(folders);
  forgetListing(kind, dir);
  render(kind);
  U.toast(I18N.t('folders.removed'));
}

/**
 * Empty text stands for a folder not read yet, which differs from one that was read and not found:
 * only the latter is called missing.
 */
function countText(kind: FolderKind, dir: string): string {
  const found = listing(kind, dir);
  if (!found) return '';
  return found.exists ? I18N.t('folders.fileCount', { n: found.files.length }) : I18N.t('folders.missing');
}

function _folderRow(kind: FolderKind, dir: string): HTMLElement {
  // Where no last part can be taken from the path, the whole path serves as the name, so the row
  // is never without a label.
  const name = fileName(dir) || dir;
  // The drawing replaces the very row whose button started this; the new count therefore appears
  // on a new row, and nothing may be written to the old one afterwards.
  const readAgain = async (): Promise<void> => {
    await refresh(kind, dir);
    render(kind);
    U.toast(I18N.t('folders.refreshed', { name }));
  };
  const row = el('div', 'folder-row');
  const label = textEl('span', 'row-name', name);
  label.title = dir;
  row.append(
    icon('folder'),
    label,
    textEl('span', 'dim num', countText(kind, dir)),
    iconButton('refresh-cw', I18N.t('folders.refreshTooltip'), () => void readAgain()),
    iconButton('x', I18N.t('folders.removeTooltip'), () => remove(kind, dir)),
  );
  nameAfter(name, row.querySelectorAll('button'));
  return row;
}

const folderRows = (kind: FolderKind): HTMLElement[] => get(kind).map((dir) => _folderRow(kind, dir));

/** Kept while nothing changes: the media list is drawn with every file that comes into the library. */
const mediaFolders = keeper((_box: HTMLElement) => {
  const rows = el('div');
  rows.append(...folderRows('media'));
  return rows;
});

/**
 * Draws the hint when no folder is listed, otherwise the kept folder rows followed by rows for the
 * files that match the search. Without the box on the page it does nothing.
 */
function renderMedia(): void {
  const box = document.getElementById('userDirsMedia');
  if (!box) return;
  const folders = get('media');
  const counter = byId('cntFolders');
  if (folders.length === 0) {
    counter.textContent = '';
    box.replaceChildren(textEl('p', 'hint', I18N.t('folders.mediaEmptyHint')));
    return;
  }
  const filter = searchText();
  const total = _files('media', '').length;
  const found = _files('media', filter);
  // With 12 files of which 3 match, the text is made from n = 3 and total = 12; without a search
  // it is simply "(12)".
  counter.textContent = filter ? I18N.t('folders.countOfTotal', { n: found.length, total }) : `(${total})`;
  // Everything a folder row shows has to be in this list, or the kept rows would go stale: the
  // language for the labels, the paths for the names, the listings for the counts.
  const look = [I18N.lang, ...folders, ...folders.map((dir) => listing('media', dir))];
  setChildren(box, [mediaFolders(box, ...look), ...mediaRows(found)]);
}

function soundFolders(): HTMLElement {
  const button = textEl('button', 'btn small ghost', `＋ ${I18N.t('folders.folderBtn')}`);
  button.title = I18N.t('folders.addSfxTooltip');
  button.addEventListener('click', () => void add('sfx'));
  const folders = folderRows('sfx');
  // Without folders the count is null rather than 0, and the body is the hint alone.
  return ownSection('sfxFolders', {
    title: `📁 ${I18N.t('folders.mySounds')}`,
    count: folders.length > 0 ? _files('sfx', '').length : null,
    button,
    body:
      folders.length > 0 ? [...folders, soundFiles()] : [textEl('p', 'hint', I18N.t('folders.sfxEmptyHint'))],
  });
}

function soundFiles(): HTMLElement {
  const files = el('div');
  _renderSfxFiles(files);
  return files;
}

/** While something is searched for, only what was found. */
function renderSfx(): void {
  // A search drops the folder section with its button and leaves the matching files; when none
  // match, the box is emptied.
  const { _sfxFilter: q } = folderState;
  const found = (): HTMLElement[] => (_files('sfx', q).length > 0 ? [soundFiles()] : []);
  document.getElementById('userDirsSfx')?.replaceChildren(...(q ? found() : [soundFolders()]));
}

const render = (kind: FolderKind): void => (kind === 'sfx' ? renderSfx() : renderMedia());

/** Milliseconds in which all folders of a drive have said that it is back. */
const SETTLED_MS = 300;

/** Each is shown once it is read: the drive of another may not answer. */
function readThose(isDue: (found: DirListing | undefined) => boolean): void {
  // The readings run side by side and nobody waits for them here. Each one that ends draws its
  // whole kind again, so a slow folder holds back only its own result.
  for (const kind of ['sfx', 'media'] as const)
    for (const dir of get(kind))
      if (isDue(listing(kind, dir))) void refresh(kind, dir).then(() => render(kind));
}

/**
 * Due are folders never read and those last seen as missing; a folder known to exist is not read
 * again.
 */
const findMissing = (): void => readThose((found) => !found?.exists);

/** Milliseconds in which the second click of a double click has come: it must not hit the next file. */
const CLICKED_MS = 500;

/**
 * Only folders whose last listing holds exactly this path are read again; one without a listing
 * does not count.
 */
const readWith = (path: string): void =>
  readThose((found) => found?.files.some((file) => file.path === path) ?? false);

function init(): void {
  byId('btnAddMediaDir').addEventListener('click', (event) => {
    // The head around it opens and closes the section.
    event.stopPropagation();
    // Since the click no longer reaches the head, the section has to be opened here, or the new
    // folder would be added out of sight.
    byId('btnAddMediaDir').closest('.sec')?.classList.remove('closed');
    void add('media');
  });
  I18N.onChange(renderSfx);
  renderSfx();
  renderMedia();
  // Both lists are drawn first from what is known, so the panel does not wait for the disks; each
  // reading then draws its list again.
  findMissing();
  folderState.readAgain = debounce(readWith, CLICKED_MS);
  zx.on('drivesChanged', debounce(findMissing, SETTLED_MS));
}

/**
 * The methods are put onto `folderState` itself, so this is the same object and a field set
 * through either name is seen through both.
 */
export const UserFolders = Object.assign(folderState, { init, render, renderSfx });
