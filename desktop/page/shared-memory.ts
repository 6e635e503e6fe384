// Memory that the page shares with the host, many times as fast as the socket: a file that nobody waits for a disk with.
import type { SharedPlace } from '../server/shared-files';
import { connect } from './connection';

/** Blocks that one memory holds. */
export const BLOCKS = 2;

export interface SharedMemory {
  /** Copies the bytes into a free block. It is free again when the host has read it: `done`. */
  put(bytes: Uint8Array<ArrayBuffer>): { place: SharedPlace; done(): void };
}

/** What workers may do with a file. Answers how many bytes found room. */
interface OpenFile {
  write(bytes: Uint8Array<ArrayBuffer>, options?: { at: number }): number;
  close(): void;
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
    // By this the host knows it: the browser gives its files names of its own.
    file.write(new TextEncoder().encode(name));
    const isShared = await connect().request<boolean>('shareFile', name, name.length);
    // Takes the room at once: on a full disk it would be missing later. From here on the host removes the file,
    // also when this worker is ended.
    const room = new Uint8Array(length * BLOCKS);
    if (!isShared || file.write(room, { at: 0 }) < room.length) {
      file.close();
      await folder.removeEntry(name);
      return null;
    }
    const free = Array.from({ length: BLOCKS }, (_, block) => block * length);
    return {
      put(bytes) {
        const at = free.shift()!;
        if (file.write(bytes, { at }) < length) throw new Error('The shared memory is full');
        return { place: { file: name, at, length }, done: () => void free.push(at) };
      },
    };
  } catch {
    return null;
  }
}
