/*
 * Checks how the set of ffmpeg's filters is found: from its list, or filter by filter when the
 * list can't be parsed. Most checks pass a made-up `ask` in place of ffmpeg; the last one asks the
 * installed program. A set that was found stays in the module, so the order of the calls matters.
 */
import { expect, test, vi } from 'vitest';
import { filtersInList, filtersSource, filtryBinarki, WYMAGANE_FILTRY } from './filters';

test('names are found in lists of any layout', () => {
  const list = `Filters:
  T.. = Timeline support
  A = Audio input/output
  | = Source or sink filter
 TSC yadif             V->V       Deinterlace the input image.
 ... amerge            N->A       Merge two or more audio streams.\r
 ..  buffersink        V->|
scale VV->V Scale V->V`;
  // The legend has no "->" and yields no names.
  expect([...filtersInList(list)]).toEqual(['yadif', 'amerge', 'buffersink', 'scale']);
});

test('the filters are asked for one by one when the list is not understood, until any is found', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // An empty result isn't remembered, so the next call asks again.
  expect(await filtryBinarki(async () => '')).toBeNull();

  const ask = vi.fn(async ([, , filter]: string[]) =>
    filter === undefined
      ? 'A new\n   layout'
      : filter === 'filter=cas'
        ? "Unknown filter 'cas'."
        : 'Filter …',
  );
  const filters = await filtryBinarki(ask);
  expect(filters).toEqual(
    new Set([...WYMAGANE_FILTRY, 'hqdn3d', 'bilateral', 'bwdif', 'vidstabdetect'].filter((f) => f !== 'cas')),
  );
  expect(filtersSource).toEqual({ zrodlo: '-h filter=', naglowek: 'A new layout' });
  expect(await filtryBinarki(ask)).toBe(filters);
  // One question for the list and 17 for single filters; the repeated call adds none.
  expect(ask).toHaveBeenCalledTimes(18);
});

test('the installed ffmpeg has what the program needs', async () => {
  // A fresh module has not yet remembered the made-up answers from above.
  vi.resetModules();
  const fresh = await import('./filters');
  const filters = await fresh.filtryBinarki();
  expect(WYMAGANE_FILTRY.filter((name) => !filters!.has(name))).toEqual([]);
  expect(fresh.filtersSource).toEqual({ zrodlo: '-filters', naglowek: '' });
});
