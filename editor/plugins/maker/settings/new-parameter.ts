// What a new parameter of each type begins with.
import type { WidgetParam } from '../../../../common/bridge';

/**
 * Leaves out "link", so it has no button and needs no beginning.
 */
export type OfferedType = Exclude<WidgetParam['type'], 'link'>;

/**
 * Each type must give all that its parameters require, except what _nowyParametr adds. A type that
 * is missing here, or lacks a field, doesn't compile.
 */
type Start = { [Type in OfferedType]: Omit<Extract<WidgetParam, { type: Type }>, 'key' | 'type' | 'label'> };

/** In the order in which they are offered. */
const STARTS: Start = {
  text: { default: '', multiline: false },
  number: { min: 0, max: 100, step: 1, default: 0 },
  color: { default: '#ffffff' },
  bool: { default: false },
  choice: {
    options: [
      ['a', { pl: 'A' }],
      ['b', { pl: 'B' }],
    ],
    default: 'a',
  },
  image: { default: '' },
  font: { default: 'Arial' },
  duration: { min: 0, max: 3600, default: 10 },
  moment: { default: null },
  list: {
    fields: [
      { key: 'tekst', type: 'text', label: { pl: 'Tekst' } },
      { key: 'kiedy', type: 'moment', label: { pl: 'Kiedy' } },
    ],
    max: 20,
    default: [],
  },
  events: { default: [] },
  media: { accept: 'video', default: null },
};

/**
 * Object.keys follows the order of writing, so moving an entry in STARTS moves its button.
 */
export const _TYPY = Object.keys(STARTS) as OfferedType[];

/**
 * The clone matters: without it, two lists would share one `default` array and the same field
 * objects, and a change in one would show in the other and in every later one.
 */
export const _nowyParametr = (type: OfferedType, key: string, label: string): WidgetParam =>
  ({ key, type, label: { pl: label }, ...structuredClone(STARTS[type]) }) as WidgetParam;
