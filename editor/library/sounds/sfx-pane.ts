// The panel of sounds: the user's own ones, and the built-in effects by their categories.
import { zx } from '../../base/bridge';
import { byId, el, textEl } from '../../base/window/elements';
import { Recent } from '../../base/settings/recent';
import { debounce } from '../../base/debounce';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { SFX, type SfxDef } from '../../sound/sfx/sfx';
import { _files, folderState } from '../folders/folder-store';
import { fillGrid, heading, recentHeading } from '../looks/look-tiles';
import { _saveMy, keepFiles, myList } from './my-sfx';
import { _stopMyAudio, previewState } from './sfx-preview';
import { openSection, ownSection } from '../sections';
import { effectTile, myTile } from './sfx-tiles';
import { UserFolders } from '../folders/user-folders';

const SEARCH_DELAY_MS = 150;

export async function addMyFiles(): Promise<void> {
  const paths = await zx.openMedia().catch(() => []);
  if (paths.length === 0) return;
  const { added, skipped } = await keepFiles(paths);
  if (added > 0) openSection('mySfx');
  renderList();
  if (added > 0) U.toast(I18N.t('sfx.myAddedCount', { n: added }));
  else if (skipped > 0) U.toast(I18N.t('sfx.myOnlyAudio'), true);
  else U.toast(I18N.t('sfx.myAlreadyThere'));
}

/** Out of the list; the file on the disk stays. */
function removeMy(path: string): void {
  if (previewState._myPath === path) _stopMyAudio();
  _saveMy(myList().filter((entry) => entry.path !== path));
  renderList();
  U.toast(I18N.t('sfx.myRemoved'));
}

/** All effects while nothing is searched for. */
const isFound = (text: string): boolean => text.toLowerCase().includes(folderState._sfxFilter);

const myTiles = (): HTMLElement[] =>
  myList()
    .filter(({ name }) => isFound(name))
    .map((entry) => myTile(entry, () => removeMy(entry.path)));

function mySounds(): HTMLElement {
  const button = textEl('button', 'btn small ghost', `➕ ${I18N.t('sfx.myAddBtn')}`);
  button.title = I18N.t('sfx.myAddTitle');
  button.addEventListener('click', () => void addMyFiles());
  const tiles = el('div', 'tiles sounds');
  tiles.append(...myTiles());
  const count = tiles.childElementCount || null;
  return ownSection('mySfx', {
    title: `⭐ ${I18N.t('sfx.myTitle')}`,
    count,
    button,
    body: [
      textEl('p', 'hint', I18N.t('sfx.myHint')),
      count ? tiles : textEl('p', 'hint', I18N.t('sfx.myEmpty')),
    ],
  });
}

function recentTile(def: SfxDef): HTMLElement {
  const tile = effectTile(def);
  tile.append(textEl('span', 'tile-fav', '❤'));
  return tile;
}

function recentEffects(): HTMLElement[] {
  const tiles = Recent.get('sfx').flatMap((id) => {
    const def = SFX.byId(id);
    return def ? [recentTile(def)] : [];
  });
  return tiles.length > 0 ? [recentHeading(), ...tiles] : [];
}

const effects = (): HTMLElement[] =>
  SFX.CATS.flatMap(({ ico, key }, i) => {
    const category = I18N.t(key);
    const tiles = SFX.LIST.filter(
      ({ cat, nameKey, descKey }) =>
        cat === i && isFound(`${I18N.t(nameKey)} ${I18N.t(descKey)} ${category}`),
    ).map(effectTile);
    return tiles.length > 0 ? [heading(`${ico} ${category}`), ...tiles] : [];
  });

function found(q: string): HTMLElement[] {
  const tiles = [...myTiles(), ...effects()];
  const isEmpty = tiles.length === 0 && _files('sfx', q).length === 0;
  return isEmpty ? [textEl('p', 'empty', I18N.t('media.noResultsFor', { q }))] : tiles;
}

function renderList(): void {
  if (!document.getElementById('sfxGrid')) return;
  const q = folderState._sfxFilter;
  const tip = (): HTMLElement => textEl('p', 'hint', I18N.t('sfx.renderListHint'));
  fillGrid('sfxGrid', q ? found(q) : [mySounds(), ...recentEffects(), ...effects(), tip()]);
}

function search(): void {
  folderState._sfxFilter = byId<HTMLInputElement>('sfxSearch').value.trim().toLowerCase();
  const pane = byId('pane-sfx');
  pane.classList.toggle('searching', folderState._sfxFilter !== '');
  UserFolders.renderSfx();
  renderList();
  pane.querySelector('.pane-body')!.scrollTop = 0;
}

const init = (): void => byId('sfxSearch').addEventListener('input', debounce(search, SEARCH_DELAY_MS));

export const SfxPane = Object.assign(previewState, { init, renderList });
