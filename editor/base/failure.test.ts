import { expect, test } from 'vitest';
import { reason } from './failure';

test.each([
  ['The disk is full', 'The disk is full'],
  ["ENOENT: no such file or directory, stat '/a/Mum's trip.mp4'", "the file is missing: Mum's trip.mp4"],
  ['ENOSPC: no space left on device, write', 'The disk is full'],
  ['code 1\n[filters]\nInvalid data\n', 'code 1 — Invalid data'],
])('%j is told as "%s"', (message, told) => expect(reason(new Error(message))).toBe(told));
