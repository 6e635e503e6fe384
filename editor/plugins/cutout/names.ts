// Finds out by their names which picture files are meant for which of a widget's fields.
import { fold } from '../../../common/fold';
import type { Param } from '../panel/subject';

/** "Face_Left2.png" has the words "face", "left" and "2". */
export const slowa = (name: string): string[] =>
  fold(name.replace(/\.[a-z0-9]+$/i, '')).match(/[a-z]+|\d+/g) ?? [];

/** The files' places by the fields' keys. What no name tells is given out in order. */
export function przypisz(
  files: readonly string[],
  fields: readonly Pick<Param<'image'>, 'key' | 'match'>[],
): Map<string, number> {
  const given = new Map<string, number>();
  const give = (i: number, fits: (field: Pick<Param<'image'>, 'match'>) => boolean): void => {
    const free = fields.find((field) => !given.has(field.key) && fits(field));
    if (free) given.set(free.key, i);
  };
  for (const [i, file] of files.entries()) {
    const words = new Set(slowa(file));
    give(i, ({ match = [] }) => match.some((word) => words.has(slowa(word).join(' '))));
  }
  const named = new Set(given.values());
  for (const i of files.keys()) if (!named.has(i)) give(i, () => true);
  return given;
}
