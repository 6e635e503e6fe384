// The list of properties with their values at the playhead.
import { el, nameAfter, textEl } from '../../base/window/elements';
import { iconButton } from '../../base/window/icons';
import { setTitle } from '../../base/window/tooltips';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';
import { fmtVal } from '../figures';
import { keys, labelOf, meta, valueAt } from '../properties';
import { state } from '../state';
import { part, showValue } from './parts';

/**
 * The elements of a row that change later, kept so that drawing needn't search for them at each
 * frame.
 */
interface Row {
  p: string;
  box: HTMLElement;
  toggle: HTMLButtonElement;
  value: HTMLInputElement;
  count: HTMLElement;
  clear: HTMLElement;
}

let rows: Row[] = [];
/**
 * What the present rows were built from; empty before the first time, which matches no list.
 */
let built = '';

/**
 * The row carries its property in `data-row`, where `propertyOf` finds it from any element inside.
 * The buttons name their action in `data-kfe`, and the clear button's own handler does nothing.
 */
function makeRow(p: string): Row {
  const box = el('div', 'kfe-row');
  box.dataset.row = p;
  const toggle = el('button', 'kf-btn');
  toggle.dataset.kfe = 'toggle';
  toggle.title = I18N.t('kfe.toggleOn');
  const label = textEl('span', 'kfe-label', labelOf(p));
  label.title = I18N.t('kfe.labTip');
  const value = el('input', 'num');
  value.type = 'text';
  value.title = I18N.t('kfe.valTip');
  value.ariaLabel = labelOf(p);
  const count = el('span', 'num dim');
  count.title = I18N.t('kfe.cntTip');
  const clear = iconButton('x', I18N.t('kfe.clearTip'), () => {});
  clear.dataset.kfe = 'clear';
  box.append(toggle, label, value, count, clear);
  nameAfter(labelOf(p), [toggle, clear]);
  return { p, box, toggle, value, count, clear };
}

/** Rows stay as long as the clip has the same properties: what is typed into them stays too. */
function build(props: string[]): void {
  // The language is part of the comparison because labels and tips are written only when a row is
  // made. The order of the properties counts too.
  const wanted = JSON.stringify([I18N.lang, props]);
  if (wanted === built) return;
  built = wanted;
  rows = props.map(makeRow);
  part('kfeProps').replaceChildren(
    ...rows.flatMap(({ p, box }, i) => {
      // A heading stands before the first row of each group, which again needs the properties
      // sorted by group.
      const { grp } = meta(p);
      const isFirst = i === 0 || grp !== meta(rows[i - 1].p).grp;
      return isFirst ? [textEl('h3', 'kfe-gap', I18N.t(`kfe.grp.${grp}`)), box] : [box];
    }),
  );
  part('kfeFocus').replaceChildren(
    ...props.map((p) => Object.assign(textEl('option', '', labelOf(p)), { value: p })),
  );
}

/**
 * Sets what depends on the keys and the focus; the values depend on the playhead and are left to
 * `showValues`.
 */
export function _renderProps(clip: Clip, props: string[]): void {
  build(props);
  // After `build`, since new options would lose a choice made before them.
  part<HTMLSelectElement>('kfeFocus').value = state.focus ?? '';
  for (const { p, box, toggle, count, clear } of rows) {
    const { length } = keys(clip, p);
    box.classList.toggle('on', p === state.focus);
    box.classList.toggle('animated', length > 0);
    toggle.classList.toggle('animated', length > 0);
    count.textContent = length > 0 ? String(length) : '';
    // Hidden by visibility, so that the button keeps its room and the row doesn't shift when the
    // first key is set.
    clear.style.visibility = length > 0 ? '' : 'hidden';
  }
}

/** `t` is the playhead in the clip. */
export function showValues(clip: Clip, t: number): void {
  for (const { p, toggle, value } of rows) {
    // Goes through `showValue`, which leaves a field alone while the user is typing in it.
    showValue(value, fmtVal(p, valueAt(clip, p, t), clip));
    const isHere = KF.at(clip, p, t) !== null;
    toggle.classList.toggle('on', isHere);
    setTitle(toggle, I18N.t(isHere ? 'kfe.toggleOff' : 'kfe.toggleOn'));
    toggle.ariaPressed = String(isHere);
  }
}
