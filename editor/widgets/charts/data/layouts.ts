// Recognises how a table is laid out: as a list, with periods down or across, or with a value in each row.
import { I18N } from '../../../i18n/i18n';
import type { ChartCategory, Ready } from '../types';
import { isNum, num } from './numbers';
import { isPeriod } from './periods';

/** Gaps are NaN, or missing. */
type Table = Pick<Ready, 'periods' | 'cats' | 'V' | 'title'>;
type Rows = [head: string[], ...body: string[][]];

const COLOUR = /#(?:[\da-f]{3}){1,2}$/i;

/** The name of a category, and the colour that may follow it: "Alfa #ff3366". */
export function _cat(cell: string): ChartCategory {
  const color = COLOUR.exec(cell.trim())?.[0] ?? null;
  const name = color ? cell.trim().slice(0, -color.length).trim() : cell;
  return { name: name || cell, color };
}

const countNumbers = (cells: string[]): number => cells.filter(isNum).length;

/** What a value says besides its figures, like "km/h". */
const unitOf = (cell = ''): string => cell.replace(/[\d\s.,'+−–-]+/g, '');

function list(rows: Rows): Table {
  const [[name, heading = ''], next] = rows;
  // A unit that isn't known makes no heading of the first value.
  const isValue = isNum(heading) || (!Number.isNaN(num(heading)) && unitOf(heading) === unitOf(next?.[1]));
  const hasHead = rows.length > 1 && !(name && isValue);
  const items = rows.slice(hasHead ? 1 : 0).filter((row) => !Number.isNaN(num(row[1])));
  const title = hasHead ? heading : '';
  return {
    periods: [title],
    cats: items.map(([name]) => _cat(name)),
    V: [items.map((row) => num(row[1]))],
    title,
  };
}

/** A row for each value: period, name, value. */
function isLong([head, ...body]: Rows): boolean {
  if (body.length < 3 || Math.max(head.length, ...body.map((row) => row.length)) !== 3) return false;
  const isEntry = ([, name, value]: string[]): boolean => !Number.isNaN(num(value)) && !isNum(name);
  return body.every(isEntry) && new Set(body.map(([period]) => period)).size < body.length;
}

function long([head, ...body]: Rows): Table {
  const periods = new Map<string, number[]>();
  const cats = new Map<string, { category: ChartCategory; column: number }>();
  for (const [period, cell, value] of isNum(head[2] ?? '') ? [head, ...body] : body) {
    const category = _cat(cell);
    const { column } = cats.get(category.name) ?? { column: cats.size };
    if (!cats.has(category.name)) cats.set(category.name, { category, column });
    if (!periods.has(period)) periods.set(period, []);
    periods.get(period)![column] = num(value);
  }
  return {
    periods: [...periods.keys()],
    cats: Array.from(cats.values(), ({ category }) => category),
    V: [...periods.values()],
    title: '',
  };
}

/** Tables often have codes and notes beside the names: no periods, and no values below. */
function withoutNotes([head, ...body]: Rows): Rows {
  const isKept = head.map((cell, c) => c === 0 || isPeriod(cell) || body.some((row) => isNum(row[c] ?? '')));
  const kept = (row: string[]): string[] => row.filter((_, c) => isKept[c]);
  return [kept(head), ...body.map(kept)];
}

/** Periods across, a row for each category. */
function isTransposed([[, ...across], ...body]: Rows): boolean {
  const names = body.map(([name]) => name);
  return [isNum, isPeriod].some(
    (is) =>
      across.filter(is).length >= Math.max(1, 0.7 * across.length) &&
      names.filter(is).length < body.length / 2,
  );
}

/** "2020 [YR2020]", "2021 [3]" */
const NOTE = /(?<=\S)\s*\[[^\]]*\]$/;

function transposed([[, ...periods], ...body]: Rows): Table {
  return {
    periods: periods.map((name) => name.replace(NOTE, '')),
    cats: body.map(([name]) => _cat(name)),
    V: periods.map((_, p) => body.map((row) => num(row[p + 1]))),
    title: '',
  };
}

/** Periods down, a column for each category. */
function wide([head, ...body]: Rows): Table {
  const across = head.slice(1);
  const hasHead = countNumbers(across) < across.length / 2;
  const rows = hasHead ? body : [head, ...body];
  return {
    periods: rows.map(([period]) => period),
    cats: across.map((cell, c) =>
      hasHead ? _cat(cell) : { name: I18N.t('chart.series', { n: c + 1 }), color: null },
    ),
    V: rows.map((row) => across.map((_, c) => num(row[c + 1]))),
    title: '',
  };
}

/** Many tables number their rows. */
function withoutPlaces(rows: Rows): Rows {
  const counted = Number.parseInt(rows[0][0]) === 1 ? rows : rows.slice(1);
  const isCounted = ([place, name = '']: string[], i: number): boolean =>
    /^\d+\.?$/.test(place) && Number.parseInt(place) === i + 1 && name !== '' && !isNum(name);
  return counted.length > 1 && counted.every(isCounted) ? (rows.map((row) => row.slice(1)) as Rows) : rows;
}

export function readTable(all: Rows): Table {
  if (all.every((row) => row.length <= 2)) return list(all);
  const [[title, ...others], next, ...rest] = all;
  // That of a sheet stands alone above the table.
  if (next && !isNum(title) && !others.some(Boolean)) return { ...readTable([next, ...rest]), title };
  const rows = withoutPlaces(all);
  if (rows !== all) return readTable(rows);
  if (isLong(rows)) return long(rows);
  const table = withoutNotes(rows);
  return isTransposed(table) ? transposed(table) : wide(rows);
}
