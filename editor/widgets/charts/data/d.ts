// Makes a chart's data of what people type, paste or load from a file.
import { I18N } from '../../../i18n/i18n';
import { lastFew } from '../../core/last-few';
import type { ChartData } from '../types';
import { _split } from './cells';
import { usualIn } from './incoming';
import { readTable } from './layouts';
import { groupSign, ungrouped } from './numbers';
import { SAMPLE } from './sample';

/** On the line between its neighbours; before the first value and after the last one, that value. */
function fillGaps(column: number[]): number[] {
  const known = column.flatMap((v, p) => (Number.isFinite(v) ? p : []));
  if (known.length === 0) return column.map(() => 0);
  let next = 0;
  return column.map((_, p) => {
    while (known[next] < p) next++;
    const to = known[next] ?? known.at(-1)!;
    const from = to === p ? p : (known[next - 1] ?? to);
    const [a, b] = [column[from], column[to]];
    return from < to ? a + ((b - a) * (p - from)) / (to - from) : b;
  });
}

const PLAIN_NUMBER = /^-?\d+(\.\d+)?$/;
const isWhole = (v: number): boolean => Math.abs(v - Math.round(v)) < 1e-9;

function _parse(text: string): ChartData {
  const rows = _split(text);
  const sign = groupSign(rows);
  const [head, ...body] = sign ? ungrouped(rows, sign) : rows;
  if (!head) return { ok: false, err: 'empty' };
  const { periods, cats, V, title } = readTable([head, ...body]);
  if (periods.length === 0 || cats.length === 0) return { ok: false, err: 'nonumbers' };
  const found = cats.map((_, c) => V.map((row) => row[c] ?? NaN));
  const columns = found.map(fillGaps);
  return {
    ok: true,
    periods,
    cats,
    V: periods.map((_, p) => columns.map((column) => column[p])),
    isUnclear: !sign && groupSign(rows, usualIn(text)) !== undefined,
    gaps: found.flat().filter((v) => !Number.isFinite(v)).length,
    title,
    numericPeriods: periods.length > 1 && periods.every((name) => PLAIN_NUMBER.test(name.trim())),
    ints: columns.flat().every(isWhole),
  };
}

const MOST_KEPT = 21;

/** Every frame asks for it. Names that were missing are in the language of that time. */
const kept = lastFew(
  MOST_KEPT,
  (text: string): ChartData => {
    try {
      return _parse(text);
    } catch {
      return { ok: false, err: 'parse' };
    }
  },
  (text) => [text, I18N.lang],
);

/** The same text gives the same record. */
const parse = (text = ''): ChartData => kept(text);

/** The reader of chart data. */
export const D = { parse, SAMPLE };
