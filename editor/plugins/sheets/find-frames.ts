// Finds the frames of a sheet by the gaps of ground between its figures.
import { around, kotwica, pasy, pole } from './boxes';
import type { Box, Mask, MaskBox, SheetFrame, SheetRow } from './types';

/** Less is dust: pixels, or a share of the picture's. */
const DUST = 4;
const DUST_SHARE = 0.0002;

/** Of the largest part of its row: smaller ones may belong to a figure, like a sword or a puff of dust. */
const SMALL = 1 / 5;
/** Of the largest figure's height: lower rows are names of the animations. */
const LOW = 1 / 4;

/** Counts of the figure's pixels in each row or column of a box. */
function profile(m: Mask, W: number, { x, y, w, h }: Box, ofRows: boolean): Uint32Array {
  const counts = new Uint32Array(ofRows ? h : w);
  for (let j = 0; j < h; j++)
    for (let i = 0; i < w; i++) if (m[(y + j) * W + x + i]) counts[ofRows ? j : i]++;
  return counts;
}

/** Cuts along each gap that reaches from one side of the box to the other, again and again. */
function partsIn(m: Mask, W: number, box: MaskBox, dust: number): MaskBox[] {
  for (const ofRows of [true, false]) {
    const bands = pasy(profile(m, W, box, ofRows), 1);
    if (bands.length < 2) continue;
    const { x, y, w, h } = box;
    return bands
      .map(([from, to]) =>
        ofRows ? pole(m, W, x, y + from, x + w, y + to) : pole(m, W, x + from, y, x + to, y + h),
      )
      .filter((part) => part !== null && part.ile >= dust)
      .flatMap((part) => partsIn(m, W, part!, dust));
  }
  return [box];
}

const join = (a: MaskBox, b: MaskBox): MaskBox => ({ ...around([a, b]), ile: a.ile + b.ile });

/** Below 0 where they overlap. */
const gapAcross = (a: Box, b: Box): number => Math.max(b.x - a.x - a.w, a.x - b.x - b.w);
const gapDown = (a: Box, b: Box): number => Math.max(b.y - a.y - a.h, a.y - b.y - b.h);

const largest = (parts: readonly MaskBox[]): number => Math.max(...parts.map(({ ile }) => ile));

/** Each row begins with its largest part; the others are those whose middle lies beside it. */
function intoRows(parts: readonly MaskBox[]): MaskBox[][] {
  const rows: MaskBox[][] = [];
  for (const part of parts.toSorted((a, b) => b.ile - a.ile)) {
    const middle = part.y + part.h / 2;
    const row = rows.find(([first]) => middle >= first.y && middle < first.y + first.h);
    if (row) row.push(part);
    else rows.push([part]);
  }
  return rows.toSorted(([a], [b]) => a.y - b.y).map((row) => row.toSorted((a, b) => a.x - b.x));
}

/** Small parts go to the figure they are near to. */
function joinSmall(row: readonly MaskBox[]): MaskBox[] {
  const small = SMALL * largest(row);
  const figures = row.filter(({ ile }) => ile >= small);
  const gaps = figures.slice(1).map((figure, i) => gapAcross(figures[i], figure));
  const near = gaps.length > 0 ? Math.max(...gaps) / 2 : figures[0].w / 2;
  const alone: MaskBox[] = [];
  for (const part of row.filter(({ ile }) => ile < small)) {
    const gapsTo = figures.map((figure) => gapAcross(figure, part));
    const least = Math.min(...gapsTo);
    const i = gapsTo.indexOf(least);
    if (least < near) figures[i] = join(figures[i], part);
    else alone.push(part);
  }
  return [...figures, ...alone].toSorted((a, b) => a.x - b.x);
}

/** A row of small things belongs to the figures if nearly every one has its own, like a halo; others may name them. */
function joinHalos(rows: MaskBox[][]): MaskBox[][] {
  const [most] = rows.flat().toSorted((a, b) => b.ile - a.ile);
  const figures = rows.filter((row) => largest(row) >= SMALL * most.ile);
  const others: MaskBox[][] = [];
  for (const row of rows.filter((row) => !figures.includes(row))) {
    const distance = (figures: MaskBox[]): number =>
      Math.min(...figures.map((figure) => gapDown(figure, row[0])));
    const [nearest] = figures.toSorted((a, b) => distance(a) - distance(b));
    const owners = row.map((small) => nearest.findIndex((figure) => gapAcross(figure, small) < 0));
    if (new Set(owners.filter((i) => i >= 0)).size * 2 > nearest.length) {
      for (const [i, owner] of owners.entries())
        if (owner >= 0) nearest[owner] = join(nearest[owner], row[i]);
    } else if (row.some(({ h }) => h >= LOW * most.h)) others.push(row);
  }
  return [...figures, ...others].toSorted(([a], [b]) => a.y - b.y);
}

export function wykryjAuto(m: Mask, W: number, H: number): SheetRow[] {
  const all = pole(m, W, 0, 0, W, H);
  if (!all) return [];
  const parts = partsIn(m, W, all, Math.max(DUST, DUST_SHARE * W * H));
  if (parts.length === 0) return [];
  const frame = ({ x, y, w, h }: MaskBox): SheetFrame => ({
    crop: [x, y, w, h],
    ax: kotwica(m, W, { x, y, w, h }),
    oh: h,
  });
  return joinHalos(intoRows(parts))
    .map(joinSmall)
    .map((row) => ({ klatki: row.map(frame) }));
}
