/*
 * Checks `distantDrive` against a made-up mount table, so that the answers don't depend on the
 * computer that runs the test.
 */
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { distantDrive } from './distant-drives';

vi.mock('node:fs', () => ({ readFileSync: vi.fn<typeof readFileSync>() }));
// `/media/disk/old` is mounted twice: the later ext4 covers the cifs share, so paths below it are
// not distant. `\\040` reaches the code as `\040`, octal for 32, a blank.
vi.mocked(readFileSync).mockReturnValue(`/dev/sda1 / ext4 rw 0 0
/dev/sdb1 /media/disk ext4 rw 0 0
nas:/films /media/My\\040films nfs4 rw 0 0
nas:/old /media/disk/old cifs rw 0 0
/dev/sdc1 /media/disk/old ext4 rw 0 0
phone /home/me/phone fuse.jmtpfs rw 0 0
/dev/sdd1 /home/me/phone/card vfat rw 0 0
`);

test.each<[path: string, drive: string | undefined, platform?: NodeJS.Platform]>([
  ['/home/me/film', undefined],
  ['/media/disk', undefined],
  ['/media/My films', '/media/My films'],
  ['/media/My films/2026/May', '/media/My films'],
  ['/media/My films 2', undefined],
  ['/media/disk/old/a', undefined],
  ['/home/me/phone/DCIM', '/home/me/phone'],
  ['/home/me/phone/card/DCIM', undefined],
  ['\\\\nas\\films\\May', '\\\\nas\\films', 'win32'],
  ['D:\\films', undefined, 'win32'],
  ['/Volumes/NAS/May', '/Volumes/NAS', 'darwin'],
  ['/Users/me', undefined, 'darwin'],
])('%s lies on the distant drive %s', (path, drive, platform = 'linux') =>
  expect(distantDrive(path, platform)).toBe(drive),
);
