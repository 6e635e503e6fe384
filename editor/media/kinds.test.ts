import { expect, test } from 'vitest';
import { typeOf } from './kinds';

test.each([
  ['/films/a.MP4', 'video'],
  ['C:\\disc\\VTS_01_1.VOB', 'video'],
  ['/b.c/song.Flac', 'audio'],
  ['/photo.JPEG', 'image'],
  ['/notes.txt', null],
  ['/folder.mp4/film', null],
])('%s is of the kind %s', (path, kind) => expect(typeOf(path)).toBe(kind));
