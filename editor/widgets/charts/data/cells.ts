// Cuts a text into the rows and cells of a table, whatever separates them.
import { isNum, ungrouped } from './numbers';

/** In the first of these lines the separator is looked for. */
const PROBE = 8;

/** May hold separators and line breaks; the quotes in it are doubled. */
const QUOTED = ' *"[^"]*(?:""[^"]*)*" *';
const QUOTED_CELL = new RegExp(`(?<=^|[\t;:,])${QUOTED}(?=$|[\t;:,])`, 'gm');

/** "Poland: 37,950,802" */
const GROUPS_IN_LIST = /,(?=\d{3}(?!\d))(?<=:\s.*\d,)/g;

function separatorOf(lines: string[]): string {
  const probe = lines.slice(0, PROBE).map((line) => line.trim());
  const occurs = (sign: string): boolean => probe.some((line) => line.includes(sign));
  if (occurs('\t')) return '\t';
  if (occurs(';')) return ';';
  // "name: value", with decimal commas at the most.
  const isItem = (line: string): boolean =>
    line.includes(':') && line.replace(GROUPS_IN_LIST, '').split(',').length <= 2;
  if (lines.every(isItem)) return ':';
  return occurs(',') && !isList(lines) ? ',' : '';
}

/** Digits in groups of three are one value: "Warszawa 1 860 000". */
function atLastNumber(line: string): string[] {
  const words = line.split(/\s+/);
  const isGroup = (at: number): boolean => /^\d{3}\b/.test(words[at]) && /^\D?\d{1,3}$/.test(words[at - 1]);
  let value = words.length - 1;
  while (value > 1 && isGroup(value)) value--;
  return value > 0 ? [words.slice(0, value).join(' '), words.slice(value).join(' ')] : words;
}

/** What follows the last digit. */
const UNIT = /(?<=\d)\D+$/;

/** One that all values have: "4,50 zł", "12,5 %". Where they differ, the numbers alone would mislead. */
function withoutUnit(lines: string[]): string[] {
  const numbers = lines.filter((line) => /\d/.test(line));
  const units = new Set(numbers.map((line) => UNIT.exec(line)?.[0].trim()));
  return units.size === 1 ? lines.map((line) => line.replace(UNIT, '')) : lines;
}

/** Names and values with nothing but blanks between them. */
const list = (lines: string[]): string[][] => withoutUnit(lines.map((line) => line.trim())).map(atLastNumber);

const YEAR = /^(?:19|20)\d\d\b/;
const DECIMALS = /^[^,]*,\d\d?$/;

/** Whether commas stand in the numbers of a list, as in "Polska 12,5", and not between cells. */
function isList(lines: string[]): boolean {
  const items = list(lines.filter((line) => /[\d,]/.test(line)));
  const isItem = ([name, value = '']: string[]): boolean => !name.includes(',') && isNum(value);
  if (!items.every(isItem)) return false;
  const names = new Set(items.map(([name]) => name));
  const values = items.map(([, value]) => value);
  // "Team 1,15" above "Team 2,20", "Jan 2020,15" above "Feb 2020,20"
  if (names.size < items.length || values.every((value) => YEAR.test(value))) return false;
  // Between cells there would be one in every line: "Spain 1,147" above "Malta 643".
  return values.every((value) => DECIMALS.test(value)) || !values.every((value) => value.includes(','));
}

function plainCell(cell: string): string {
  const text = cell.trim();
  const isQuoted = text.length >= 2 && text.startsWith('"') && text.endsWith('"');
  return isQuoted
    ? text
        .slice(1, -1)
        .replaceAll('""', '"')
        .replace(/\s*\n\s*/g, ' ')
    : text;
}

/** Each cell, and what ends it. */
const cellsBetween = (separator: string): RegExp =>
  new RegExp(`(${QUOTED}|[^${separator}\n]*)([${separator}\n])`, 'g');

function cut(text: string, separator: string): string[][] {
  const rows: string[][] = [[]];
  for (const [, cell, end] of `${text}\n`.matchAll(cellsBetween(separator))) {
    rows.at(-1)!.push(plainCell(cell));
    if (end === '\n') rows.push([]);
  }
  return rows;
}

/** Spreadsheets leave some behind the last one, or before the first. */
function withoutEmptyColumns(rows: string[][]): string[][] {
  const filled = new Set(rows.flatMap((row) => row.flatMap((cell, column) => (cell ? column : []))));
  return rows.map((row) => row.filter((_, column) => filled.has(column)));
}

/** A file for a spreadsheet may begin with a line that names its separator. */
const NO_DATA = /^\s*(?:$|\/\/|sep=)/i;

/** Lines that begin with "//" are left out. */
const linesOf = (text: string): string[] => text.split(/\r\n?|\n/).filter((line) => !NO_DATA.test(line));

/** Between its cells; "" for a list with nothing but blanks. */
export const separatorIn = (text: string): string =>
  separatorOf(linesOf(text).join('\n').replace(QUOTED_CELL, '""').split('\n'));

export function _split(text: string): string[][] {
  const lines = linesOf(text);
  const separator = separatorIn(text);
  if (!separator) return list(lines);
  const rows = withoutEmptyColumns(cut(lines.join('\n'), separator).filter((row) => row.some(Boolean)));
  // Who separates cells by commas has no decimal commas: "37,950" in quotes is a large number.
  return separator === ',' ? ungrouped(rows, ',') : rows;
}

/** In a list without separators. */
const LAST_NUMBER = /\S*\d\S*(?=\D*$)/gm;

/** Changes the cells behind the names, each with its place in the text, and leaves all else as it was. */
export function changeValues(text: string, change: (value: string, at: number) => string): string {
  const separator = separatorIn(text);
  if (!separator) return text.replace(LAST_NUMBER, change);
  let isName = true;
  const changed = `${text}\n`.replace(
    cellsBetween(separator),
    (whole, cell: string, end: string, at: number) => {
      const isValue = !isName;
      isName = end === '\n';
      return isValue ? change(cell, at) + end : whole;
    },
  );
  return changed.slice(0, -1);
}
