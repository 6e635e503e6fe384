// Reads the boxes that MP4 files are made of (ISO/IEC 14496-12).
import type { Bytes } from '../../../common/bytes';

interface BoxHead {
  type: string;
  /** Length of the head in bytes. */
  head: number;
  /** Length of the whole box as it is written: 0 means up to the end. */
  size: number;
}

/** From the first byte to the one before `end`. Reading outside throws. */
export const viewOf = (bytes: Bytes, start = 0, end = bytes.length): DataView<ArrayBuffer> =>
  new DataView(bytes.buffer, bytes.byteOffset + start, end - start);

/** Four characters. */
export const typeAt = (view: DataView, at: number): string =>
  String.fromCharCode(...[0, 1, 2, 3].map((i) => view.getUint8(at + i)));

/** Null when the head isn't complete. */
export function headAt(view: DataView, at: number): BoxHead | null {
  const left = view.byteLength - at;
  if (left < 8) return null;
  const size = view.getUint32(at);
  const type = typeAt(view, at + 4);
  if (size !== 1) return { type, head: 8, size };
  return left < 16 ? null : { type, head: 16, size: Number(view.getBigUint64(at + 8)) };
}

/**
 * Calls back with each box between `start` and `end`: its type, where its content starts and ends, and where it starts
 * itself. Ends when the answer is false and at the first box that doesn't fit.
 */
export function _dzieci(
  bytes: Bytes,
  start: number,
  end: number,
  callback: (type: string, from: number, to: number, boxStart: number) => boolean | void,
): void {
  const view = viewOf(bytes, 0, end);
  let at = start;
  for (let box; (box = headAt(view, at));) {
    const size = box.size || end - at;
    if (size < box.head || at + size > end) return;
    if (callback(box.type, at + box.head, at + size, at) === false) return;
    at += size;
  }
}

/** The content of the box that lies at this path of types; the last one when there are several. */
export function boxAt(bytes: Bytes, start: number, end: number, ...path: string[]): [number, number] | null {
  let found: [number, number] | null = [start, end];
  for (const wanted of path) {
    const [from, to]: [number, number] = found;
    found = null;
    _dzieci(bytes, from, to, (type, ...content) => {
      if (type === wanted) found = [content[0], content[1]];
    });
    if (!found) return null;
  }
  return found;
}

/** Reads one number after the other. */
export function fieldsFrom(view: DataView, at: number) {
  const take = (length: number) => (at += length) - length;
  return {
    u32: () => view.getUint32(take(4)),
    i32: () => view.getInt32(take(4)),
    u64: () => Number(view.getBigUint64(take(8))),
    i64: () => Number(view.getBigInt64(take(8))),
    skip: take,
  };
}
