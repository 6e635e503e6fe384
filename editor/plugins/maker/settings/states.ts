// States: while a condition holds, fields of a layer have other values.
import type { WidgetState } from '../../../../common/bridge';
import { OPERATORY } from '../../../../common/plugins/checks/bindings';
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import type { MadeWidget } from '../state';
import {
  cardOf,
  hintText,
  _input,
  labelled,
  numberInput,
  smallButton,
  type Tab,
  _wiersz,
  _wybor,
} from './controls';
import { curveChoice, layerAtHand, layerChoice } from './layer-fields';
import { _zrodla } from './sources';
import { numberOrText, pairs, pairsText } from './texts';

/**
 * Upper limit for the duration of a state's change; a typed 45 is stored as 30.
 */
const LONGEST = 30;

/**
 * The controls write straight into the state object that def.states holds, so there is no separate
 * step that applies the card.
 */
function card(def: MadeWidget, state: WidgetState, again: () => void): HTMLElement {
  const { t } = I18N;
  const { when } = state;
  const operator = _wybor(
    OPERATORY.map((op) => [op, op] as const),
    when.op,
    (op) => (when.op = op as typeof when.op),
  );
  // The whole set is replaced by what the text says, and a part without a name or a value is
  // dropped. The semicolon leaves decimal commas alone: "transform.opacity=0,5; visible=false"
  // becomes the number 0.5 and the switch false.
  const set = _input(pairsText(state.set, ';'), (text) => (state.set = pairs(text, ';')), {
    placeholder: 'transform.opacity=1; text.color=#ffcc00',
  });
  const seconds = numberInput(state.dur, (value) => {
    // The redraw puts the clamped number back into the field.
    state.dur = clamp(value, 0, LONGEST);
    again();
  });
  const fields = labelled(t('pwe.set'), set, t('pwe.setTip'));
  fields.classList.add('pwe-long');
  return cardOf(
    [
      _wiersz(
        labelled(
          t('pwe.layer'),
          layerChoice(state.layer, (id) => (state.layer = id)),
        ),
        labelled(
          t('pwe.when'),
          _wybor(_zrodla(def, false), when.from, (from) => (when.from = from)),
        ),
        labelled(' ', operator),
        labelled(
          t('pwe.valuePh'),
          _input(when.value, (text) => (when.value = numberOrText(text))),
        ),
      ),
      _wiersz(
        fields,
        labelled(t('pwe.dur'), seconds),
        labelled(
          t('pwe.curve'),
          curveChoice(state.ease, (ease) => (state.ease = ease)),
        ),
      ),
    ],
    () => {
      // Removes this very object, so another state with the same settings stays.
      def.states = def.states.filter((other) => other !== state);
      again();
    },
  );
}

/**
 * Lists a card for each state and a button that adds one. A new state has to name a layer, so when
 * layerAtHand() finds none, only the hint is shown.
 */
export const _tabStany: Tab = (def, again) => {
  const hint = hintText(I18N.t('pwe.statesHint'));
  const layer = layerAtHand();
  if (!layer) return [hint];
  const add = (): void => {
    // A new state starts complete, so its card has a value for every control: from half of the
    // progress on, the layer's opacity is 1, reached in 0.3 with the curve "ease-out".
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
    smallButton(`＋ ${I18N.t('pwe.addState')}`, add),
  ];
};
