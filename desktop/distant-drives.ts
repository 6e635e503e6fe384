// Tells what lies on drives of other computers or programs, where all folders can stop answering at once.
import { readFileSync } from 'node:fs';

const DISTANT = /^(fuse|nfs|cifs|smb|9p|afs|ceph)/;
/** On the other systems: a network share of Windows, and what a Mac has beside its own disk. */
const SHARE = /^(\\\\[^\\]+\\[^\\]+|\/Volumes\/[^/]+)/;

/** Blanks and the like are written as octal numbers. */
const placeIn = (text: string): string =>
  text.replace(/\\(\d{3})/g, (_, code: string) => String.fromCharCode(Number.parseInt(code, 8)));

/** Where it begins; undefined for what lies on the computer's own disks. */
export function distantDrive(path: string, platform = process.platform): string | undefined {
  if (platform !== 'linux') return SHARE.exec(path)?.[0];
  // This list is no file on a disk, and always there at once.
  const drives = readFileSync('/proc/self/mounts', 'utf8')
    .split('\n')
    .map((line) => line.split(' '))
    .map(([, place = '', type = '']) => ({ place: placeIn(place), type }))
    .filter(({ place }) => place.length > 1 && `${path}/`.startsWith(`${place}/`));
  // One may lie in another, and the later ones cover the earlier.
  const [drive] = drives.toReversed().toSorted((one, other) => other.place.length - one.place.length);
  return drive && DISTANT.test(drive.type) ? drive.place : undefined;
}
