// Finds fields of a plugin's files that nothing reads, such as misspelt ones.
import { isRecord, own } from '../../records';
import { BEHAVIOUR_SPAN, BEHAVIOURS } from '../behaviours';
import type { WidgetDefinition } from '../definition';

const isSame = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

/** The ways to the fields at which `check` never looks, unless its answer has them with the same values. */
export function unreadFields(value: unknown, check: (watched: unknown) => unknown): string[] {
  const looked = new Map<object, Set<unknown>>();
  const watch = (part: unknown): unknown => {
    if (typeof part !== 'object' || part === null) return part;
    const keys = looked.get(part) ?? new Set();
    looked.set(part, keys);
    return new Proxy(part, {
      get(target, key) {
        keys.add(key);
        return watch(Reflect.get(target, key));
      },
    });
  };
  const find = (part: unknown, answer: unknown, way: string): string[] => {
    if (Array.isArray(part))
      return part.flatMap((item, i) => find(item, Array.isArray(answer) ? answer[i] : null, `${way}[${i}]`));
    if (!isRecord(part)) return [];
    return Object.entries(part).flatMap(([key, field]) => {
      const [at, known] = [way ? `${way}.${key}` : key, own(answer, key)];
      if (looked.get(part)?.has(key)) return find(field, known, at);
      return known !== undefined && isSame(known, field) ? [] : [at];
    });
  };
  const answer = check(watch(value));
  return find(value, answer, '');
}

/** Any number may stand in a behaviour; each reads its own. */
export const unreadSettings = ({ layers }: WidgetDefinition): string[] =>
  layers.flatMap(({ behaviors = [] }, i) =>
    behaviors.flatMap((behaviour, j) => {
      const known = ['type', ...BEHAVIOUR_SPAN, ...Object.keys(BEHAVIOURS[behaviour.type])];
      return Object.keys(behaviour)
        .filter((name) => !known.includes(name))
        .map((name) => `layers[${i}].behaviors[${j}].${name}`);
    }),
  );
