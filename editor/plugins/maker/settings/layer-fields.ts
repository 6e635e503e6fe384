// The layers, and their fields that bindings and states change.
import type { WidgetCurve, WidgetLayer } from '../../../../common/bridge';
import { KRZYWE } from '../../../../common/plugins/checks/bindings';
import { ZX_LOCALES } from '../../../i18n/locales';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { typeOfLayer, _warstwyEdycji } from '../layers';
import { layerTitle } from '../names';
import { type Options, _wybor } from './controls';

/**
 * Offered for a layer of any type, after the fields that belong to its own type.
 */
const OF_ALL = [
  'visible',
  'transform.x',
  'transform.y',
  'transform.scale',
  'transform.scaleX',
  'transform.scaleY',
  'transform.rotation',
  'transform.opacity',
];

/**
 * Keyed by every type of clip, so a new type doesn't compile until it has an entry here. An empty
 * list means that just the common fields are offered.
 */
const _CELE: Record<WidgetLayer['clip']['type'], string[]> = {
  text: [
    'text.content',
    'text.color',
    'text.size',
    'text.x',
    'text.y',
    'text.stroke',
    'text.bg',
    'text.font',
    'text.gradient',
  ],
  shape: ['shape.c1', 'shape.c2', 'shape.w', 'shape.h', 'shape.angle', 'shape.stroke', 'shape.strokeW'],
  image: ['asset'],
  video: [],
  logic: [],
};

/** Some have only their own name. */
const fieldName = (field: string): string =>
  Object.hasOwn(ZX_LOCALES.en, `pwe.to.${field}`) ? I18N.t(`pwe.to.${field}` as 'pwe.to.visible') : field;

export function fieldsOf(layerId: string): Options {
  // A binding may name a layer that is no longer there. It then gets the fields of a text, so its
  // card can still be drawn.
  const clip = _warstwyEdycji().find(({ id }) => id === layerId);
  const fields = [..._CELE[(clip && typeOfLayer(clip)) ?? 'text'], ...OF_ALL];
  return fields.map((field) => [field, fieldName(field)]);
}

export const layerChoice = (layerId: string, choose: (id: string) => void): HTMLSelectElement =>
  _wybor(
    _warstwyEdycji().map((clip) => [clip.id, layerTitle(clip)] as const),
    layerId,
    choose,
  );

/** For something new: the selected layer, else the uppermost. */
export const layerAtHand = (): Clip | undefined => {
  // With nothing selected, or with something selected that is no layer of the widget, the last one
  // in the list is taken. Without layers the result is undefined, which callers must handle: the
  // tab of bindings then shows its hint alone.
  const layers = _warstwyEdycji();
  return layers.find(({ id }) => id === S.selection[0]) ?? layers.at(-1);
};

/**
 * _wybor hands back plain text; the cast relies on its options coming from KRZYWE.
 */
export const curveChoice = (curve: WidgetCurve, choose: (curve: WidgetCurve) => void): HTMLSelectElement =>
  _wybor(
    KRZYWE.map((one) => [one, I18N.t(`pwe.curve.${one}`)] as const),
    curve,
    (value) => choose(value as WidgetCurve),
  );
