// Reads numbers as people write them in tables: "1 234,5", "$3.4", "12%", "−5 °C".

/** Digits in groups, an exponent. What follows is a unit or a note. */
const FIGURES = /[.,]?\d[\d\s.,'’]*(?:e[+-]?\d+)?/i;
/** A currency may stand between the sign and the figures. */
const MINUS = /-[^\p{L}\d.,+-]*$/u;

/** With both signs the last one is the decimal mark; one that occurs twice groups digits. */
function decimalPoint(digits: string): string {
  const mark = digits.lastIndexOf(',') > digits.lastIndexOf('.') ? ',' : '.';
  const other = mark === ',' ? '.' : ',';
  const parts = digits.split(mark);
  const isGrouping = parts.length > 2 && !digits.includes(other);
  return isGrouping ? parts.join('') : digits.replaceAll(other, '').replace(mark, '.');
}

/** NaN without a number. A single comma is always a decimal comma: "1,234" is 1.234. */
export function num(value: unknown): number {
  if (typeof value === 'number') return value;
  const text = String(value ?? '').replace(/[−–]/g, '-');
  const found = FIGURES.exec(text);
  if (!found) return NaN;
  const figures = Number.parseFloat(decimalPoint(found[0].replace(/[\s'’]/g, '')));
  const number = MINUS.test(text.slice(0, found.index)) ? -figures : figures;
  return Number.isFinite(number) ? number : NaN;
}

/** A number with no more than a currency or a short unit around it. Years and prices are; "12 km/h" isn't. */
const ONLY_NUMBER = /^[$€£¥zł+−–-]*[\d.,'’]+[%$€£¥a-zł]*$/i;

/** Stricter than `num`: by this the layout of a table is recognised. */
export const isNum = (cell: string): boolean =>
  /\d/.test(cell) && ONLY_NUMBER.test(cell.replace(/\s/g, '')) && Number.isFinite(num(cell));

export const GROUPS = { ',': /(?<=\d),(?=\d{3}(?!\d))/g, '.': /(?<=\d)\.(?=\d{3}(?!\d))/g };

export type Sign = keyof typeof GROUPS;
const SIGNS: Sign[] = ['.', ','];

/** The rows of a table in which a sign groups the digits of values; names keep theirs. */
export const ungrouped = (rows: string[][], sign: Sign): string[][] =>
  rows.map(([name, ...cells]) => [name, ...cells.map((cell) => cell.replace(GROUPS[sign], ''))]);

/** A sign with three digits behind it and then another one: "1,234,567", "1,234.5". */
const GROUPING = /\d([.,])\d{3}[.,]\d/;

/** "1.147": a whole number, or one with decimals. */
const UNCLEAR = /^\D*[1-9]\d{0,2}[.,]\d{3}\D*$/;
/** Who writes three decimals doesn't write "643" or "481,5" beside them, but perhaps 100 percent. */
const TELLING = /^\D*(?:(?!100\D*$)\d{3}|\d+[.,]\d\d?)\D*$/;
/** "12345", "12 345" */
const OTHERWISE = /\d{5}|\d[\s'’]\d/;

/** One number, whatever stands around it. */
const ONE_NUMBER = /^\D*\d[\d\s.,'’]*\D*$/;

/** Whether all values with this sign may have it between thousands. */
function mayGroup(sign: Sign, values: string[]): boolean {
  const unclear = values.filter((value) => value.includes(sign));
  return (
    unclear.length > 0 &&
    unclear.every((value) => UNCLEAR.test(value)) &&
    !values.some((value) => OTHERWISE.test(value))
  );
}

/**
 * Which sign groups the digits of a table. The values tell together how they are written: beside "1,234,567", "514,564"
 * has no decimals. Where they don't tell, it may be the `usual` one.
 */
export function groupSign(rows: string[][], usual?: Sign): Sign | undefined {
  const telling = rows.flat().find((cell) => GROUPING.test(cell));
  if (telling) return GROUPING.exec(telling)![1] as Sign;
  // The headings of columns may be numbers of another kind.
  const body = rows[0]?.length > 2 ? rows.slice(1) : rows;
  const cells = body.flatMap((row) => row.slice(1));
  const values = cells.filter(isNum);
  const tells = (sign: Sign): boolean => values.some((value) => !value.includes(sign) && TELLING.test(value));
  const told = SIGNS.find((sign) => mayGroup(sign, values) && tells(sign));
  if (told || !usual) return told;
  const numbers = cells.filter((cell) => ONE_NUMBER.test(cell));
  return mayGroup(usual, numbers) ? usual : undefined;
}
