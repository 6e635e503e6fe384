// Finds where a text stops being JSON: what the parser says of it often names no place.

const SPACE = /[ \t\n\r]*/y;
const TOKEN =
  /[{}[\],:]|"(?:[^"\\\n\r\t]|\\(?:["\\/bfnrt]|u[\dA-Fa-f]{4}))*"|-?(?:0|[1-9]\d*)(?:\.\d+)?(?:[Ee][+-]?\d+)?|true|false|null/y;
const SIGNS = '{}[],:"';
/** What a value may begin with; "0" stands for numbers and words. */
const VALUE = '{["0';

/** The index of the first sign that is wrong; the text's length when something is missing at its end. */
function faultAt(text: string): number {
  let at = 0;
  const read = (pattern: RegExp): string => {
    pattern.lastIndex = at;
    const found = pattern.exec(text)?.[0] ?? '';
    at += found.length;
    return found;
  };
  /** What closes the records and lists that are open. */
  const open: string[] = [];
  let wanted = VALUE;
  for (;;) {
    read(SPACE);
    const begin = at;
    const first = read(TOKEN).charAt(0);
    const sign = SIGNS.includes(first) ? first : '0';
    if (!first || !wanted.includes(sign)) return begin;
    const isName = sign === '"' && !wanted.includes('{');
    if (sign === '{') open.push('}');
    if (sign === '[') open.push(']');
    if (sign === '}' || sign === ']') open.pop();
    if (sign === '{') wanted = '"}';
    else if (sign === '[') wanted = `${VALUE}]`;
    else if (isName) wanted = ':';
    else if (sign === ':') wanted = VALUE;
    else if (sign === ',') wanted = open.at(-1) === '}' ? '"' : VALUE;
    else wanted = open.length > 0 ? `,${open.at(-1)}` : '';
  }
}

/** Both count from 1, as in text editors. */
export function jsonFault(text: string): { line: number; column: number } {
  const before = text.slice(0, faultAt(text)).split('\n');
  return { line: before.length, column: before.at(-1)!.length + 1 };
}
