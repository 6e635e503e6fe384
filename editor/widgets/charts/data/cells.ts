// Cuts a text into the rows and cells of a table, whatever separates them.
import { ungrouped } from './numbers';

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
  return occurs(',') ? ',' : '';
}

/** Digits in groups of three are one value: "Warszawa 1 860 000". */
function atLastNumber(line: string): string[] {
  const words = line.split(/\s+/);
  const isGroup = (at: number): boolean => /^\d{3}\b/.test(words[at]) && /^\D?\d{1,3}$/.test(words[at - 1]);
  let value = words.length - 1;
  while (value > 1 && isGroup(value)) value--;
  return value > 0 ? [words.slice(0, value).join(' '), words.slice(value).join(' ')] : words;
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

function cut(text: string, separator: string): string[][] {
  const cells = new RegExp(`(${QUOTED}|[^${separator}\n]*)([${separator}\n])`, 'g');
  const rows: string[][] = [[]];
  for (const [, cell, end] of `${text}\n`.matchAll(cells)) {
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
export function _split(text: string): string[][] {
  const lines = text.split(/\r\n?|\n/).filter((line) => !NO_DATA.test(line));
  const table = lines.join('\n');
  const separator = separatorOf(table.replace(QUOTED_CELL, '""').split('\n'));
  if (!separator) return lines.map((line) => atLastNumber(line.trim()));
  const rows = withoutEmptyColumns(cut(table, separator).filter((row) => row.some(Boolean)));
  // Who separates cells by commas has no decimal commas: "37,950" in quotes is a large number.
  return separator === ',' ? ungrouped(rows, ',') : rows;
}
