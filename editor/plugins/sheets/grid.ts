// Cuts a sheet into the cells of an even grid, and reads such a grid off a file's name or size.
import { clamp } from '../../base/values/numbers';
import { around, pole, thousandths } from './boxes';
import type { Box, Mask, MaskBox, SheetFrame, SheetRow } from './types';

/** A cell with less of a figure is empty. */
const FEWEST_PIXELS = 4;
const LEAST_SHARE = 0.002;

interface Cell {
  x: number;
  y: number;
  r: number;
  kol: number;
  box: MaskBox;
}

function cellsOf(m: Mask, W: number, H: number, columns: number, rows: number): Cell[] {
  const [width, height] = [W / columns, H / rows];
  const cells: Cell[] = [];
  for (let r = 0; r < rows; r++)
    for (let kol = 0; kol < columns; kol++) {
      const [x, y] = [Math.round(kol * width), Math.round(r * height)];
      const [right, bottom] = [Math.round((kol + 1) * width), Math.round((r + 1) * height)];
      const box = pole(m, W, x, y, right, bottom);
      const least = Math.max(FEWEST_PIXELS, LEAST_SHARE * (right - x) * (bottom - y));
      if (box && box.ile >= least) cells.push({ x, y, r, kol, box });
    }
  return cells;
}

/** Where the middle of a cell or picture lies, as a fraction of a box in it. */
export const middleIn = (width: number, { x, w }: Pick<Box, 'x' | 'w'>): number =>
  thousandths(clamp((width / 2 - x) / w, 0, 1));

/** All frames are of one size, and a figure that moves within its cells moves in the animation. */
export function wykryjSiatke(m: Mask, W: number, H: number, columns: number, rows: number): SheetRow[] {
  const [across, down] = [columns, rows].map((n) => Math.max(1, Math.round(n))) as [number, number];
  const cells = cellsOf(m, W, H, across, down);
  if (cells.length === 0) return [];
  const {
    x: left,
    y: top,
    w,
    h,
  } = around(cells.map(({ x, y, box }) => ({ ...box, x: box.x - x, y: box.y - y })));
  const ax = middleIn(W / across, { x: left, w });
  const frame = ({ x, y, kol, box }: Cell): SheetFrame => ({
    crop: [x + left, y + top, w, h],
    ax,
    oh: box.h,
    kol,
  });
  return Array.from({ length: down }, (_, r) => ({
    r,
    klatki: cells.filter((cell) => cell.r === r).map(frame),
  })).filter(({ klatki }) => klatki.length > 0);
}

/** The frames of a sheet that is one long animation. */
export function ulozCalosc(rows: readonly SheetRow[], byColumns: boolean): SheetFrame[] {
  if (!byColumns) return rows.flatMap(({ klatki }) => klatki);
  const columns = Math.max(
    0,
    ...rows.flatMap(({ klatki }) => [klatki.length, ...klatki.map(({ kol = -1 }) => kol + 1)]),
  );
  const inColumn = ({ klatki }: SheetRow, i: number): SheetFrame | undefined =>
    klatki.some(({ kol }) => kol !== undefined) ? klatki.find(({ kol }) => kol === i) : klatki[i];
  return Array.from({ length: columns }, (_, i) => rows.map((row) => inColumn(row, i)))
    .flat()
    .filter((frame) => frame !== undefined);
}

/** "64x64" */
export const SIZE_MARK = /(\d{2,4})\s*[x×]\s*(\d{2,4})/i;

interface Grid {
  kol: number;
  wier: number;
}

export function siatkaZNazwy(name: string, W: number, H: number): Grid | null {
  const [w, h] = (SIZE_MARK.exec(name) ?? []).slice(1).map(Number);
  if (!w || !h || W % w !== 0 || H % h !== 0) return null;
  const grid = { kol: W / w, wier: H / h };
  return grid.kol * grid.wier > 1 ? grid : null;
}

/** The sheet of a widespread character generator. */
const LPC = { W: 832, H: 1344 };
export const LPC_GRID: Grid = { kol: 13, wier: 21 };
export const lpc = (W: number, H: number): boolean => W === LPC.W && H === LPC.H;

/** The kinds of its rows in which the figure looks to the right. */
export const LPC_RZEDY = new Map([
  [3, 'cast'],
  [7, 'attack'],
  [11, 'walk'],
  [15, 'attack'],
  [19, 'shoot'],
  [20, 'death'],
]);
