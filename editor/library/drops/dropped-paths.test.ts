import { expect, test } from 'vitest';
import { discFilms } from './dropped-paths';

test('a disc brings each of its films once, and no menus', () => {
  const disc = ['VIDEO_TS', 'VTS_01_0', 'VTS_01_1', 'VTS_01_2', 'VTS_02_1'].map((name) => `/d/${name}.VOB`);
  const others = ['/e/vts_01_2.vob', '/e/film.vob'];
  expect(discFilms([...disc, ...others])).toEqual(['/d/VTS_01_1.VOB', '/d/VTS_02_1.VOB', ...others]);
});
