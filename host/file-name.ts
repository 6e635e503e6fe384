// Makes names of files out of texts that anybody may have written.

const LENGTH_MAX = 80;
/** File systems take 255 bytes, of which callers need some for a mark and an ending. */
const BYTES_MAX = 220;

/** What at least one system refuses in a name. */
// oxlint-disable-next-line no-control-regex
export const FORBIDDEN = /[<>:"/\\|?*\u0000-\u001f]/g;

/** A cut through a character of two halves would leave one that no file system takes. */
export const shortened = (name: string, length: number): string =>
  name.slice(0, length).replace(/[\ud800-\udbff]$/, '');

/** A file name without folder and ending, for every system. */
export function bezpiecznaNazwaPliku(text: unknown): string {
  const name = String(text ?? '')
    .replaceAll(FORBIDDEN, ' ')
    .replaceAll(/\s+/g, ' ')
    .replace(/[ .]+$/, '')
    .trim();
  let short = shortened(name || 'DVD', LENGTH_MAX);
  while (Buffer.byteLength(short) > BYTES_MAX) short = shortened(short, short.length - 1);
  return short;
}
