// Finds fields of clips that the author of a plugin names, though no such clip has them.
import type { WidgetDefinition, WidgetLayer } from '../../../common/bridge';
import { PIERWSZE_SEGMENTY, SPECJALNE_CELE } from '../../../common/plugins/checks/paths';
import { own } from '../../../common/records';
import { getPath } from '../../model/paths';
import { _uzupelnijKlip } from './complete-clip';
import type { Plugin } from './state';

/** Read, though a new text has none of them. */
const OPTIONAL = /^text\.(?:anchor|extrudeShade|widget|_preset|_styleId)(?:\.|$)/;

/** Tells whether a path like "shape.c1" leads to a field of the layer. */
function fieldsOf({ clip: { type, shape } }: WidgetLayer): (path: string) => boolean {
  const whole = _uzupelnijKlip({ type, shape: { kind: own(shape, 'kind'), style: own(shape, 'style') } });
  return (path) => SPECJALNE_CELE.includes(path) || OPTIONAL.test(path) || getPath(whole, path) !== undefined;
}

const writtenIn = (clip: WidgetLayer['clip']): string[] =>
  PIERWSZE_SEGMENTY.flatMap((part) => Object.keys(clip[part] ?? {}).map((field) => `${part}.${field}`));

function unreadIn({ layers, bindings, states }: WidgetDefinition): string[] {
  const fields = new Map(layers.map((layer) => [layer.id, fieldsOf(layer)]));
  const unknown = (place: string, layer: string, paths: string[]): string[] =>
    paths.filter((path) => !fields.get(layer)?.(path)).map((path) => `${place}: ${path}`);
  return [
    ...layers.flatMap(({ id, clip }, i) => unknown(`layers[${i}].clip`, id, writtenIn(clip))),
    ...bindings.flatMap(({ layer, to }, i) => unknown(`bindings[${i}].to`, layer, [to])),
    ...states.flatMap(({ layer, set }, i) => unknown(`states[${i}].set`, layer, Object.keys(set))),
  ];
}

export const unreadTargets = ({ widgets }: Pick<Plugin, 'widgets'>): string[] =>
  Object.values(widgets).flatMap((def) =>
    unreadIn(def).map((place) => `widgets/${def.id}.json: nieznane pole ${place}`),
  );
