// Charts are drawn for every frame of a film: what follows from their data alone is worked out once.
import type { Ready } from '../types';

/** Remembers the answers for each table and the numbers that are given with it. */
export function oncePerData<T>(
  answer: (d: Ready, ...numbers: number[]) => T,
): (d: Ready, ...numbers: number[]) => T {
  const known = new WeakMap<Ready, Map<string, T>>();
  return (d, ...numbers) => {
    const answers = known.get(d) ?? new Map<string, T>();
    known.set(d, answers);
    const key = numbers.join(' ');
    if (!answers.has(key)) answers.set(key, answer(d, ...numbers));
    return answers.get(key)!;
  };
}
