import { afterEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { _outCollision, safeName } from './film-name';

afterEach(() => void Object.assign(S, { media: [], projectPath: null }));

test.each([
  ['My/Film?', 'My-Film-'],
  ['...trip.', 'trip'],
  ['  a \t\n  b  ', 'a b'],
  ['CON', 'CON-film'],
  ['lpt10', 'lpt10'],
  ['. .', ''],
  [null, ''],
  ['x'.repeat(100), 'x'.repeat(80)],
  [`${'x'.repeat(79)}🎬`, 'x'.repeat(79)],
])('%j becomes %j', (typed, name) => expect(safeName(typed)).toBe(name));

test('a film must not replace footage, its converted copy or the project', () => {
  S.projectPath = 'C:\\Films\\trip.mp4';
  S.media = [
    { name: 'Beach', path: 'C:\\Films\\Każdy.MP4' },
    { name: '', path: '/dvd/title.vob', playPath: '/converted/a.mp4' },
  ] as MediaItem[];
  expect(_outCollision('c:/films//każdy.mp4'.normalize('NFD'))).toEqual({ rodzaj: 'media', nazwa: 'Beach' });
  expect(_outCollision('/converted/a.mp4')).toEqual({ rodzaj: 'media', nazwa: 'title.vob' });
  expect(_outCollision('c:/films/trip.mp4')).toEqual({ rodzaj: 'projekt', nazwa: 'trip.mp4' });
  expect(_outCollision('c:/films/trip 2.mp4')).toBeNull();
});
