import { expect, test } from 'vitest';
import { _bladMiejsca, _brakMiejsca, _gb, brakiMiejsca, szacujMiejsce } from './space';

const disk = (root: string, free: number | null, dir = `${root}films`) => ({ dir, root, free, total: null });

test('film, sound mix and copies need room on their disks', () => {
  const need = szacujMiejsce(20_000_000, 600, 0);
  expect(need).toEqual({ plik: 1_741_560_000, robocze: 115_200_000 });
  const space = { out: disk('C:\\', 2e9), temp: disk('D:\\', 2e9), tenSamDysk: false };
  expect(brakiMiejsca(need, space)).toEqual([]);
  expect(brakiMiejsca(need, { ...space, tenSamDysk: true })).toEqual([
    { katalog: 'C:\\films', potrzeba: 2_066_475_200, wolne: 2e9 },
  ]);
});

test('each full disk is named by a folder; unknown room is enough', () => {
  const need = { plik: 1e9, robocze: 1e9 };
  const space = { out: disk('/', 1, '/films'), temp: disk('/', 1, '/tmp'), tenSamDysk: false };
  expect(brakiMiejsca(need, space).map(({ katalog }) => katalog)).toEqual(['/films', '/tmp']);
  expect(brakiMiejsca(need, { ...space, temp: disk('/', null) })).toHaveLength(1);
  expect(brakiMiejsca(need, null)).toEqual([]);
});

test.each([
  [12.3, '13 GB', '12 GB'],
  [9.96, '10.0 GB', '9.9 GB'],
  [1.5, '1.5 GB', '1.5 GB'],
  [0.2001, '205 MB', '204 MB'],
])('%d GiB that are needed read %s, free ones %s', (gib, need, free) =>
  expect([_gb(gib * 1024 ** 3, Math.ceil), _gb(gib * 1024 ** 3, Math.floor)]).toEqual([need, free]),
);

test('a full disk is told from other failures', () => {
  expect(_brakMiejsca(_bladMiejsca('/tmp'))).toBe(true);
  expect(_brakMiejsca('av_write_trailer: No space left on device')).toBe(true);
  expect(_brakMiejsca(Object.assign(new Error('write'), { code: 'ENOSPC' }))).toBe(true);
  expect(_brakMiejsca(new Error('Invalid data'))).toBe(false);
  expect(_brakMiejsca(null)).toBe(false);
});
