// The welcome screen: a new project, one from the disk, or one of the recent ones.
import { zx } from '../../base/bridge';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId, el, field, nameAfter, textEl } from '../../base/window/elements';
import { icon, iconButton } from '../../base/window/icons';
import { watchDrive } from '../../base/window/silent-drive';
import { debounce } from '../../base/debounce';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Library } from '../../library/library';
import { _saveRecents, recents, type RecentProject } from '../project/recent-projects';
import { relDate } from '../project/relative-date';
import { newProjectFlow, onlyOnce, openProject } from '../project/replace-project';

const SEARCH_DELAY_MS = 150;

export function _updateRecent(path: string, change: (entry: RecentProject) => void): void {
  const list = recents();
  const entry = list.find((one) => one.path === path);
  if (entry) {
    change(entry);
    _saveRecents(list);
  }
  renderWelcomeList();
}

function forget(path: string): void {
  _saveRecents(recents().filter((entry) => entry.path !== path));
  renderWelcomeList();
}

/** Its folder is gone too, as with a disk that is not connected. */
const isAway = (path: string): Promise<boolean> =>
  zx.checkPlace(path).then(
    () => false,
    () => true,
  );

export const openRecent = ({ path, pinned }: Pick<RecentProject, 'path' | 'pinned'>): Promise<void> =>
  openProject('app.loadError', async () => {
    const file = await zx.openProjectPath(path);
    if (!file) {
      U.toast(`${I18N.t('app.fileNotFound')} ${path}`, true);
      if (!pinned || !(await isAway(path))) forget(path);
    }
    return file;
  });

/** Not from under another dialog, which belongs to the open film. */
async function openDropped(path: string): Promise<void> {
  if (document.querySelector('.modal.open:not(#welcomeModal)')) return;
  await onlyOnce(() => openRecent({ path, pinned: false }));
}

/** What was clicked last. */
let chosen: RecentProject | undefined;

/** While a drive takes its time, the others' projects can be opened, or none. */
async function choose(entry: RecentProject): Promise<void> {
  chosen = entry;
  await zx.fileExists(entry.path).finally(watchDrive(entry.path, zx.isClosed));
  const isOpen = byId('welcomeModal').classList.contains('open');
  if (chosen === entry && isOpen) await onlyOnce(() => openRecent(entry));
}

function picture({ thumb }: RecentProject): HTMLElement {
  if (!thumb.startsWith('data:image/')) {
    const none = el('div', 'recent-pic');
    none.append(icon('clapperboard'));
    return none;
  }
  const image = el('img', 'recent-pic');
  image.src = thumb;
  image.alt = '';
  return image;
}

function rowOf(entry: RecentProject): HTMLElement {
  const { path, pinned } = entry;
  const row = el('div', pinned ? 'recent pinned' : 'recent');
  row.tabIndex = 0;
  row.ariaLabel = `${entry.name}, ${path}`;
  const place = textEl('div', 'recent-path', path);
  place.title = path;
  const pin = iconButton('pin', I18N.t(pinned ? 'app.unpin' : 'app.pin'), () =>
    _updateRecent(path, (stored) => (stored.pinned = !stored.pinned)),
  );
  pin.classList.toggle('on', pinned);
  const tools = el('div', 'recent-tools');
  tools.append(
    pin,
    iconButton('folder', I18N.t('app.showInFolder'), () => void zx.showInFolder(path).catch(console.warn)),
    iconButton('x', I18N.t('app.removeFromList'), () => forget(path)),
  );
  nameAfter(entry.name, tools.querySelectorAll('button'));
  row.append(
    picture(entry),
    textEl('div', 'recent-name', `${pinned ? '📌 ' : ''}📄 ${entry.name}`),
    place,
    textEl('div', 'recent-date', relDate(entry.time)),
    tools,
  );

  const open = ({ target }: Event): void => {
    if (!tools.contains(target as Node)) void choose(entry);
  };
  row.addEventListener('click', open);
  row.addEventListener('keydown', (event) => {
    if (event.key === 'Enter') open(event);
  });
  return row;
}

function sorted(list: RecentProject[]): RecentProject[] {
  const byName = byId<HTMLSelectElement>('wSort').value === 'name';
  return list.sort(
    (a, b) =>
      Number(b.pinned) - Number(a.pinned) ||
      (byName ? a.name.localeCompare(b.name, I18N.lang) : b.time - a.time),
  );
}

export function renderWelcomeList(): void {
  const wanted = field('wSearch').value.trim();
  const all = recents();
  const fits = (text: string): boolean => text.toLowerCase().includes(wanted.toLowerCase());
  const shown = sorted(all.filter(({ name, path }) => fits(name) || fits(path)));

  const count = wanted ? `${shown.length} ${I18N.t('app.of')} ${all.length}` : all.length;
  byId('wCount').textContent = all.length > 0 ? `(${count})` : '';
  const list = byId('wRecent');
  list.replaceChildren(...shown.map(rowOf));
  if (shown.length > 0) return;
  const none = wanted
    ? `${I18N.t('app.noProjectMatch')} ${I18N.quoted(wanted)}`
    : I18N.t('app.noSavedProjects');
  list.append(textEl('div', 'empty', none));
}

export function showWelcome(): void {
  chosen = undefined;
  renderWelcomeList();
  openDialog('welcomeModal');
}

export function wireWelcome(): void {
  Library.openProjectPath = openDropped;
  byId('wNew').addEventListener(
    'click',
    () =>
      void onlyOnce(async () => {
        await newProjectFlow();
        closeDialog('welcomeModal');
      }),
  );
  byId('wOpen').addEventListener('click', () => void onlyOnce(() => openProject()));
  field('wSearch').addEventListener('input', debounce(renderWelcomeList, SEARCH_DELAY_MS));
  byId('wSort').addEventListener('change', renderWelcomeList);
}
