// What can be done with the selected frames; without any it says how frames are arranged.
import { textEl } from '../../../base/window/elements';
import { icon } from '../../../base/window/icons';
import { I18N } from '../../../i18n/i18n';
import { isTaken } from '../pace';
import { nowyRzad, podziel, pomin, powiel, splitPlace, usunZaznaczone } from './arrange';
import { button } from './controls';
import { selectOnly } from './select';
import { allFrames, state } from './state';

export function drawBar(bar: HTMLElement): void {
  const { t } = I18N;
  const { _zr, _zazn } = state;
  // Removing a source or a row leaves its ids in `_zazn`, so only ids that still have a frame
  // count.
  const selected = allFrames().filter(({ fid }) => _zazn.has(fid));
  bar.hidden = _zr.length === 0;
  if (selected.length === 0) {
    bar.replaceChildren(textEl('span', 'dim', t('pwi.tip')));
    return;
  }
  // A selection can span several sources; the new row goes to the one that holds its first frame.
  const home = _zr.find(({ wiersze }) => wiersze.some(({ klatki }) => klatki.includes(selected[0])));
  // The same test as in `pomin`, so that label and effect agree: with one taken frame among three,
  // all three get skipped.
  const takes = selected.some(isTaken);
  const skip = button(t(takes ? 'pwi.skipSel' : 'pwi.unskip'), {
    title: t('pwi.skipTip'),
    // Wrapped, since the click listener would otherwise hand its event to `pomin` as the ids.
    run: () => pomin(),
  });
  skip.prepend(icon(takes ? 'eye-off' : 'eye'));
  bar.replaceChildren(
    textEl('b', '', t('pwi.selected', { n: selected.length })),
    button(`＋ ${t('pwi.newRow')}`, { title: t('pwi.newRowTip'), run: () => nowyRzad(home) }),
    button(`✂ ${t('pwi.split')}`, { title: t('pwi.splitTip'), run: podziel, isOff: !splitPlace() }),
    button(`⧉ ${t('pwi.duplicate')}`, { title: 'Ctrl+D', run: powiel }),
    skip,
    button(`✕ ${t('pwi.delete')}`, { title: 'Delete', run: usunZaznaczone }),
    button(t('pwi.deselect'), { title: '', run: () => selectOnly([]) }),
  );
}
