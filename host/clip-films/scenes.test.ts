/*
 * A missing file, a folder, a relative path and a web address must all be refused with the same
 * message.
 */
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { scenes } from './scenes';

test.each([join(tmpdir(), 'no film.mp4'), tmpdir(), 'package.json', 'https://example.org/film.mp4'])(
  'no scenes are looked for in %s',
  (filePath) =>
    expect(scenes({ filePath, start: 0, duration: 0, czulosc: 'std', minScena: 0.5 })).rejects.toThrow(
      'sceny: brak pliku',
    ),
);
