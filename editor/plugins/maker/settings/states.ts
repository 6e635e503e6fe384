// States: while a condition holds, fields of a layer have other values.
import type { WidgetState } from '../../../../common/bridge';
import { OPERATORY } from '../../../../common/plugins/checks/bindings';
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import type { MadeWidget } from '../state';
import {
  _input,
  _karta,
  _liczba,
  _podpowiedz,
  _pole,
  _przycisk,
  type Tab,
  _wiersz,
  _wybor,
} from './controls';
import { curveChoice, layerAtHand, layerChoice } from './layer-fields';
import { _zrodla } from './sources';
import { pairs, pairsText, _wartosc } from './texts';

const LONGEST = 30;

function card(def: MadeWidget, state: WidgetState, again: () => void): HTMLElement {
  const { t } = I18N;
  const { when } = state;
  const operator = _wybor(
    OPERATORY.map((op) => [op, op] as const),
    when.op,
    (op) => (when.op = op as typeof when.op),
  );
  const set = _input(pairsText(state.set, ';'), (text) => (state.set = pairs(text, ';')), {
    placeholder: 'transform.opacity=1; text.color=#ffcc00',
  });
  const seconds = _liczba(state.dur, (value) => {
    state.dur = clamp(value, 0, LONGEST);
    again();
  });
  const fields = _pole(t('pwe.set'), set, t('pwe.setTip'));
  fields.classList.add('pwe-long');
  return _karta(
    [
      _wiersz(
        _pole(
          t('pwe.layer'),
          layerChoice(state.layer, (id) => (state.layer = id)),
        ),
        _pole(
          t('pwe.when'),
          _wybor(_zrodla(def, false), when.from, (from) => (when.from = from)),
        ),
        _pole(' ', operator),
        _pole(
          t('pwe.valuePh'),
          _input(when.value, (text) => (when.value = _wartosc(text))),
        ),
      ),
      _wiersz(
        fields,
        _pole(t('pwe.dur'), seconds),
        _pole(
          t('pwe.curve'),
          curveChoice(state.ease, (ease) => (state.ease = ease)),
        ),
      ),
    ],
    () => {
      def.states = def.states.filter((other) => other !== state);
      again();
    },
  );
}

export const _tabStany: Tab = (def, again) => {
  const hint = _podpowiedz(I18N.t('pwe.statesHint'));
  const layer = layerAtHand();
  if (!layer) return [hint];
  const add = (): void => {
    def.states.push({
      layer: layer.id,
      when: { from: 'progress', op: '>=', value: 0.5 },
      set: { 'transform.opacity': 1 },
      dur: 0.3,
      ease: 'ease-out',
    });
    again();
  };
  return [
    hint,
    ...def.states.map((state) => card(def, state, again)),
    _przycisk(`＋ ${I18N.t('pwe.addState')}`, add),
  ];
};
