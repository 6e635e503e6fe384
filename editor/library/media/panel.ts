// Lists the library in the media panel: films and pictures above, sounds below.
import { byId, el, textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { auditionStop } from './audition';
import { keeper, setChildren } from './kept-elements';
import { isFound, searchText } from '../search';
import { state } from '../state';
import { _mediaTile } from './tiles';
import { refreshUsage } from './usage';

const emptyBox = (text: string): HTMLElement => textEl('p', 'empty', text);

/** The text holds markup, and follows a switch of the language by its mark. */
function hintBox(key: TextKey): HTMLElement {
  const box = el('p', 'empty', I18N.t(key));
  box.dataset.i18nHtml = key;
  return box;
}

const keepTile = keeper(_mediaTile);

function tileOf(item: MediaItem): HTMLElement {
  const { name, path, type, duration, missing, thumb, waveform } = item;
  return keepTile(item, I18N.lang, name, path, type, duration, missing, thumb, waveform);
}

function fill(gridId: string, countId: string, items: MediaItem[], empty: () => HTMLElement): void {
  setChildren(byId(gridId), items.length ? items.map(tileOf) : [empty()]);
  byId(countId).textContent = items.length ? `(${items.length})` : '';
}

export function renderLibrary(): void {
  // Its project was closed.
  if (state._audId && !S.mediaById(state._audId)) auditionStop();
  const q = searchText();
  const found = S.media.filter(isFound);
  const isSound = ({ type }: MediaItem): boolean => type === 'audio';
  fill(
    'mediaGrid',
    'cntVideo',
    found.filter((item) => !isSound(item)),
    () => (q ? emptyBox(I18N.t('media.noResultsFor', { q })) : hintBox('media.dropHint')),
  );
  fill('audioList', 'cntAudio', found.filter(isSound), () =>
    q ? emptyBox(I18N.t('media.noResults')) : hintBox('media.noAudioFiles'),
  );
  refreshUsage();
}
