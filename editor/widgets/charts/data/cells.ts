// Cuts a text into the rows and cells of a table, whatever separates them.

/** In the first of these lines the separator is looked for. */
const PROBE = 8;

function separatorOf(lines: string[]): string {
  const probe = lines.slice(0, PROBE).map((line) => line.trim());
  const occurs = (sign: string): boolean => probe.some((line) => line.includes(sign));
  if (occurs('\t')) return '\t';
  if (occurs(';')) return ';';
  // "name: value", with decimal commas at the most.
  if (lines.every((line) => line.includes(':') && line.split(',').length <= 2)) return ':';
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
  return text.length >= 2 && text.startsWith('"') && text.endsWith('"') ? text.slice(1, -1) : text;
}

/** Spreadsheets leave some behind the last one, or before the first. */
function withoutEmptyColumns(rows: string[][]): string[][] {
  const filled = new Set(rows.flatMap((row) => row.flatMap((cell, column) => (cell ? column : []))));
  return rows.map((row) => row.filter((_, column) => filled.has(column)));
}

/** Lines that begin with "//" are left out. */
export function _split(text: string): string[][] {
  const lines = text
    .replaceAll('\r', '')
    .split('\n')
    .filter((line) => line.trim() && !line.trim().startsWith('//'));
  const separator = separatorOf(lines);
  if (!separator) return lines.map((line) => atLastNumber(line.trim()));
  const rows = lines.map((line) => line.split(separator).map(plainCell));
  return withoutEmptyColumns(rows.filter((row) => row.some(Boolean)));
}
