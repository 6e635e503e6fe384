// A frame in its row: it's selected, dragged elsewhere, and skipped.
import { el } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { keeper } from '../../../library/media/kept-elements';
import { drag, dropPlace, isAfter } from '../../frames/window/drag';
import { wycinek } from '../../frames/thumbs';
import { isTaken } from '../pace';
import { pomin, przenies } from './arrange';
import { wybierz } from './select';
import { allRows, type ImportFrame, type ImportRow, state, view } from './state';

/** Marks frames that are dragged within the import. */
export const DRAGGED = 'text/pwi-k';

/**
 * Looked up at each event, because a frame may have moved to another row since its tile was made.
 * The frame must still be in some row.
 */
const rowOf = (frame: ImportFrame): ImportRow => allRows().find(({ klatki }) => klatki.includes(frame))!;

/** The tile itself must stay where it is, or its drag would end. */
function selectDragged(tile: HTMLElement, { fid }: ImportFrame): void {
  // Dragging one of several selected frames keeps them all selected; dragging any other selects
  // that one alone.
  if (state._zazn.has(fid)) return;
  state._zazn = new Set([fid]);
  for (const other of tile.closest('.pwi')!.querySelectorAll('.pwi-frame.selected'))
    other.classList.remove('selected');
  tile.classList.add('selected');
}

function make(frame: ImportFrame): HTMLElement {
  const tile = el('button', 'pwi-frame pwf-checkers');
  tile.title = I18N.t('pwi.frameTip');
  const picture = Object.assign(el('img'), { alt: '', draggable: false });
  // The picture is cut asynchronously, so the tile stands without it until the promise is
  // fulfilled.
  void wycinek(frame.url, frame.crop).then((cut) => (picture.src = cut));
  tile.append(picture, el('span', 'num'));
  tile.addEventListener('click', (event) => {
    state._pod = rowOf(frame);
    wybierz(frame.fid, event);
  });
  tile.addEventListener('dblclick', () => pomin(new Set([frame.fid])));
  // The dragged data is only a marker. `przenies` is given a row and a place but no frames, so
  // `selectDragged` has to put them into the selection when the drag starts.
  drag(tile, DRAGGED, '1', 'move');
  tile.addEventListener('dragstart', () => selectDragged(tile, frame));
  // `selectDragged` changed only the classes of tiles; the full drawing is made up for once the
  // drag is over.
  tile.addEventListener('dragend', () => view.rysuj());
  dropPlace(
    tile,
    [DRAGGED],
    (event) => {
      const row = rowOf(frame);
      // Over the third tile the index is 2: a drop before it passes 2, a drop after it 3.
      przenies(row, row.klatki.indexOf(frame) + (isAfter(tile, event) ? 1 : 0));
    },
    (event) => {
      // A null event takes both marks away.
      tile.classList.toggle('before', event !== null && !isAfter(tile, event));
      tile.classList.toggle('after', event !== null && isAfter(tile, event));
    },
  );
  return tile;
}

const kept = keeper(make);

/**
 * Selection, skipping and number can change while the element is kept, so they are set at each
 * drawing and not in `make`. The number is the place in the row, with skipped frames counted.
 */
export function tileOf(frame: ImportFrame, i: number): HTMLElement {
  const tile = kept(frame);
  tile.classList.toggle('selected', state._zazn.has(frame.fid));
  tile.classList.toggle('skipped', !isTaken(frame));
  tile.lastElementChild!.textContent = String(i + 1);
  return tile;
}
