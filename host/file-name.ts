// Makes names of files out of texts that anybody may have written.
import { shortened } from '../common/short-name';

const LENGTH_MAX = 80;
/** File systems take 255 bytes, of which callers need some for a mark and an ending. */
const BYTES_MAX = 220;

/** What at least one system refuses in a name. */
// oxlint-disable-next-line no-control-regex
export const FORBIDDEN = /[<>:"/\\|?*\u0000-\u001f]/g;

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
