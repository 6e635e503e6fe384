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

const drawn = new WeakMap<MediaItem, { look: unknown[]; tile: HTMLElement }>();

/** The same tile while nothing on it changes: with a new one, a click or drag under way would be lost. */
function tileOf(item: MediaItem): HTMLElement {
  const { name, path, type, duration, missing, thumb, waveform } = item;
  const look = [I18N.lang, name, path, type, duration, missing, thumb, waveform];
  const known = drawn.get(item);
  if (known && look.every((value, i) => value === known.look[i])) return known.tile;
  const tile = _mediaTile(item);
  drawn.set(item, { look, tile });
  return tile;
}

/** Touches only the children that aren't in their place yet. */
function setChildren(grid: HTMLElement, children: HTMLElement[]): void {
  const wanted = new Set<Element>(children);
  const gone = [...grid.children].filter((child) => !wanted.has(child));
  for (const old of gone) old.remove();
  for (const [i, child] of children.entries())
    if (grid.children[i] !== child) grid.insertBefore(child, grid.children[i] ?? null);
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
