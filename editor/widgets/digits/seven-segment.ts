// Draws the digits of seven-segment displays.

/** The segments of each digit: a is the top one, b to f follow clockwise, g is in the middle. */
export const SEG = [
  ['abcdef'],
  ['bc'],
  ['abged'],
  ['abgcd'],
  ['fgbc'],
  ['afgcd'],
  ['afgedc', 'fgedc'],
  ['abc', 'fabc'],
  ['abcdefg'],
  ['abcdfg', 'abcfg'],
];

type Point = readonly [x: number, y: number];

interface Segments {
  /** Pixels. */
  w?: number;
  h?: number;
  /** Share of the width. */
  th?: number;
  /** Pixels at each end of a segment. */
  gap?: number;
  /** Columns by which a row moves to the right for each row above the middle. */
  slant?: number;
}

/** Whether an odd number of edges lies to the right of the point. */
function isInside(x: number, y: number, corners: Point[]): boolean {
  let isIn = false;
  let [bx, by] = corners.at(-1)!;
  for (const [ax, ay] of corners) {
    if (ay > y !== by > y && x < ax + ((bx - ax) * (y - ay)) / (by - ay)) isIn = !isIn;
    [bx, by] = [ax, ay];
  }
  return isIn;
}

export function sevenSeg(
  digit: number,
  segments = SEG[digit][0],
  { w: width = 40, h: height = 64, th = 0.2, gap = 1, slant = 0 }: Segments = {},
): { m: Uint8Array; w: number; h: number } {
  const thick = Math.max(2, th * width);
  const pad = Math.ceil((Math.abs(slant) * height) / 2) + 4;
  const [w, h] = [width + 2 * pad, height + 8];
  const [left, right] = [pad + thick / 2, pad + width - thick / 2];
  const [top, middle, bottom] = [4 + thick / 2, 4 + height / 2, 4 + height - thick / 2];

  const lean = ([x, y]: Point): Point => [x + slant * (middle - y), y];
  /** Corners of a bar with pointed ends, along x from `from` to `to`. */
  const bar = (from: number, to: number, y: number): Point[] => {
    const [p, q, half] = [from + gap, to - gap, thick / 2];
    return [
      [p, y],
      [p + half, y - half],
      [q - half, y - half],
      [q, y],
      [q - half, y + half],
      [p + half, y + half],
    ];
  };
  const upright = (from: number, to: number, x: number): Point[] =>
    bar(from, to, x).map(([along, across]) => [across, along]);
  const bars: Record<string, Point[]> = {
    a: bar(left, right, top),
    b: upright(top, middle, right),
    c: upright(middle, bottom, right),
    d: bar(left, right, bottom),
    e: upright(middle, bottom, left),
    f: upright(top, middle, left),
    g: bar(left, right, middle),
  };
  const lit = [...segments].map((letter) => bars[letter].map(lean));
  const m = Uint8Array.from({ length: w * h }, (_, i) => {
    const [x, y] = [(i % w) + 0.5, Math.floor(i / w) + 0.5];
    return lit.some((corners) => isInside(x, y, corners)) ? 1 : 0;
  });
  return { m, w, h };
}
