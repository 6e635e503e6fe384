// How much room a film has on the disks that its export writes to.
import { stat, statfs } from 'node:fs/promises';
import { dirname, parse, resolve } from 'node:path';
import type { DiskSpace, FreeSpace } from '../../common/bridge';
import { removeRests } from '../../desktop/safe-write';
import { whileAnswering } from '../../desktop/silent-drives';
import { state } from '../state';

async function nearestFolder(path: string): Promise<string> {
  const isFolder = await stat(path).then(
    (info) => info.isDirectory(),
    () => false,
  );
  return isFolder || path === dirname(path) ? path : nearestFolder(dirname(path));
}

/** Of the folder or the nearest one above it that exists. */
export async function wolneMiejsce(path: string): Promise<DiskSpace> {
  const dir = await nearestFolder(resolve(path));
  const room = await statfs(dir).catch(() => null);
  return {
    dir,
    root: parse(dir).root.toUpperCase(),
    free: room && room.bavail * room.bsize,
    total: room && room.blocks * room.bsize,
  };
}

export const freeSpace = (outPath: string): Promise<FreeSpace> =>
  whileAnswering(outPath, async () => {
    // What an export that was killed has left, perhaps by filling the disk, must not keep the next one from starting.
    await removeRests(dirname(outPath));
    const [out, temp] = await Promise.all([wolneMiejsce(dirname(outPath)), wolneMiejsce(state.TEMP_DIR)]);
    // Only Windows tells disks apart by the roots of their paths.
    const disks = await Promise.all([out, temp].map(({ dir }) => stat(dir).catch(() => null)));
    return { out, temp, tenSamDysk: disks[0] !== null && disks[0]?.dev === disks[1]?.dev };
  });
