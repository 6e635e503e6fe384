// Reads what the page writes into files of the browser's own storage: the quickest way for much data.
import { type FileHandle, open, readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';

/** Bytes in a shared file. */
export interface SharedPlace {
  file: string;
  at: number;
  length: number;
}

export interface SharedFiles {
  /** Looks for the file of this size that begins with `name`. False when it isn't there. */
  share(name: string, size: number): Promise<boolean>;
  /** The bytes stay until the call after the next. */
  read(place: SharedPlace): Promise<Uint8Array>;
  /** Lets go of all files. */
  close(): void;
}

async function find(folder: string, name: string, size: number): Promise<[FileHandle, string] | null> {
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile()) continue;
    const path = join(entry.parentPath, entry.name);
    // Those of others may have been found and removed meanwhile.
    const isAsLong = (await stat(path).catch(() => null))?.size === size;
    const file = isAsLong && (await open(path).catch(() => null));
    if (!file) continue;
    const { buffer } = await file.read(Buffer.alloc(name.length), 0, name.length, 0);
    if (buffer.toString() === name) return [file, path];
    await file.close();
  }
  return null;
}

/** `profile` is the browser's. */
export function sharedFiles(profile: string): SharedFiles {
  const files = new Map<string, { file: FileHandle; path: string }>();
  let [bytes, earlier] = [Buffer.alloc(0), Buffer.alloc(0)];
  return {
    async share(name, size) {
      const found = await find(join(profile, 'Default', 'File System'), name, size).catch(() => null);
      if (!found) return false;
      const [file, path] = found;
      files.set(name, { file, path });
      // Both hold it open, so it ends with them. Windows removes it only when the page has let go.
      await rm(path).catch(() => {});
      return true;
    },
    async read({ file, at, length }) {
      const shared = files.get(file);
      if (!shared) throw new Error('The shared file is closed');
      [bytes, earlier] = [earlier, bytes];
      if (bytes.length !== length) bytes = Buffer.allocUnsafeSlow(length);
      const { bytesRead } = await shared.file.read(bytes, 0, length, at);
      if (bytesRead !== length) throw new Error('The shared file is too short');
      return bytes;
    },
    close() {
      for (const { file, path } of files.values())
        void file
          .close()
          .then(() => rm(path, { force: true }))
          .catch(() => {});
      files.clear();
    },
  };
}
