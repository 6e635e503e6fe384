// The pictures that can become frames, on the right of the frame editor.
import { byId, el, textEl } from '../../../base/window/elements';
import { fileName, withoutEnding } from '../../../base/values/paths';
import { I18N } from '../../../i18n/i18n';
import { _ctx } from '../context';
import { dodaj, zamienObraz } from '../edits';
import { state } from '../state';
import { _obrazy, type OfferedPicture } from '../thumbs';
import { dragPicture } from './drops';

/**
 * The name under the picture is short, without folder or ending; the tooltip has it in full.
 */
function tileOf({ value, name, url }: OfferedPicture): HTMLElement {
  const tile = el('button', 'pwf-picture');
  const image = Object.assign(el('img', 'pwf-checkers'), { alt: '', loading: 'lazy', draggable: false });
  image.src = url;
  tile.append(image, textEl('span', '', withoutEnding(fileName(name))));
  tile.title = `${name}\n${I18N.t('pwf.imgTip')}`;
  // The switch is read at the click, so changing it needs no new tiles.
  tile.addEventListener('click', () => (state._zamien ? zamienObraz(value) : dodaj(value)));
  // The drag carries the same value as JSON, and the strip hands it to `dodaj` with a place.
  dragPicture(tile, value);
  return tile;
}

export function _rysujObrazy(): void {
  const ctx = _ctx();
  if (!ctx) return;
  const offered = _obrazy(ctx);
  const grid = offered.flatMap((picture, i) => {
    // A heading comes wherever the group differs from that of the picture before. The first
    // picture has none before it, so it gets one too.
    const isFirst = picture.group !== offered[i - 1]?.group;
    return [...(isFirst ? [textEl('h3', '', picture.group)] : []), tileOf(picture)];
  });
  byId('pwfPictures').replaceChildren(
    ...(grid.length > 0 ? grid : [textEl('p', 'dim', I18N.t('pwf.noImages'))]),
  );
  // Written back because the filter can change without the field: adding files empties it and then
  // draws the pictures.
  byId<HTMLInputElement>('pwfFilter').value = state._filtr;
}
