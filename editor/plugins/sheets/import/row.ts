// An animation of the import: the state that it is for, its speed, and its frames.
import { el, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { _stany, type FramesContext } from '../../frames/context';
import { dropPlace } from '../../frames/window/drag';
import { numberField } from '../../frames/window/number-field';
import { isTaken } from '../pace';
import { odwroc, polacz, przenies, usunRzad, wahadlo } from './arrange';
import { button, choice } from './controls';
import { step } from './history';
import { play } from './preview';
import { zaznaczRzad } from './select';
import { type ImportRow, type ImportSource, view } from './state';
import { DRAGGED, tileOf } from './tile';

const LONGEST = 30;

function statesFor(ctx: FramesContext, { nazwa, stan }: ImportRow): [value: string, label: string][] {
  const { t } = I18N;
  // A new state that was already chosen stays as it is, or the row's value would be missing from
  // the options. Otherwise the name makes one: "Walk Left" becomes "+walk left". Trimming comes
  // after cutting, so that no space is left at the cut.
  const made = stan.startsWith('+') ? stan : `+${nazwa.toLowerCase().slice(0, LONGEST).trim()}`;
  const name = made.slice(1);
  return [
    ['', `— ${t('pwi.skip')}`],
    ..._stany(ctx).map(({ value, label }): [string, string] => [value, label]),
    ...(ctx.F.custom ? [[made, `＋ ${t('pwi.newState', { name })}`] as [string, string]] : []),
  ];
}

const FPS = { min: 0, max: 30, step: 1 };

function speedField(head: HTMLElement, row: ImportRow): void {
  // A speed of 0 is shown as an empty field with a dash, since the row then follows its state.
  const field = numberField(head, I18N.t('pwi.fps'), row.fps || '', FPS, (typed) => {
    row.fps = Math.round(typed);
    // Typing a speed also makes this the played row, so the preview shows the change.
    play(row);
    view.rysuj();
  });
  field.placeholder = '—';
  field.title = I18N.t('pwi.fpsTip');
}

/**
 * The buttons keep `source` and the index `i` from the time of drawing. After rows were merged,
 * deleted or put back, the rows must be drawn again, or a button would act on another row.
 */
export function _rzad(ctx: FramesContext, source: ImportSource, i: number): HTMLElement {
  const { t } = I18N;
  const row = source.wiersze[i];
  const { klatki } = row;
  const box = el('section', `pwi-row${row.stan ? ' meant' : ''}`);
  const name = button(row.nazwa, { title: t('pwi.rowNameTip'), run: () => zaznaczRzad(row) });
  name.classList.add('pwi-name');
  const head = el('div', 'pwi-line');
  head.append(
    name,
    '→',
    choice(t('pwf.newState'), statesFor(ctx, row), row.stan, (stan) => step(() => (row.stan = stan))),
  );
  speedField(head, row);
  // Counts only the frames that will be written; the strip below shows the skipped ones too.
  head.append(
    textEl('span', 'dim num', t('pwi.frames', { n: klatki.filter(isTaken).length })),
    el('span', 'pwf-space'),
    button('⤒', { title: t('pwi.mergeUp'), run: () => polacz(source, i), isOff: i === 0 }),
    button('⇄', { title: t('pwi.reverse'), run: () => odwroc(row), isOff: klatki.length < 2 }),
    button('↔', { title: t('pwi.pingpong'), run: () => wahadlo(row), isOff: klatki.length < 3 }),
    button('🗑', { title: t('pwi.deleteRow'), run: () => usunRzad(source, i) }),
  );
  const strip = el('div', 'pwi-strip');
  strip.append(...klatki.map(tileOf));
  // A drop on the strip passes the index behind the last frame, while a drop on a tile passes a
  // place next to that tile. This is also how an empty row can receive frames.
  dropPlace(strip, [DRAGGED], () => przenies(row, klatki.length));
  box.append(head, strip);
  // `mouseenter` doesn't fire again while the mouse moves among the tiles and buttons inside the
  // box.
  box.addEventListener('mouseenter', () => play(row));
  return box;
}
