// The values of a widget's fields that nobody has set.
import type { ListField } from './definition';

const EMPTY = { text: '', number: 0, color: '#ffffff', bool: false, moment: null, image: '' } as const;

/** What a field of a new list item holds. */
export function _domyslnePola(field: ListField): unknown {
  if (field.default !== undefined) return field.default;
  return field.type === 'choice' ? (field.options?.[0]?.[0] ?? '') : EMPTY[field.type];
}
