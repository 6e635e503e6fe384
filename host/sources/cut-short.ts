// Finds MP4 films of which only the beginning is there, as after a download that broke off: their header tells the whole length.
import { open } from 'node:fs/promises';

/** Each piece of the file begins with its length and name, after which a longer length may follow. */
const HEADER_BYTES = 16;
const SHORT_HEADER_BYTES = 8;

/** Whether the pictures and sounds should go on behind the file's end. */
export async function isCutShort(path: string): Promise<boolean> {
  const file = await open(path);
  try {
    const { size } = await file.stat();
    const header = Buffer.alloc(HEADER_BYTES);
    let at = 0;
    while (at < size) {
      await file.read(header, 0, HEADER_BYTES, at);
      const short = header.readUInt32BE(0);
      const length = short === 1 ? Number(header.readBigUInt64BE(SHORT_HEADER_BYTES)) : short;
      // Up to the end, or nonsense.
      if (length < SHORT_HEADER_BYTES) return false;
      at += length;
      // Recorders may write thousands of pieces behind the first of these, and cameras data of their own.
      if (header.toString('latin1', 4, SHORT_HEADER_BYTES) === 'mdat') return at > size;
    }
    return false;
  } finally {
    await file.close();
  }
}
