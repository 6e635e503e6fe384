import { expect, test } from 'vitest';
import { reason } from './failure';

test.each([
  ['The disk is full', 'The disk is full'],
  ["ENOENT: no such file or directory, stat '/a/Mum's trip.mp4'", "the file is missing: Mum's trip.mp4"],
  ['ENOSPC: no space left on device, write', 'The disk is full'],
  ['ffmpeg exited with code 1\n[mp4 @ 0x55] dimensions not set\n', 'ffmpeg exited with code 1'],
  ['ffmpeg exited with code 1\na.mp4: Invalid data found when processing input\n', 'the file is damaged'],
])('%j is told as "%s"', (message, told) => expect(reason(new Error(message))).toBe(told));
