// Lists the library in the media panel: films and pictures above, sounds below.
import { byId } from '../base/elements';
import { U } from '../base/u';
import { I18N, type TextKey } from '../i18n/i18n';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { auditionStop } from './audition';
import { isFound, searchText } from './search';
import { state } from './state';
import { _mediaTile } from './tiles';
import { refreshUsage } from './usage';

function emptyBox(text: string): HTMLElement {
  const box = U.el('p', 'empty');
  box.textContent = text;
  return box;
}

/** The text holds markup, and follows a switch of the language by its mark. */
function hintBox(key: TextKey): HTMLElement {
  const box = U.el('p', 'empty', I18N.t(key));
  box.dataset.i18nHtml = key;
  return box;
}

function fill(gridId: string, countId: string, items: MediaItem[], empty: () => HTMLElement): void {
  byId(gridId).replaceChildren(...(items.length ? items.map(_mediaTile) : [empty()]));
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
