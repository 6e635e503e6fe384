import { expect, test } from 'vitest';
import { bladBrakuMiejsca } from './disk-full';

test.each([
  [{ code: 'ENOSPC', message: 'write' }, true],
  [new Error('ffmpeg exited with code 1\nav_interleaved_write_frame(): No space left on device'), true],
  ['There is NOT ENOUGH SPACE on the disk.', true],
  [new Error('Dysk jest pełny'), true],
  [{ code: 'EACCES' }, false],
  [new Error('No such filter'), false],
  ['', false],
  [null, false],
])('%s', (error, expected) => expect(bladBrakuMiejsca(error)).toBe(expected));
