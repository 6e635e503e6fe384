/*
 * Draws texts on real canvases and checks the outcome, by reading pixels back or by spying on the
 * context's drawing calls. Most tests wrap a text record in a clip and send it through `draw` onto
 * a freshly filled surface; the test of the layers calls `paint` directly, and that of the letters
 * stops at `lettersOf`. Where position matters, dark letters on a white ground are found by their
 * red channel.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { makeTextData } from '../record';
import type { TextPreset } from '../types';
import { draw } from './clip';
import { layOut, lettersOf, setFont } from './layout';
import { paint } from './paint';

const [W, H] = [640, 360];

function surface(color = 'white', scale = 1): Ctx {
  const canvas = Object.assign(document.createElement('canvas'), { width: W * scale, height: H * scale });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  g.fillStyle = color;
  g.fillRect(0, 0, W * scale, H * scale);
  g.scale(scale, scale);
  return g;
}

const text = (content: string, preset: Partial<TextPreset> = {}): TextData => ({
  ...makeTextData({ shadow: false, color: '#000000', bold: true, ...preset }),
  content,
});

const clipOf = (data: TextData, changes: Partial<Clip> = {}): Clip => ({
  ...S.makeClip(null, 0, 4),
  type: 'text',
  text: data,
  ...changes,
});

const show = (g: Ctx, clip: Clip, opacity = 1, tl = 1): void =>
  draw(g, clip, W, H, opacity, { ...clip.transform, sx: 1, sy: 1, tl });

/** Red in 0..255 at a point of the frame. */
const redAt = (g: Ctx, x: number, y: number): number => {
  // `getImageData` ignores the transform, so frame points are scaled by hand: at scale 3, x = 320
  // is read at pixel 960.
  const { a } = g.getTransform();
  return g.getImageData(x * a, y * a, 1, 1).data[0];
};

/** The columns in which rows `top` to `bottom` are dark, first and last. */
function columns(g: Ctx, top = 0, bottom = H): [number, number] {
  // Rows are taken as W pixels long, so this fits only surfaces at scale 1. Without a dark pixel
  // both ends come out undefined.
  const { data } = g.getImageData(0, top, W, bottom - top);
  const dark = Array.from({ length: W }, (_, x) => x).filter((x) =>
    Array.from({ length: bottom - top }, (_, y) => data[4 * (y * W + x)]).some((red) => red < 128),
  );
  return [dark[0], dark.at(-1)!];
}

afterEach(() => void vi.restoreAllMocks());

test('the layers of a deep text with two outlines, only the lowest with a shadow', () => {
  const g = surface();
  const drawn: unknown[][] = [];
  // Stands in for the drawing call and notes the context's state at that moment; strokes are told
  // apart by their line width.
  const note = (kind: string, style: 'strokeStyle' | 'fillStyle') => () =>
    void drawn.push([kind === 'stroke' ? g.lineWidth : kind, g[style], g.shadowBlur > 0]);
  vi.spyOn(g, 'strokeText').mockImplementation(note('stroke', 'strokeStyle'));
  vi.spyOn(g, 'fillText').mockImplementation(note('fill', 'fillStyle'));
  const outlines = { stroke: '#000000', strokeW: 9, stroke2: '#e50914', stroke2W: 7 };
  const depth = { size: 124, extrude: 0.07, extrudeColor: '#5a0006' };
  paint(g, text('MEGA TEST', { ...outlines, ...depth, shadow: true, color: '#ffffff' }));
  // Six depth layers, each an outline and a fill, then the top with both outlines and the face. 23
  // is the inner outline's 9 plus 7 on either side.
  expect(drawn.map(([kind]) => kind)).toEqual(
    [...'666666'].flatMap(() => [23, 'fill']).concat([23, 9, 'fill']),
  );
  expect(drawn.map(([, , casts]) => casts)).toEqual(drawn.map((_, i) => i < 2));
  // Index 11 is the fill of the last depth layer; outer outline, inner outline and face follow.
  expect(drawn.slice(11).map(([, color]) => color)).toEqual(['#550006', '#e50914', '#000000', '#ffffff']);
});

test('the alignment arranges the lines and leaves the text in its place', () => {
  const [left, center, right] = ['left', 'center', 'right'].map((align) => {
    const g = surface();
    show(g, clipOf(text('HHHHHH\nH', { align })));
    // The whole surface gives the extent of the long line, the lower half that of the single H
    // alone.
    return [columns(g), columns(g, H / 2)];
  });
  expect(left[0]).toEqual(center[0]);
  expect(right[0]).toEqual(center[0]);
  expect([left[1][0], right[1][1]]).toEqual([left[0][0], right[0][1]]);
});

test('spaced letters stand in the middle too', () => {
  const g = surface();
  show(g, clipOf(text('HOH', { letterSpacing: 40 })));
  const [first, last] = columns(g);
  // Equal margins mean first = W - 1 - last. Had the 40 px behind the last letter counted as
  // width, the sum would be off by about 40.
  expect(Math.abs(first + last + 1 - W)).toBeLessThan(4);
});

