// Files that nobody may delete or move: of running jobs, open uploads, recordings not yet stored.
import { isInside } from './paths';

const holders = new Map<string, number>();

/** Protects a file or folder until the returned function is called; several may hold the same one. */
export function keepFile(path: string): () => void {
  holders.set(path, (holders.get(path) ?? 0) + 1);
  let held = true;
  return () => {
    if (!held) return;
    held = false;
    const left = holders.get(path)! - 1;
    if (left) holders.set(path, left);
    else holders.delete(path);
  };
}

/** Whether the file, or for a folder anything in it, is held. */
export function inUse(path: string): boolean {
  return holders.has(path) || [...holders.keys()].some((held) => isInside(held, path));
}
