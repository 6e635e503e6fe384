// The ready-made backgrounds, in the order of the panel.
import type { BgSpec } from '../../model/types';
import type { BgPart } from './spec';

/**
 * One entry of the panel. The id also leads to the name's text and to the list of those used last,
 * so changing it breaks both links.
 */
export interface BgPreset {
  /** Stands in the list of those used last; the name is the text `bgPreset.ID`. */
  id: string;
  /** Has a heading of its own, the text `bg.group.GROUP`. */
  group?: 'nature';
  /**
   * Has the same form as the `bg` of a clip, so `draw` can paint it without any conversion.
   */
  spec: BgSpec;
}

/** Where on the gradient, 0..1, and the colour there. */
type Stop = [p: number, c: string];
/**
 * Turns the short pairs into the records the painter reads: [0.5, '#203a43'] becomes { p: 0.5, c:
 * '#203a43' }. The order is kept.
 */
const stopsOf = (stops: Stop[]): BgSpec['stops'] => stops.map(([p, c]) => ({ p, c }));

/**
 * The angle is where the last colour lies: 180 runs from top to bottom, 135 towards the lower
 * right corner. So 'fire' is orange at the top and nearly black at the bottom.
 */
const linear = (id: string, angle: number, ...stops: Stop[]): BgPreset => ({
  id,
  spec: { kind: 'gradient', angle, stops: stopsOf(stops) },
});

/**
 * The centre is given in shares of width and height, the radius in shares of the longer side. For
 * 'emerald' at 1920 × 1080 that is a centre of (960, 454) and a radius of 2112. The farthest
 * corner is about 1146 away, so the frame shows only some 54% of the gradient and never reaches
 * its last colour.
 */
const radial = (
  id: string,
  [cx, cy, r]: [cx: number, cy: number, r: number],
  ...stops: Stop[]
): BgPreset => ({
  id,
  spec: { kind: 'radial', cx, cy, r, stops: stopsOf(stops) },
});

/**
 * The place is in shares of the frame, `r` in shares of its longer side, and `a` is the opacity at
 * the centre, from where the blob fades to nothing. Don't give 0 for `r`: the painter takes that
 * as 0.6.
 */
type Blob = [x: number, y: number, c: string, r: number, a: number];
/**
 * Blobs are painted over the base in the order given, so a later one tints those before it.
 * Swapping two changes the picture wherever they overlap.
 */
const mesh = (id: string, base: string, ...blobs: Blob[]): BgPreset => ({
  id,
  spec: { kind: 'mesh', base, blobs: blobs.map(([x, y, c, r, a]) => ({ x, y, c, r, a })) },
});

/**
 * No centre is set, so the painter turns the colours around the middle of the frame. Begin and end
 * with the same colour, as 'rainbow' does with '#ff004d'; otherwise a hard seam shows where the
 * circle closes.
 */
const conic = (id: string, angle: number, ...stops: Stop[]): BgPreset => ({
  id,
  spec: { kind: 'conic', angle, stops: stopsOf(stops) },
});

/** From the top of the part to its bottom, or one colour for all of it. */
type Colours = [string, string] | string;

/**
 * Both pairs are written from top to bottom, but a part is stored by its distance from the
 * dividing line: `near` touches it, `edge` is the far side. The sky therefore gives `edge` first
 * and the ground `near` first. For 'meadow' the colours meeting at the line are '#cfeeff' above
 * and '#7fcf4f' below.
 */
function landscape(id: string, sky: Colours, ground: Colours, shape: BgSpec): BgPreset {
  const flat = (edge: string): BgPart => ({ grad: false, edge });
  const top = typeof sky === 'string' ? flat(sky) : { edge: sky[0], near: sky[1] };
  const bottom = typeof ground === 'string' ? flat(ground) : { near: ground[0], edge: ground[1] };
  // `shape` is spread last, so a `top`, `bottom` or `kind` in it would replace what was built
  // here.
  return { id, group: 'nature', spec: { kind: 'split', top, bottom, ...shape } };
}