test('an anchored text grows away from its edge, which stays in its place when stretched', () => {
  for (const scaleX of [1, 2]) {
    const g = surface();
    const clip = clipOf({ ...text('HH'), anchor: 'left' });
    clip.transform.scaleX = scaleX;
    show(g, clip);
    // The tolerance leaves room for the gap between a letter's box and its stem, which is
    // stretched along with the text.
    expect(Math.abs(columns(g)[0] - W / 2)).toBeLessThan(8 * scaleX);
  }
});

test('a faded text is as light as its face: lower layers don’t shine through', () => {
  const g = surface();
  const deep = {
    color: '#ffffff',
    size: 200,
    extrude: 0.1,
    stroke: '#000000',
    strokeW: 8,
    font: 'monospace',
  };
  show(g, clipOf(text('█', deep)), 0.5);
  // White at half opacity over white stays 255; any black from the outline or depth below would
  // darken it.
  expect(redAt(g, W / 2, H / 2)).toBe(255);
  // Undefined fails here too, so this also proves that the dark layers were drawn.
  expect(columns(g)[0]).toBeGreaterThan(0);
});

test.each([
  { size: 80, shadowBlur: 0.4, shadowY: 0.4, light: { type: 'glow', color: '#000000' } },
  // Softer than the browser can.
  { size: 150, shadowBlur: 1, shadowY: 0 },
])('in a film of more pixels shadow and glow reach equally far: %o', (style) => {
  const look = { ...style, shadow: true };
  const [preview, film] = [1, 3].map((scale) => {
    const g = surface('white', scale);
    show(g, clipOf(text('HHH', look)));
    return [60, 70, 80, 240, 250, 260].map((y) => redAt(g, W / 2, y));
  });
  for (const [i, red] of preview.entries()) expect(Math.abs(red - film[i])).toBeLessThan(10);
  // Guards against an empty success: two surfaces left white at these points would agree as well.
  expect(Math.min(...preview)).toBeLessThan(245);
});

test('standing letters are drawn once, also while they fade and move, and anew when they change', () => {
  const clip = clipOf(text('Hello', { extrude: 0.1 }));
  // Spying on the prototype counts calls on other canvas elements too, not just on the surface
  // shown.
  const fill = vi.spyOn(CanvasRenderingContext2D.prototype, 'fillText');
  const drawn = (opacity: number, x: number): number => {
    fill.mockClear();
    clip.transform.x = x;
    const g = surface();
    show(g, clip, opacity);
    expect(columns(g)[0]).toBeGreaterThan(x);
    return fill.mock.calls.length;
  };
  // The order counts: the first call fills the store that the next three draw from, each onto a
  // new surface.
  expect([drawn(1, 0) > 0, drawn(1, 0), drawn(0.9, 0), drawn(1, 200)]).toEqual([true, 0, 0, 0]);
  // The clip is changed in place, so a picture looked up by the object alone would be stale.
  clip.text!.content = 'Hallo';
  expect(drawn(1, 0)).toBeGreaterThan(0);
});

test('letters are what readers take for one, and joined writing stays together', () => {
  const g = surface();
  const data = text('👨‍👩‍👧 né 🇵🇱\n\nשלום עולם');
  setFont(g, data);
  const lines = lettersOf(g, data, layOut(g, data));
  expect(lines.map((line) => line.map((piece) => piece.text))).toEqual([
    ['👨‍👩‍👧', 'n', 'é', '🇵🇱'],
    [],
    ['שלום עולם'],
  ]);
  // Both numbers run on across lines and skip blanks. The Hebrew line counts as one letter and one
  // word despite its space.
  expect(lines.flat().map(({ i, word }) => [i, word])).toEqual([
    [0, 0],
    [1, 1],
    [2, 1],
    [3, 2],
    [4, 3],
  ]);
});

/**
 * 11 characters 900 times make 9900, far above the 400 up to which `lettersOf` takes a line apart.
 */
const LONG = 'Ten letters'.repeat(900);

test.each<[string, unknown]>([
  ['only words', { content: 'Hi' }],
  [
    'wrong types',
    { content: 'Hi', size: {}, color: 5, gradient: 'x', light: 3, reveal: 'drop', align: 7, x: 'a' },
  ],
  ['sizes out of all reason', { ...text('Hi'), size: 1e6, stroke: '#000000', strokeW: 1e6, shadowBlur: 1e9 }],
  ['a very long line', text(LONG, { extrude: 0.1, reveal: { type: 'wave' } })],
  ['very many lines', text('\nH'.repeat(5000), { bg: '#000000', reveal: { type: 'wave' } })],
])('a text is drawn from a record with %s', (_, data) => {
  // On mid-grey both light and dark letters leave a trace, whatever colour the record ends up
  // with.
  const g = surface('#808080');
  const before = g.getImageData(0, 0, W, H).data.slice();
  show(g, clipOf(data as TextData));
  expect(g.getImageData(0, 0, W, H).data.some((value, i) => value !== before[i])).toBe(true);
});

test('without words nothing is drawn, not even the background', () => {
  const g = surface();
  show(g, clipOf(text('', { bg: '#000000' })));
  expect(columns(g)).toEqual([undefined, undefined]);
});
