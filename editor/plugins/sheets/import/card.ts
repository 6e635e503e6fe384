// A picture of the import, or a heap of them, with the rows found there.
import { el, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import type { FramesContext } from '../../frames/context';
import { dropPlace } from '../../frames/window/drag';
import { numberField } from '../../frames/window/number-field';
import { nowyRzad, removeSource } from './arrange';
import { button, choice } from './controls';
import { MOST_CELLS, ustawSiatke, ustawTryb, ustawUklad } from './layout';
import { _rzad } from './row';
import type { ImportSource, SheetSource } from './state';
import { DRAGGED } from './tile';

/**
 * Bounds for columns and rows alike; at least 1, as the size of a cell is divided by them.
 */
const CELLS = { min: 1, max: MOST_CELLS, step: 1 };

function sheetControls(source: SheetSource): HTMLElement {
  const { t } = I18N;
  const { W, H, tryb, kol, wier, uklad } = source;
  const line = el('div', 'pwi-line');
  const modes = [
    ['auto', t('pwi.modeAuto')],
    ['siatka', t('pwi.modeGrid')],
  ] as const;
  line.append(choice(t('pwi.modeTip'), modes, tryb, (value) => ustawTryb(source, value)));
  if (tryb === 'siatka') {
    numberField(line, t('pwi.cols'), kol, CELLS, (n) => ustawSiatke(source, 'kol', n));
    numberField(line, t('pwi.rows'), wier, CELLS, (n) => ustawSiatke(source, 'wier', n));
    // Only a rounded hint. `cellsOf` rounds the edges instead, so 100 px in 3 columns reads 33
    // here but is cut into 33, 34 and 33.
    line.append(textEl('span', 'dim num', `${Math.round(W / kol)}×${Math.round(H / wier)} px`));
  }
  const layouts = [
    ['rzedy', t('pwi.layoutRows')],
    ['calosc', t('pwi.layoutAll')],
    ['kolumny', t('pwi.layoutCols')],
  ] as const;
  line.append(choice(t('pwi.layoutTip'), layouts, uklad, (value) => ustawUklad(source, value)));
  return line;
}

const sizeOf = ({ W, H, lpc }: SheetSource): string => `${W}×${H}${lpc ? ' · LPC' : ''}`;

/**
 * The card is built from the source as it stands and never updates itself: removing the source or
 * making a row goes through `step`, which has the view drawn again.
 */
export function _karta(ctx: FramesContext, source: ImportSource): HTMLElement {
  const { t } = I18N;
  const card = el('article', 'pwi-card');
  const head = el('div', 'pwi-line');
  head.append(textEl('b', '', source.nazwa));
  if (source.typ === 'arkusz') head.append(textEl('span', 'dim num', sizeOf(source)));
  head.append(
    el('span', 'pwf-space'),
    button('🗑', { title: t('pwi.removeSource'), run: () => removeSource(source) }),
  );
  card.append(head);
  // Only a sheet has a size, a grid and a layout; a heap of single frames goes straight to its
  // rows.
  if (source.typ === 'arkusz') {
    card.append(sheetControls(source));
    if (source.bezTla) card.append(textEl('p', 'hint', t('pwi.bgRemoved', { name: source.bezTla })));
    if (source.sklejone) card.append(textEl('p', 'hint error', t('pwi.stuck')));
  }
  // Happens also to a heap whose pictures are all empty, which is added without a row.
  if (source.wiersze.length === 0) card.append(textEl('p', 'hint error', t('pwi.noFrames')));
  // Rows are passed by their place, which is how `polacz` and `usunRzad` address them too.
  card.append(...source.wiersze.map((_, i) => _rzad(ctx, source, i)));
  const newRow = textEl('p', 'pwi-new-row dim', `＋ ${t('pwi.dropNewRow')}`);
  // No ids are given, so the selected frames move, whatever the drop itself carries; without a
  // selection nothing happens.
  dropPlace(newRow, [DRAGGED], () => nowyRzad(source));
  card.append(newRow);
  return card;
}
