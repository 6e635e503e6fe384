/*
 * Runs lists of drawing commands on real canvases and checks what is left on them. A command is an
 * array: its name, its arguments and often a style record at the end. Most cases read single
 * pixels back; where pixels can't tell, spies on the context count or record its calls. Together
 * they pin down the defaults, the limits, what happens to malformed commands, and the state in
 * which the surface is handed back.
 */
import { expect, test, vi } from 'vitest';
import { picture } from '../../../../tests/page/pixels';
import { execDraw, type PictureLookup } from './exec-draw';

const SIDE = 40;
const RED = [255, 0, 0, 255];
const WHITE = [255, 255, 255, 255];
/**
 * What an untouched canvas reads as: transparent black.
 */
const NOTHING = [0, 0, 0, 0];

function surface() {
  const g = Object.assign(document.createElement('canvas'), { width: SIDE, height: SIDE }).getContext('2d')!;
  return g;
}

/**
 * Spread into a plain array, since `toEqual` tells a typed array from the lists above.
 */
const at = (g: CanvasRenderingContext2D, x: number, y: number) => [...g.getImageData(x, y, 1, 1).data];

/** The pixel in the middle and one near the upper left corner. */
function drawn(commands: unknown[], lookup: PictureLookup = () => null) {
  const g = surface();
  execDraw(g, commands, lookup);
  return [at(g, 20, 20), at(g, 3, 3)];
}

const red = { fill: '#f00' };

test.each<[string, unknown[], number[], number[]]>([
  ['fills white by itself', [['circle', 20, 20, 9, {}]], WHITE, NOTHING],
  ['only outlines', [['circle', 20, 20, 24, { stroke: 'red', width: 4 }]], NOTHING, RED],
  ['draws no colour that is none', [['circle', 20, 20, 9, { fill: 'url(#a)' }]], NOTHING, NOTHING],
  ['draws nothing for an empty colour', [['circle', 20, 20, 9, { fill: null }]], NOTHING, NOTHING],
  [
    'moves and turns',
    [
      ['translate', 20, 20],
      ['rotate', 180],
      ['rect', 0, 0, 20, 20, red],
    ],
    NOTHING,
    RED,
  ],
  [
    'survives a scale of 0',
    [
      ['scale', 0, 0],
      ['rect', 0, 0, 1e6, 1e9, red],
    ],
    RED,
    RED,
  ],
  ['rounds corners', [['rect', 2, 2, 36, 36, { ...red, radius: 18 }]], RED, NOTHING],
  ['closes a triangle', [['poly', [0, 0, 40, 10, 10, 40, 7], red]], RED, RED],
  ['never fills an open line', [['poly', [0, 0, 40, 10, 10, 40], { ...red, open: true }]], NOTHING, NOTHING],
  ['needs two points', [['poly', [0, 0, 40], red]], NOTHING, NOTHING],
  ['draws lines in white', [['line', 0, 20, 40, 20, { fill: 'red', width: 4 }]], WHITE, NOTHING],
  ['draws paths', [['path', 'M10 10H30V30H10Z', red]], RED, NOTHING],
  ['refuses long paths', [['path', `M10 10H30V30H10Z${' '.repeat(20_000)}`, red]], NOTHING, NOTHING],
  [
    'clips until restored',
    [
      ['save'],
      ['clip', 'M10 10H30V30H10Z'],
      ['rect', 0, 0, 40, 40, red],
      ['restore'],
      ['rect', 0, 0, 5, 5, {}],
    ],
    RED,
    WHITE,
  ],
  [
    'mixes colours',
    [['rect', 0, 0, 40, 40, { fill: { x2: 40, stops: [[0, 'red'], [1, 'red'], 5, [2, '#12345']] } }]],
    RED,
    RED,
  ],
  [
    'draws a line for dashes that nobody could see',
    [['line', 0, 20, 1e6, 20, { stroke: 'red', width: 4, dash: [1e-3] }]],
    RED,
    NOTHING,
  ],
  [
    'ignores everything else',
    [5, [], [{}], ['toString'], ['constructor', 1], ['rect'], ['image', {}], ['restore']],
    NOTHING,
    NOTHING,
  ],
])('%s', (_, commands, middle, corner) => {
  // Some rows are there for what must not happen. A gradient stop at 2, or a colour of five
  // digits, would make the canvas throw if passed on as it is. Dashes of 0.001 along a line of 1e6
  // would be a thousand million pieces, so a plain line is expected instead.
  expect(drawn(commands)).toEqual([middle, corner]);
});

