// Small widgets for unit tests: what a test doesn't name has its usual value.
import type { ListField, WidgetDefinition, WidgetLayer, WidgetParam } from '../../common/bridge';
import type { Instance } from '../../editor/plugins/engine/types';

export const widget = (fields: Partial<WidgetDefinition> = {}): WidgetDefinition => ({
  id: 'test',
  name: { en: 'Test' },
  description: null,
  icon: '🧩',
  group: null,
  canvas: [1920, 1080],
  time: { dur: 5, in: 0, out: 0, mode: 'stretch' },
  place: 'keep',
  fitDuration: 'fixed',
  params: [],
  layers: [],
  bindings: [],
  states: [],
  sounds: [],
  ...fields,
});

export const layer = (id: string, type: string, fields: object = {}): WidgetLayer =>
  ({ id, name: id, clip: { type }, ...fields }) as WidgetLayer;

export const param = (key: string, type: string, fields: object = {}): WidgetParam =>
  ({ key, type, label: { en: key }, ...fields }) as WidgetParam;

/** Written "name text". */
export const fields = (...written: string[]): ListField[] =>
  written.map((field) => {
    const [key, type] = field.split(' ');
    return { key, type, label: { en: key } } as ListField;
  });

/** A clip of the widget with these settings, from 0 s on. */
export const instance = (duration: number, params: Record<string, unknown> = {}): Instance => ({
  id: 'w',
  start: 0,
  duration,
  pw: { plugin: 'pl.x', version: '1.0.0', widget: 'test', params },
});
