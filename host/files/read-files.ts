// Reading files of the user's choosing for the page.
import { open, readFile } from 'node:fs/promises';
import type { Bytes } from '../../common/bridge';
import { fileSize } from './paths';

/** Most bytes that are read at once. */
export const ODCZYT_KAWALEK_MAX = 64 * 1024 * 1024;

export async function readWhole(path: string): Promise<Bytes> {
  await fileSize(path);
  return readFile(path);
}

/** Fewer bytes at the end of the file, none past it. */
export async function readChunk(o: { filePath: string; offset: number; length: number }): Promise<Bytes> {
  const size = await fileSize(o.filePath);
  const offset = Math.max(0, Number(o.offset) || 0);
  const length = Math.max(0, Math.min(Number(o.length) || 0, ODCZYT_KAWALEK_MAX, size - offset));
  const bytes = new Uint8Array(length);
  const file = await open(o.filePath);
  try {
    let done = 0;
    while (done < length) {
      const { bytesRead } = await file.read(bytes, done, length - done, offset + done);
      if (!bytesRead) break;
      done += bytesRead;
    }
    return bytes.subarray(0, done);
  } finally {
    await file.close();
  }
}

export async function fileExists(path: string): Promise<boolean> {
  return (await fileSize(path).catch(() => 0)) > 0;
}
