import { afterEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../preview';
import type { Ctx, FrameProvider } from '../types';
import { trDefaultColors } from './colours';
import { LOOKS } from './frame';
import { _rotY } from './tools/rotate';

const [W, H] = [1920, 1080];
const RED = '255 0 0';
const BLUE = '0 0 255';
const LIME = '0 255 0';

/** Plain pictures as large as the frame; a clip's media id is its colour. */
const plain: FrameProvider = {
  mediaFor: (clip) => ({ id: clip.mediaId!, type: 'image', width: 16, height: 9 }),
  getFrame({ mediaId }) {
    const g = surface(16, 9);
    g.fillStyle = mediaId!;
    g.fillRect(0, 0, 16, 9);
    return g.canvas;
  },
};

function surface(width = 192, height = 108): Ctx {
  return Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
}

const still = (color: string, start: number): Clip => S.makeClip({ id: color, type: 'image' }, start, 2);

/** The frame of a transition from red to blue over `below`, with a tenth of the project's pixels. */
function frame(type: string, p: number, below = '#000', a = still('red', 0), b = still('blue', 2)): Ctx {
  const g = surface();
  g.fillStyle = below;
  g.fillRect(0, 0, 192, 108);
  g.scale(0.1, 0.1);
  const track = S.makeTrack('video', '');
  Preview._drawTransition(g, a, b, track, 2 + p, p, type, plain, W, H);
  return g;
}

/** At a place in project pixels. */
function colorAt(g: Ctx, x: number, y = H / 2): string {
  const [r, green, b] = g.getImageData(x / 10, y / 10, 1, 1).data;
  return `${r} ${green} ${b}`;
}

afterEach(() => vi.restoreAllMocks());

test.each<[type: string, p: number, x: number, color: string]>([
  ['fade', 0.5, 960, '64 0 128'],
  ['of a later version', 0.5, 960, '64 0 128'],
  ['toString', 0.5, 960, '64 0 128'],
  ['wipe', 0.25, 230, BLUE],
  ['wipe', 0.25, 250, RED],
  ['clock', 0.5, 1440, BLUE],
  ['clock', 0.5, 480, RED],
  ['slide-left', 0.5, 950, RED],
  ['slide-left', 0.5, 960, BLUE],
  ['stretch', 0.25, 1670, RED],
  ['stretch', 0.25, 1690, BLUE],
  ['black', 0.5, 960, '0 0 0'],
  ['split', 0.5, 960, BLUE],
  ['shatter', 0.75, 960, BLUE],
  ['flip', 0.5, 960, '8 8 10'],
  ['door', 0.5, 20, '169 0 0'],
  ['door', 0.5, 1500, '0 0 236'],
  ['spring', 0.5, 1600, BLUE],
  ['spring', 0.5, 1730, '127 0 0'],
  ['spring', 0.5, 1850, '8 8 10'],
  ['bars3', 0.5, 100, BLUE],
  ['bars3', 0.5, 400, '255 45 85'],
  ['bars3', 0.5, 900, '255 212 0'],
  ['bars3', 0.5, 1400, '0 213 176'],
  ['bars3', 0.5, 1850, RED],
  ['lightning', 0.7, 960, BLUE],
  ['brush', 0.5, 1000, BLUE],
])('"%s" at %f shows at x = %i: %s', (type, p, x, color) => {
  expect(colorAt(frame(type, p), x)).toBe(color);
});

test('every transition begins with the first clip alone and ends with the second, without a seam', () => {
  /** The greatest difference of any pixel from this colour, 0..255. */
  const distance = (g: Ctx, color: number[]) =>
    g
      .getImageData(0, 0, 192, 108)
      .data.reduce((most, value, i) => Math.max(most, Math.abs(value - color[i % 4])), 0);
  const uneven = (p: number, color: number[]) =>
    [...LOOKS.keys()].filter((type) => distance(frame(type, p, 'lime'), color) > 2);
  // The cut of the guillotine flashes; the shadow of what springs in and the first paint are there at once, and
  // the wheel's dust hangs in the air.
  expect(uneven(0, [255, 0, 0, 255])).toEqual(['split', 'spring', 'brush']);
  expect(uneven(0.9999, [0, 0, 255, 255])).toEqual(['wheel']);
});

test('no transition that fills the frame with the clips lets the tracks below through', () => {
  const green = (type: string, p: number) => {
    const { data } = frame(type, p, 'lime').getImageData(0, 0, 192, 108);
    return data.reduce((most, value, i) => (i % 4 === 1 ? Math.max(most, value) : most), 0);
  };
  for (const type of ['zoom', 'spin', 'whip', 'blur', 'slide-left', 'stretch']) {
    for (let p = 0.02; p < 1; p += 0.08) expect(green(type, p), `${type} at ${p}`).toBeLessThan(4);
  }
});

test.each(['slide-left', 'slide-down', 'stretch', 'spring'])(
  '"%s" shows both clips, however large',
  (type) => {
    const [a, b] = [still('red', 0), still('blue', 2)];
    for (const clip of [a, b]) clip.transform = { ...clip.transform, scale: 3 };
    const colors = [0.05, 0.95].map((at) => colorAt(frame(type, 0.25, 'lime', a, b), at * W, (1 - at) * H));
    expect(colors).toEqual([expect.stringMatching(/^[1-9]\d+ 0 0$/), BLUE]);
  },
);

test.each([
  ['lighter', 'lighter', '255 255 0', '0 255 255'],
  ['normal', 'lighter', RED, '0 255 255'],
  ['lighter', 'normal', '255 255 0', BLUE],
])('clips blended "%s" and "%s" keep that in every transition', (blendA, blendB, first, last) => {
  const a = { ...still('red', 0), blend: blendA };
  const b = { ...still('blue', 2), blend: blendB };
  for (const type of LOOKS.keys()) {
    const colors = [0, 0.9999].map((p) => colorAt(frame(type, p, 'lime', a, b), 700, 400));
    expect(colors, type).toEqual([first, last]);
  }
});

test.each(['aperture', 'shapes', 'comicBurst'])('"%s" hides the cut', (type) => {
  const [before, after] = [0.4999, 0.5].map((p) => frame(type, p).getImageData(0, 0, 192, 108).data);
  const changed = before.filter((value, i) => Math.abs(value - after[i]) > 8);
  expect(changed.length).toBeLessThan(20);
});

test('the surface keeps its settings, even when a clip cannot be drawn', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const getFrame = plain.getFrame;
  vi.spyOn(plain, 'getFrame').mockImplementation((clip, ...rest) => {
    if (clip.mediaId === 'red') throw new Error('no picture');
    return getFrame(clip, ...rest);
  });
  for (const type of LOOKS.keys()) {
    const g = frame(type, 0.4);
    g.fillStyle = 'lime';
    g.fillRect(0, 0, W, H);
    expect(
      [10, 960, 1910].map((x) => colorAt(g, x)),
      type,
    ).toEqual(Array(3).fill(LIME));
  }
});

