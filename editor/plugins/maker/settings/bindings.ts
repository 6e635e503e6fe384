// Bindings: a field of a layer takes the value of a source.
import type { WidgetBinding } from '../../../../common/bridge';
import { isNumber } from '../../../../common/plugins/patterns';
import { I18N } from '../../../i18n/i18n';
import { _warstwyEdycji, typeOfLayer } from '../layers';
import type { MadeWidget } from '../state';
import { cardOf, hintText, _input, labelled, smallButton, type Tab, _wiersz, _wybor } from './controls';
import { curveChoice, fieldsOf, layerAtHand, layerChoice } from './layer-fields';
import { _zrodla } from './sources';
import { _lista, numberOrText } from './texts';

/**
 * Drawing the card already gives the binding an empty `map` if it had none. The handlers below
 * change that same object in place, and an emptied setting is deleted from it instead of being
 * kept as an empty value.
 */
function mapping(binding: WidgetBinding): HTMLElement {
  const { t } = I18N;
  const map = (binding.map ??= {});
  const from = _input(
    map.in?.join(', '),
    (text) => {
      // Entries that aren't numbers are dropped before the count, and a range needs two ends: "0,
      // 1" is stored as [0, 1], while "5" alone removes the range that was there.
      const numbers = _lista(text).filter(isNumber);
      if (numbers.length >= 2) map.in = numbers;
      else delete map.in;
    },
    { placeholder: '0, 1' },
  );
  const to = _input(
    map.out?.join(', '),
    (text) => {
      // Unlike the input range, these aren't filtered by isNumber, and a single value is enough.
      const values = _lista(text);
      if (values.length > 0) map.out = values;
      else delete map.out;
    },
    { placeholder: '0, 100' },
  );
  const format = _input(
    map.format,
    (text) => {
      if (text) map.format = text;
      else delete map.format;
    },
    { placeholder: t('pwe.formatPh') },
  );
  return _wiersz(
    labelled(t('pwe.mapIn'), from, t('pwe.mapInTip')),
    labelled(t('pwe.mapOut'), to, t('pwe.mapOutTip')),
    labelled(
      t('pwe.curve'),
      curveChoice(map.curve ?? 'linear', (curve) => (map.curve = curve)),
    ),
    labelled(t('pwe.format'), format, t('pwe.formatTip')),
  );
}

/** Words that a new text parameter takes over become what it begins with: otherwise the title would vanish. */
function keepWords({ params }: MadeWidget, { layer, to, from }: WidgetBinding): void {
  // The source is compared with the whole "param.<key>", so "progress" or "const" finds no
  // parameter and nothing is taken over.
  const p = params.find(({ key }) => from === `param.${key}`);
  const words = _warstwyEdycji().find(({ id }) => id === layer)?.text?.content;
  // `||=` fills only an empty default, so words already typed there win over those of the layer.
  if (to === 'text.content' && p?.type === 'text' && words) p.default ||= words;
}

function card(def: MadeWidget, binding: WidgetBinding, again: () => void): HTMLElement {
  const { t } = I18N;
  // The tab is built anew because the fields on offer depend on the type of the layer.
  // `binding.to` stays as it was, even if the new layer doesn't offer it.
  const layer = layerChoice(binding.layer, (id) => {
    binding.layer = id;
    again();
  });
  const field = _wybor(fieldsOf(binding.layer), binding.to, (to) => (binding.to = to));
  // `from` must be set before keepWords, which reads it from the binding. The rebuild then shows
  // or hides the field for a constant, which only "const" has.
  const source = _wybor(_zrodla(def, true), binding.from, (from) => {
    binding.from = from;
    keepWords(def, binding);
    again();
  });
  const value = _input(binding.value, (text) => (binding.value = numberOrText(text)), {
    placeholder: t('pwe.valuePh'),
  });
  return cardOf(
    [
      _wiersz(
        labelled(t('pwe.layer'), layer),
        labelled(t('pwe.field'), field),
        labelled(`← ${t('pwe.source')}`, source),
        ...(binding.from === 'const' ? [labelled(t('pwe.valuePh'), value)] : []),
      ),
      mapping(binding),
    ],
    () => {
      // Compared by identity, so another binding with the same contents stays.
      def.bindings = def.bindings.filter((other) => other !== binding);
      again();
    },
  );
}

export const _tabPowiazania: Tab = (def, again) => {
  const hint = hintText(I18N.t('pwe.bindingsHint'));
  const layer = layerAtHand();
  if (!layer) return [hint];
  const add = (): void => {
    // Opacity is among the fields offered for every type of layer, so it suits whatever isn't a
    // text.
    const to = typeOfLayer(layer) === 'text' ? 'text.content' : 'transform.opacity';
    def.bindings.push({ layer: layer.id, to, from: 'progress', map: {} });
    again();
  };
  return [
    hint,
    ...def.bindings.map((binding) => card(def, binding, again)),
    smallButton(`＋ ${I18N.t('pwe.addBinding')}`, add),
  ];
};