test('pictures are drawn whole or in part, and only those that are allowed', () => {
  // Red on the left and white on the right, so a pixel tells which part was drawn and which way
  // round.
  const halves = picture(20, 10, (x) => (x < 10 ? [255, 0, 0, 255] : [255, 255, 255, 255]));
  const lookup = (reference: string) => (reference === 'media:a' ? halves : null);
  const image = (reference: string, style: object) =>
    drawn([['image', reference, 0, 0, 40, 40, style]], lookup);
  // White in the left corner shows that the picture turns about its own middle; about the canvas
  // origin it would leave the surface.
  expect(image('media:a', { smooth: false, rotation: 180 })[1]).toEqual(WHITE);
  // Only the red half is cut out, and it is stretched over all 40 by 40 pixels.
  expect(image('media:a', { src: [0, 0, 10, 10] })).toEqual([RED, RED]);
  expect(image('media:b', {})).toEqual([NOTHING, NOTHING]);
});

test('texts have a sound font and length', () => {
  const g = surface();
  const fonts: string[] = [];
  // The font is noted during the call, because the context holds only the current one.
  const fill = vi.spyOn(g, 'fillText').mockImplementation(() => void fonts.push(g.font));
  const style = { size: 20, bold: true, font: 'Courier New' };
  execDraw(
    g,
    [
      ['text', 'x'.repeat(2500), 1e9, 2, style],
      ['text', 'y', 0, 0, { font: 'a"b' }],
    ],
    () => null,
  );
  // The text is cut from 2500 to 2000 characters, and the coordinate 1e9 is pulled in to 1e6.
  expect(fill.mock.calls).toEqual([
    ['x'.repeat(2000), 1e6, 2],
    ['y', 0, 0],
  ]);
  // A quote inside the name would end the quoted family too early, so Arial is used; without a
  // size it is 48 pixels.
  expect(fonts).toEqual(['bold 20px "Courier New"', '48px Arial']);
});

test('the surface is left as it was, even when it fails', () => {
  const g = surface();
  const [save, restore] = [vi.spyOn(g, 'save'), vi.spyOn(g, 'restore')];
  const open = Array.from({ length: 70 }, () => ['save']);
  execDraw(g, [...open, ['translate', 5, 5], ['alpha', 0.5]], () => null);
  // There are 70 commands that save, yet only 65 calls in all, so the depth has a ceiling.
  expect(save).toHaveBeenCalledTimes(65);
  // Drawing a canvas without width throws, which ends the run while saves are open and the surface
  // is moved.
  const broken = Object.assign(document.createElement('canvas'), { width: 0 });
  expect(() =>
    execDraw(g, [...open, ['translate', 5, 5], ['image', 'a', 0, 0, 5, 5, {}]], () => broken),
  ).toThrow();
  // Counted over both runs, the failed one included: a missing restore would leave later drawings
  // shifted by 5.
  expect(restore).toHaveBeenCalledTimes(save.mock.calls.length);
  expect(g.getTransform().isIdentity).toBe(true);
  expect(g.globalAlpha).toBe(1);
});

test('a shadow is as long on a fine surface', () => {
  const reach = (scale: number): number => {
    const g = Object.assign(document.createElement('canvas'), { width: 100, height: 100 }).getContext('2d')!;
    g.scale(scale, scale);
    execDraw(g, [['rect', 0, 0, 10, 10, { ...red, shadow: { color: '#00f', x: 30 } }]], () => null);
    // Canvas shadow offsets ignore the transform, so they have to be scaled by hand. At scale 2
    // the square is 20 wide and its shadow should cover 60 to 80, where 70 is read; an unscaled
    // offset would cover 30 to 50 and miss it.
    return at(g, 35 * scale, 5 * scale)[2];
  };
  expect([reach(1), reach(2)]).toEqual([255, 255]);
});

test('what would take minutes is given up', () => {
  const g = Object.assign(document.createElement('canvas'), { width: 960, height: 540 }).getContext('2d')!;
  const soft = { shadow: { color: '#000', blur: 200 } };
  const commands = Array.from({ length: 20_000 }, () => ['circle', 480, 270, 270, soft]);
  // False tells that the drawing was given up; the first five of the same circles are finished and
  // give true.
  expect(execDraw(g, commands, () => null)).toBe(false);
  expect(execDraw(g, commands.slice(0, 5), () => null)).toBe(true);
});

test('only drawings that may take long make the surface work at once, which slows it', () => {
  const g = surface();
  // Reading pixels forces the canvas to carry out what is queued, so the number of reads shows how
  // often the drawing waited for it.
  const read = vi.spyOn(g, 'getImageData');
  const stops = [[0, 'red']];
  const reads = (command: unknown[]): number => {
    execDraw(
      g,
      Array.from({ length: 80 }, () => command),
      () => null,
    );
    // Taking the calls out also empties the record, so each count starts from 0.
    return read.mock.calls.splice(0).length;
  };
  const sizes = [20, 2000];
  // In 80 commands the small size causes no read and the large one two, for gradients and for
  // texts alike.
  expect(sizes.map((size) => reads(['circle', 9, 9, size, { fill: { stops } }]))).toEqual([0, 2]);
  expect(sizes.map((size) => reads(['text', 'a', 9, 9, { size }]))).toEqual([0, 2]);
  // Size alone is no reason: a plain rectangle just as large is never waited for.
  expect(reads(['rect', 0, 0, 2000, 2000, red])).toBe(0);
});