test('a censor still sees what it hides when its transition draws it apart', () => {
  const censor: Clip = { ...still('', 0), type: 'censor', mediaId: null };
  expect(colorAt(frame('glitch', 0, 'lime', censor), 960)).toBe(LIME);
});

test('colours that the user chose count one by one', () => {
  const own = trDefaultColors('bars3');
  const clip = still('red', 0);
  expect(Preview.trColors(clip, 'bars3')).toEqual(own);
  clip.transition.colors = ['blue;', '#12345678', 7 as unknown as string];
  const colors = Preview.trColors(clip, 'bars3');
  expect(colors).toEqual([own[0], '#12345678', own[2]]);
  expect(colorAt(frame('bars3', 0.5, '#000', clip), 900)).toBe('143 24 40');
  colors[0] = '#000';
  expect(trDefaultColors('circles')).toEqual(own);
  expect(['comicBurst', 'fade', 'none', 'toString'].map(Preview.hasTrColors)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test('a picture turns about its upright axis: one side nears, the other recedes, its back is never seen', () => {
  const picture = plain.getFrame(still('red', 0), null!, 0)!;
  /** Height of the red at the left and right ends of what is drawn, and its width. */
  const turned = (angle: number) => {
    const g = surface();
    _rotY(g, picture, [0, 0, 16, 9], [46, 27, 100, 54], { angle, pivot: 0.5, camera: 200, dark: 0 });
    const { data } = g.getImageData(0, 0, 192, 108);
    const heights = Array.from({ length: 192 }, (_, x) =>
      Array.from({ length: 108 }, (_, y) => data[4 * (192 * y + x) + 3]).filter((alpha) => alpha > 127),
    ).map((column) => column.length);
    const seen = heights.filter(Boolean);
    return [seen.at(0), seen.at(-1), seen.length];
  };
  expect(turned(0)).toEqual([54, 54, 100]);
  expect(turned(Math.PI / 2)).toEqual([undefined, undefined, 0]);
  const [near, far, width] = turned(1) as number[];
  expect(near).toBeGreaterThan(60);
  expect(far).toBeLessThan(48);
  expect(width).toBeLessThan(60);
  expect(turned(-1)).toEqual([far, near, width].map((value) => expect.closeTo(value, -0.5)));
});
