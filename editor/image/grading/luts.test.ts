/*
 * Covers the life of look-up tables in the project's pool and the reading of cube files. The pool
 * tests put one clip on the first track and then watch which ids `pruneLuts` leaves, given what
 * clips, history and a running gesture still mention. The parser tests compare decoded bytes, so
 * they also fix the order in which colours are stored.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { parseCube } from './cube-file';
import { addLut, _fromBase64, lutById, pruneLuts } from './lut-pool';

/**
 * Three bytes are too few for a table of size 2, but the pool compares size and text without
 * decoding them.
 */
const lut = (data = 'AAAA') => ({ size: 2, data, name: data });
const ids = (): string[] => S.project.luts!.map(({ id }) => id);

let clip: Clip;

beforeEach(() => {
  S.newProject();
  clip = S.makeClip(null, 0, 1);
  S.project.tracks[0].clips = [clip];
});

function choose(lutId: string): void {
  S.edit(() => (S.project.tracks[0].clips[0].grade.lutId = lutId));
}

test('a table that only undo brings back survives saving', () => {
  const id = addLut(lut());
  choose(id);
  pruneLuts();
  // From here no clip uses the table. The next pruning keeps it because its id still occurs in the
  // text of an undo step.
  choose('');
  pruneLuts();
  S.undo();
  expect(S.project.tracks[0].clips[0].grade.lutId).toBe(id);
  expect(lutById(id)).toMatchObject(lut());
  // With both histories and the clips gone, nothing mentions the id any more and the table is
  // dropped.
  S._undo = [];
  S._redo = [];
  S.project.tracks[0].clips = [];
  pruneLuts();
  expect(ids()).toEqual([]);
});

test('tables of clips inside compound clips and of a running gesture are kept, others are dropped', () => {
  const [inside, gesture] = [addLut(lut('AAAA')), addLut(lut('BBBB'))];
  addLut(lut('CCCC'));
  clip.children = [S.makeClip(null, 0, 1)];
  clip.children[0].grade.lutId = inside;
  clip.grade.lutId = gesture;
  S.beginGesture();
  // Cleared after the gesture began, so the id survives only in the state that the gesture keeps.
  // Clearing it earlier would let the table be dropped.
  clip.grade.lutId = '';
  pruneLuts();
  expect(ids()).toEqual([inside, gesture]);
});

test('equal tables are stored once', () => {
  // The left call runs first, so its name is the one that stays.
  expect(addLut({ ...lut(), name: 'again' })).toBe(addLut(lut()));
  expect(S.project.luts!.map(({ name }) => name)).toEqual(['again']);
});

/** The eight corners of a cube, red fastest. */
const CORNERS = ['0 0 0', '1 0 0', '0 1 0', '1 1 0', '0 0 1', '1 0 1', '0 1 1', '1 1 1'];
const cube = (...lines: string[]): string => ['LUT_3D_SIZE 2', ...lines].join('\n');
const bytes = (text: string): number[] => [..._fromBase64(parseCube(text).data)];

test('a cube file in its many spellings', () => {
  const plain = bytes(cube(...CORNERS));
  // Green by green, blue beside blue.
  const expected = [
    0, 0, 0, 255, 0, 0, 0, 0, 255, 255, 0, 255, 0, 255, 0, 255, 255, 0, 0, 255, 255, 255, 255, 255,
  ];
  // By `byteAt`, for size 2, a step in red is 3 bytes, in blue 6 and in green 12. The file's third
  // row, pure green, therefore lands at byte 12.
  expect(plain).toEqual(expected);
  // These vary remarks, line ends, letter case, indents, an empty domain, a surplus row and a
  // wider domain with values outside it; all must give the plain bytes.
  const spelled = [
    ['# a remark', 'TITLE "1 2 3"', '', 'lut_3d_size 2', 'LUT_3D_INPUT_RANGE 0 1', ...CORNERS].join('\r\n'),
    cube('DOMAIN_MIN 0 0 0', 'DOMAIN_MAX 0 0 0', ...CORNERS.map((row) => `  ${row} # remark`), '9 9 9'),
    cube(
      'DOMAIN_MIN -1 -1 -1',
      'DOMAIN_MAX 3 3 3',
      ...CORNERS.map((row) => row.replaceAll('1', '3').replaceAll('0', '-2')),
    ),
  ];
  for (const text of spelled) expect(bytes(text)).toEqual(plain);
});

test('a file with a curve only becomes a cube, one with both a single one', () => {
  const curve = ['LUT_1D_SIZE 3', '0 0 1', '0.5 1 0.5', '1 1 0'];
  const alone = parseCube(curve.join('\n'));
  expect(alone.size).toBe(32);
  expect(_fromBase64(alone.data).slice(0, 3)).toEqual(new Uint8Array([0, 0, 255]));
  // Black goes through the curve first and becomes 0 0 1, which the neutral cube keeps. Pure red
  // becomes 1 0 1 in the same way.
  const both = ['LUT_1D_SIZE 3', 'LUT_3D_SIZE 2', ...curve.slice(1), ...CORNERS].join('\n');
  expect(bytes(both).slice(0, 6)).toEqual([0, 0, 255, 255, 0, 255]);
});

// The second text has to occur somewhere in the error's message; for size 65 that is the limit,
// 64.
test.each([
  ['0 0 0', 'no LUT_3D_SIZE'],
  ['LUT_3D_SIZE 1\n0 0 0', 'no LUT_3D_SIZE'],
  ['LUT_3D_SIZE many', 'no LUT_3D_SIZE'],
  ['LUT_3D_SIZE 65', '64'],
  [cube(...CORNERS.slice(1)), 'incomplete'],
  ['LUT_1D_SIZE 4\n0 0 0\n1 1 1', 'incomplete'],
])('%j is refused with a reason', (text, reason) => {
  expect(() => parseCube(text)).toThrow(reason);
});
