import { expect, test } from 'vitest';
import { reason } from './failure';

test.each([
  ['The disk is full', 'The disk is full'],
  ["ENOENT: no such file or directory, stat '/a/Mum's trip.mp4'", "the file is missing: Mum's trip.mp4"],
  ['ENOSPC: no space left on device, write', 'The disk is full'],
  ['code 1\n[filters]\n  frame= 9 fps=3\rframe=12 fps=3\r\n  Invalid data\n', 'code 1 — Invalid data'],
  ['code 1\nInput #0\nsize=N/A time=00:00:01\n', 'code 1 — Input #0'],
])('%j is told as "%s"', (message, told) => expect(reason(new Error(message))).toBe(told));
