// What can be done to the selected keys.
import { setTitle } from '../../base/window/tooltips';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';
import { num, unitStr } from '../figures';
import { chosenKeys } from '../operations/selection';
import { chosenTimes } from '../operations/timing';
import { labelOf, meta } from '../properties';
import { state } from '../state';
import { frameOf } from '../time';
import { part, showValue } from './parts';

const input = (id: string): HTMLInputElement => part<HTMLInputElement>(id);

/**
 * Takes several ids in one string, separated by single spaces.
 */
function show(ids: string, isShown: boolean): void {
  for (const id of ids.split(' ')) part(id).hidden = !isShown;
}

/** Of keys of one property. */
function showKeyValue(clip: Clip, p: string, values: number[]): void {
  // The clip is passed along because the unit of a gauge comes from its widget.
  const { k, u, dec } = meta(p, clip);
  for (const id of ['kfeValueUnit', 'kfeOffsetUnit']) part(id).textContent = unitStr(u).trim();
  // Compared with a tolerance, as calculated values may differ in their last digits. `values` must
  // hold at least one entry; the caller returns earlier when nothing is chosen.
  const isSame = values.every((v) => Math.abs(v - values[0]) < 1e-9);
  // Stored values are multiplied for display: an opacity of 0.5 appears as 50. Differing values
  // leave the field empty, and the placeholder says why.
  showValue(input('kfeValue'), isSame ? num(values[0] * k, dec) : '');
  input('kfeValue').placeholder = isSame ? '' : I18N.t('kfe.valueDiff');
}

export function _renderInsp(clip: Clip): void {
  const chosen = [...chosenKeys(clip)];
  const props = [...new Set(chosen.map(([, p]) => p))];
  const { length } = chosen;
  show('kfeChosen kfeDeselect kfeCount', length > 0);
  show('kfeNone', length === 0);
  // Pasting needs no selection, so these buttons are set before the early return below.
  for (const button of state._box.querySelectorAll<HTMLButtonElement>('[data-kfe="paste"]'))
    button.disabled = state.clipboard.length === 0;
  part('kfePasteAlone').hidden = length > 0 || state.clipboard.length === 0;
  // From here on at least one key is chosen; the minimum of no times would be Infinity.
  if (length === 0) return;

  part('kfeCount').textContent = String(length);
  const names = part('kfeOf');
  names.textContent = props.map(labelOf).join(', ');
  setTitle(names, names.textContent);
  part('kfeTimeLabel').textContent = I18N.t(length > 1 ? 'kfe.timeFirst' : 'kfe.time');
  // With several keys the time and frame fields stand for the earliest one, in seconds and frames
  // from the start of the clip.
  const first = Math.min(...chosen.map(([{ t }]) => t));
  showValue(input('kfeTime'), num(first, 3));
  showValue(input('kfeFrame'), String(frameOf(first)));
  show('kfeValues', props.length === 1);
  show('kfeMixed', props.length > 1);
  if (props.length === 1)
    showKeyValue(
      clip,
      props[0],
      chosen.map(([{ v }]) => v),
    );

  // Gauge keys are left out because their movement has no choice of ease. A key without `e` counts
  // as smooth, as it does in the lanes.
  const moving = chosen.filter(([, p]) => p !== 'gauge').map(([{ e = 'smooth' }]) => e);
  show('kfeEases kfeEaseNote', moving.length > 0);
  show('kfeEaseGauge', moving.length === 0);
  // Buttons are matched by position, so the children of `kfeEases` must stand in the order of
  // `KF.EASES`, one for each ease.
  KF.EASES.forEach((ease, i) => {
    const button = part('kfeEases').children[i] as HTMLElement;
    // Lit only if all the keys agree: one smooth key and one of another ease light no button. With
    // gauge keys alone `every` is true for an empty list, but the buttons are hidden then.
    const isOn = moving.every((other) => other === ease);
    button.classList.toggle('on', isOn);
    button.ariaPressed = String(isOn);
    setTitle(button, `${I18N.t(`kfe.easeTip.${ease}`)} (${i + 1})`);
  });
  for (const id of ['kfeReverse', 'kfeStretch']) part<HTMLButtonElement>(id).disabled = length < 2;
  // Goes by the chosen times rather than the number of keys, and needs at least three.
  part<HTMLButtonElement>('kfeDistribute').disabled = chosenTimes().length < 3;
}