export const PRESETS: readonly BgPreset[] = [
  linear('mint', 135, [0, '#00d5b0'], [1, '#00204a']),
  linear('ocean', 135, [0, '#2b5876'], [1, '#4e4376']),
  linear('night', 135, [0, '#0f2027'], [0.5, '#203a43'], [1, '#2c5364']),
  linear('graphite', 135, [0, '#232526'], [1, '#414345']),
  linear('sunset', 160, [0, '#0d1b2a'], [0.6, '#e0479e'], [1, '#ff8c42']),
  linear('vaporwave', 135, [0, '#f5576c'], [0.5, '#f093fb'], [1, '#4facfe']),
  linear('goldenhour', 160, [0, '#f7971e'], [0.5, '#ffd200'], [1, '#ff5e62']),
  linear('fire', 180, [0, '#f5af19'], [0.5, '#f12711'], [1, '#3a0000']),
  linear('cottoncandy', 135, [0, '#a1c4fd'], [0.5, '#c2e9fb'], [1, '#fbc2eb']),
  linear('beach', 160, [0, '#ff512f'], [0.55, '#dd2476'], [1, '#1a1a40']),
  linear('oceandepth', 180, [0, '#2bc0e4'], [0.5, '#1a2980'], [1, '#05071a']),

  radial('emerald', [0.5, 0.42, 1.1], [0, '#00d5b0'], [1, '#012a25']),
  radial('neonmagenta', [0.5, 0.45, 1.1], [0, '#ff2d95'], [0.55, '#7a0038'], [1, '#12000c']),
  radial('cosmos', [0.5, 0.35, 1.25], [0, '#28407a'], [0.55, '#0a1024'], [1, '#03040a']),
  radial('spotlight', [0.5, 0.3, 1.2], [0, '#ffe29a'], [0.45, '#ff7b4a'], [1, '#2a0a2a']),

  mesh(
    'aurora',
    '#06121f',
    [0.2, 0.3, '#00d5b0', 0.7, 0.85],
    [0.8, 0.35, '#7b2ff7', 0.65, 0.8],
    [0.5, 0.85, '#00b8d9', 0.7, 0.7],
  ),
  mesh(
    'polaraurora',
    '#04101a',
    [0.3, 0.7, '#12ff9e', 0.7, 0.8],
    [0.72, 0.3, '#00b8d9', 0.65, 0.8],
    [0.5, 0.5, '#8a2be2', 0.8, 0.55],
  ),
  mesh(
    'electric',
    '#050512',
    [0.25, 0.4, '#00e5ff', 0.65, 0.85],
    [0.75, 0.6, '#ff2d95', 0.65, 0.8],
    [0.6, 0.2, '#3a7bff', 0.6, 0.75],
  ),
  mesh(
    'meshdusk',
    '#1a0b2e',
    [0.2, 0.8, '#ff6a3d', 0.7, 0.8],
    [0.8, 0.2, '#f9d423', 0.6, 0.75],
    [0.6, 0.6, '#c33764', 0.75, 0.65],
  ),

  conic(
    'rainbow',
    0,
    [0, '#ff004d'],
    [0.17, '#ff8c00'],
    [0.34, '#ffe600'],
    [0.5, '#00d5b0'],
    [0.67, '#00b8d9'],
    [0.84, '#7b2ff7'],
    [1, '#ff004d'],
  ),
  conic('prism', 90, [0, '#00d5b0'], [0.33, '#00b8d9'], [0.66, '#3a7bff'], [0.85, '#7b2ff7'], [1, '#00d5b0']),

  landscape('meadow', ['#4a9fe8', '#cfeeff'], ['#7fcf4f', '#2e6b1f'], {
    line: 0.64,
    shape: 'hills',
    amp: 0.04,
    waves: 2,
    seed: 3,
    soft: 0.004,
  }),
  landscape('seaday', ['#5aa9e6', '#e4f5ff'], ['#3fa0d8', '#0b3a66'], {
    line: 0.55,
    shape: 'line',
    soft: 0.002,
    glow: 0.25,
    glowColor: '#ffffff',
  }),
  landscape('beachsand', ['#62b6ef', '#eaf7ff'], ['#f6e2b3', '#d9b26a'], {
    line: 0.68,
    shape: 'waves',
    amp: 0.012,
    waves: 3,
    soft: 0.002,
  }),
  landscape('desert', ['#f5a65b', '#ffe6b8'], ['#f0c27a', '#b8742e'], {
    line: 0.6,
    shape: 'hills',
    amp: 0.06,
    waves: 2,
    seed: 5,
    glow: 0.3,
    glowColor: '#fff3c4',
  }),
  landscape('seasunset', ['#2a1050', '#ff8a5c'], ['#c4566a', '#140f2e'], {
    line: 0.58,
    shape: 'line',
    soft: 0.002,
    glow: 0.5,
    glowColor: '#ffd29a',
  }),
  landscape('nightmeadow', ['#050b1f', '#1c3266'], ['#163a26', '#050f09'], {
    line: 0.7,
    shape: 'hills',
    amp: 0.05,
    waves: 3,
    seed: 2,
  }),
  landscape('winter', ['#a9cdeb', '#eef6fc'], ['#ffffff', '#cfdeea'], {
    line: 0.62,
    shape: 'hills',
    amp: 0.05,
    waves: 2,
    seed: 9,
    soft: 0.003,
  }),
  landscape('mountains', ['#6fb3e8', '#e6f3fb'], ['#5e6f86', '#2b3445'], {
    line: 0.66,
    shape: 'mountains',
    amp: 0.2,
    waves: 3,
    seed: 7,
  }),
  landscape('forest', ['#86c5f0', '#f2f9ff'], ['#1f5a35', '#0b2414'], {
    line: 0.68,
    shape: 'forest',
    amp: 0.1,
    waves: 4,
    seed: 4,
  }),
  landscape('autumnfield', ['#8cc8f0', '#fff1d6'], ['#e2a93c', '#8a4f17'], {
    line: 0.63,
    shape: 'hills',
    amp: 0.03,
    waves: 2,
    seed: 6,
  }),
  landscape('lavender', ['#7aa9e8', '#f3e3f7'], ['#a07ad6', '#4b2a7a'], {
    line: 0.64,
    shape: 'hills',
    amp: 0.02,
    waves: 3,
    seed: 8,
  }),
  landscape('underwater', ['#bdf0ff', '#6fd0f2'], ['#1186c4', '#021d3a'], {
    line: 0.22,
    shape: 'waves',
    amp: 0.015,
    waves: 5,
    soft: 0.004,
  }),
  landscape('planet', ['#02030a', '#0b1638'], ['#2f86e8', '#071c4a'], {
    line: 0.82,
    shape: 'arc',
    amp: 0.14,
    glow: 0.6,
    glowColor: '#7fd0ff',
  }),
  landscape('mistylake', ['#f7c6a8', '#fdeee0'], ['#d9e3ec', '#8aa3b8'], {
    line: 0.6,
    shape: 'line',
    soft: 0.02,
  }),
  landscape('storm', ['#2b3440', '#6b7785'], ['#4b5d3b', '#1f2919'], {
    line: 0.7,
    shape: 'hills',
    amp: 0.03,
    waves: 3,
    seed: 1,
  }),
  landscape('skygrass', '#7ec8f2', '#6bb24a', { line: 0.66, shape: 'line' }),
];
