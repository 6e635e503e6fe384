// What can be set for the selected frame.
import type { ListItem } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { byId, el, explain, textEl, tickBox } from '../../../base/window/elements';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { type FramesContext, numberIn, type StateFrames } from '../context';
import { powiel, przenies, ustawPole, usun } from '../edits';
import { state } from '../state';
import { _nazwaObrazu } from '../thumbs';
import { type NumberLimits, numberField } from './number-field';

/** `usual` is what 0 means, or no number at all. */
const NUMBERS: [role: 'count' | 'dx' | 'dy' | 'rot' | 'scale', usual: number, limits: NumberLimits][] = [
  ['count', 1, { min: 1, max: 60, step: 1 }],
  ['dx', 0, { step: 1 }],
  ['dy', 0, { step: 1 }],
  ['rot', 0, { min: -180, max: 180, step: 1 }],
  ['scale', 1, { min: 0.1, max: 5, step: 0.01 }],
];

function button(text: string, tip: TextKey, action: () => void, isOff = false): HTMLButtonElement {
  const made = textEl('button', 'btn small ghost', text);
  explain(made, I18N.t(tip));
  made.disabled = isOff;
  made.addEventListener('click', action);
  return made;
}

/**
 * A role that the plugin gives no field for is left out. `ustawPole` gets the plugin's name of the
 * field, not the role, and `j` counts within the frames of the shown state.
 */
function fields(box: HTMLElement, { F }: FramesContext, item: ListItem, j: number): void {
  for (const [role, usual, limits] of NUMBERS) {
    const key = F[role];
    if (!key) continue;
    // A scale of 0 or none at all is shown as 1. This only fills the field; nothing is stored
    // until the user changes it.
    const shown = numberIn(item, key) || usual;
    numberField(box, I18N.t(`pwf.${role}`), shown, limits, (typed) => ustawPole(j, key, typed));
  }
  const { flip } = F;
  if (!flip) return;
  box.append(tickBox(I18N.t('pwf.flip'), Boolean(own(item, flip)), (isOn) => ustawPole(j, flip, isOn)));
}

export function _rysujInspektor(ctx: FramesContext, { klatki, isOwn }: StateFrames): void {
  const { t } = I18N;
  const box = byId('pwfInspector');
  const j = state._sel;
  const item = klatki[j];
  // Nothing lies at the selected place, for instance when the state has no frames, so a note takes
  // the place of the fields.
  if (!item) {
    box.replaceChildren(textEl('p', 'dim', t('pwf.noFrames')));
    return;
  }
  const of = klatki.length;
  box.replaceChildren(
    textEl('b', '', t('pwf.frameN', { n: j + 1, of })),
    textEl('span', 'pwf-picture-name dim', _nazwaObrazu(own(item, ctx.F.image))),
  );
  // The plugin's frames have the same fields and buttons; the note is there because the first
  // change copies them into the clip.
  if (!isOwn) box.append(textEl('p', 'hint', t('pwf.builtinNote')));
  fields(box, ctx, item, j);
  const buttons = el('div', 'pwf-line');
  buttons.append(
    button('◀', 'pwf.moveLeft', () => przenies(j, j - 1), j === 0),
    button('▶', 'pwf.moveRight', () => przenies(j, j + 1), j === of - 1),
    button(`⧉ ${t('pwf.duplicate')}`, 'pwf.duplicateTip', () => powiel(j)),
    button(`✕ ${t('pwf.delete')}`, 'pwf.deleteTip', () => usun(j)),
  );
  box.append(buttons);
}
