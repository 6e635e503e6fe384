// Memory that the page shares with the host, many times as fast as the socket: a file that nobody waits for a disk with.
import type { SharedPlace } from '../server/shared-files';
import { connect } from './connection';

/** Blocks that one memory holds. */
export const BLOCKS = 2;

export interface SharedMemory {
  /** Copies the bytes into a free block. It is free again when the host has read it: `done`. */
  put(bytes: Uint8Array<ArrayBuffer>): { place: SharedPlace; done(): void };
}

/** What workers may do with a file. */
interface OpenFile {
  truncate(size: number): void;
  write(bytes: Uint8Array<ArrayBuffer>, options?: { at: number }): number;
}

declare global {
  interface FileSystemFileHandle {
    createSyncAccessHandle(): Promise<OpenFile>;
  }
}

/** For blocks of this length. Only in workers. Null when the browser has no room for it or the host can't find it. */
export async function shareMemory(length: number): Promise<SharedMemory | null> {
  try {
    const name = crypto.randomUUID();
    const folder = await navigator.storage.getDirectory();
    const entry = await folder.getFileHandle(name, { create: true });
    const file = await entry.createSyncAccessHandle();
    file.truncate(length * BLOCKS);
    // By this the host knows it: the browser gives its files names of its own.
    file.write(new TextEncoder().encode(name));
    if (!(await connect().request<boolean>('shareFile', name, length * BLOCKS))) return null;
    const free = Array.from({ length: BLOCKS }, (_, block) => block * length);
    return {
      put(bytes) {
        const at = free.shift()!;
        file.write(bytes, { at });
        return { place: { file: name, at, length }, done: () => void free.push(at) };
      },
    };
  } catch {
    return null;
  }
}
