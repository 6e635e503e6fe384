// Where the files that the page holds lie on the disk.
import { connect } from './connection';

// The host finds the files here, by their ids.
const shown: Record<number, File> = {};
let lastId = 0;

/** The path of a dropped, pasted or picked file; "" when it has none. Never rejects. */
export async function filePath(file: File): Promise<string> {
  const id = ++lastId;
  (globalThis as { __f?: typeof shown }).__f = shown;
  shown[id] = file;
  try {
    const [path] = await connect().request<string[]>('filePaths', [id]);
    return path ?? '';
  } catch {
    return '';
  } finally {
    delete shown[id];
  }
}

/** The address under which the page can play, draw and fetch a file of the disk. */
export const mediaAddress = (path: string): string => `/media?p=${encodeURIComponent(path)}`;
