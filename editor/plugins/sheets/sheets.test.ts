/*
 * Checks the reading of grids, names and speeds on plain data, without a canvas. Masks are filled
 * by hand, so the expected crops can be worked out from the boxes. The names go through the same
 * chain as an import: a cleaned name gives a kind, and both lead to a state.
 */
import { expect, test } from 'vitest';
import { siatkaZNazwy, ulozCalosc, wykryjSiatke } from './grid';
import { czystaNazwa, rodzaj, zgadnijStan } from './names';
import { tempoCyklu, wysokoscOdniesienia as height } from './pace';

/** A mask of this size, filled in boxes of [left, top, right, bottom]. */
function mask(W: number, H: number, ...boxes: [number, number, number, number][]): Uint8Array {
  const m = new Uint8Array(W * H);
  // Right and bottom are exclusive, so [2, 1, 5, 9] is 3 wide and 8 high.
  for (const [x0, y0, x1, y1] of boxes) for (let y = y0; y < y1; y++) m.fill(1, y * W + x0, y * W + x1);
  return m;
}

test('the frames of a grid have one size, and keep their places in the cells', () => {
  const m = mask(30, 10, [2, 1, 5, 9], [13, 3, 17, 9], [24, 2, 26, 8]);
  const [{ r, klatki }, ...others] = wykryjSiatke(m, 30, 10, 3, 1);
  expect([r, others.length]).toEqual([0, 0]);
  // Within their cells of 10 px the figures cover x 2–5, 3–7 and 4–6, together 2–7, and y 1–9
  // together. So each crop is 5 by 8 and starts 2 px into its cell, while `oh` keeps the height of
  // the single figure.
  expect(klatki).toEqual([
    { crop: [2, 1, 5, 8], ax: 0.6, oh: 8, kol: 0 },
    { crop: [12, 1, 5, 8], ax: 0.6, oh: 6, kol: 1 },
    { crop: [22, 1, 5, 8], ax: 0.6, oh: 6, kol: 2 },
  ]);
});

test('a sheet with an empty cell is read by rows and by columns', () => {
  const cell = (x: number, y: number): [number, number, number, number] => [x + 2, y + 2, x + 8, y + 8];
  const m = mask(30, 20, cell(0, 0), cell(20, 0), cell(0, 10), cell(10, 10), cell(20, 10));
  const rows = wykryjSiatke(m, 30, 20, 3, 2);
  // Writes a frame as its row and column: a crop at x 22, y 12 becomes "12".
  const order = (byColumns: boolean): string =>
    ulozCalosc(rows, byColumns)
      .map(({ crop: [x, y] }) => `${y > 10 ? 1 : 0}${Math.floor(x / 10)}`)
      .join(' ');
  // The second frame of the upper row stands in column 2. By columns it must come after "11",
  // which its index in the row alone wouldn't tell.
  expect([order(false), order(true)]).toEqual(['00 02 10 11 12', '00 10 11 02 12']);
  expect(wykryjSiatke(mask(30, 20), 30, 20, 3, 2)).toEqual([]);
});

test('file names tell the grid, the animation and its state', () => {
  expect(siatkaZNazwy('Run (32x32).png', 256, 32)).toEqual({ kol: 8, wier: 1 });
  // One cell alone is no grid, and a width of 250 can't be split into cells of 100.
  expect([siatkaZNazwy('hero_64x64.png', 64, 64), siatkaZNazwy('walk 100x100.png', 250, 100)]).toEqual([
    null,
    null,
  ]);
  expect(['run_01.png', 'hero_64x64.png', 'Run (32x32).png', 'Row 3'].map(czystaNazwa)).toEqual([
    'run',
    'hero',
    'Run',
    'Row',
  ]);
  const kinds = ['double jump', 'Crouch-walk_02', 'player window', 'Soldier_Idle', 'knock', 'KO', 'Rząd 2'];
  // "soldier idle" holds "die", but "idle" begins a word and such matches are tried first.
  // "window" begins with "win", hence "cheer". "KO" counts since the word ends there.
  expect(kinds.map(rodzaj)).toEqual(['doublejump', 'crouchwalk', 'cheer', 'idle', null, 'death', null]);

  const states = (...values: string[]) => values.map((value) => ({ value }));
  expect(zgadnijStan('Run.png', states('run'))).toBe('run');
  expect(zgadnijStan('Run.png', states('bieg'), { run: 'bieg' })).toBe('bieg');
  expect(zgadnijStan('Run.png', [])).toBe('+run');
  // "Row 12" is cleaned to "row", a name that the import gives, so the kind names the new state
  // instead.
  expect(zgadnijStan('Row 12', [], {}, 'walk')).toBe('+walk');
  // An explicit null keeps the default from reading the kind off the name; the cleaned name "run"
  // still finds the state.
  expect(zgadnijStan('Run.png', states('run'), {}, null)).toBe('run');
});

test('all frames share the height of the standing figure, and long animations play at their pace', () => {
  const row = (rodzaj: string | null, ...heights: number[]) => ({
    rodzaj,
    klatki: heights.map((oh) => ({ crop: [0, 0, 1, 1] as [number, number, number, number], ax: 0.5, oh })),
  });
  // The jump's 90 is left out because standing rows exist; the middle of 50, 51 and 52 is 51.
  // Without such rows all heights count, and of 80 and 90 the higher is taken.
  expect(height([row('jump', 90), row('idle', 50, 52), row('walk', 51)])).toBe(51);
  expect(height([row('jump', 90, 80)])).toBe(90);
  expect(height([])).toBe(1);
  const paces = [
    tempoCyklu(11, 'run'),
    tempoCyklu(25, 'walk'),
    tempoCyklu(12, 'idle'),
    tempoCyklu(40, 'run'),
  ];
  // 11 frames are too few for a speed of their own, so 0. Then 25 / 1.1 rounds to 23, 12 / 2 = 6
  // is raised to 10, 40 / 0.7 is cut to 24, and 16 / 1.2 rounds to 13.
  expect([...paces, tempoCyklu(16, null)]).toEqual([0, 23, 10, 24, 13]);
});
