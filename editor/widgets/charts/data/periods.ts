// Recognises the names of periods: years and dates, quarters and months.
import { isNum } from './numbers';

const monthsIn = (lang: string): string[] =>
  (['long', 'short'] as const).flatMap((month) => {
    const format = new Intl.DateTimeFormat(lang, { month });
    return Array.from({ length: 12 }, (_, m) => format.format(new Date(2000, m)));
  });

const plain = (name: string): string => name.toLowerCase().replace(/\.$/, '');

let months: Set<string> | undefined;

/** Asking the system for the names takes its time, which the program's start needn't wait for. */
const isMonth = (cell: string): boolean =>
  (months ??= new Set(['pl', 'en', 'es'].flatMap(monthsIn).map(plain))).has(plain(cell));

/** "Q3", "2020-01", "2020 [YR2020]" */
const DATED = /^Q[1-4]$|(?<!\d)(?:19|20)\d\d(?!\d)/i;

export const isPeriod = (cell: string): boolean => isNum(cell) || DATED.test(cell) || isMonth(cell);
