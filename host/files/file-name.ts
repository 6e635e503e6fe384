// Makes names of files out of texts that anybody may have written.
import { FORBIDDEN, shortened } from '../../common/file-names';

const LENGTH_MAX = 80;
/** File systems take 255 bytes, of which callers need some for a mark and an ending. */
const BYTES_MAX = 220;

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
