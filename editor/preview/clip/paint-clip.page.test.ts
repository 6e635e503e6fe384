import { expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Effects } from '../effects/effects';
import { Preview } from '../preview';
import type { Ctx } from '../types';

const surface = (width: number, height: number): Ctx =>
  Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;

/** Coloured stripes on 1600 × 900 pixels. */
function stripes(): HTMLCanvasElement {
  const g = surface(1600, 900);
  for (let i = 0; i < 16; i++) {
    g.fillStyle = `hsl(${i * 80} 80% 50%)`;
    g.fillRect(i * 100, 0, 100, 900);
  }
  return g.canvas;
}

/** The picture of a clip over white, drawn with half the project's pixels. */
function draw(file: string, look: Partial<Clip>): Uint8ClampedArray {
  S.newProject();
  const g = surface(960, 540);
  g.fillStyle = '#fff';
  g.fillRect(0, 0, 960, 540);
  g.scale(0.5, 0.5);
  const clip = { ...S.makeClip({ id: 'picture', type: 'image' }, 0, 9), ...look };
  clip.transform = { ...clip.transform, scale: 0.6, x: 60 };
  S.media = [{ id: 'picture', type: 'image', path: file } as MediaItem];
  Preview._drawClip(g, clip, S.project.tracks[0], 1, { getFrame: stripes }, 1920, 1080);
  return g.getImageData(0, 0, 960, 540).data;
}

/** Every fourth line is white. */
function fineLines(): HTMLCanvasElement {
  const g = surface(1600, 900);
  g.fillRect(0, 0, 1600, 900);
  g.fillStyle = '#fff';
  for (let x = 0; x < 1600; x += 4) g.fillRect(x, 0, 1, 900);
  return g.canvas;
}

function largestDifference(a: Uint8ClampedArray, b: Uint8ClampedArray): number {
  return a.reduce((most, value, i) => Math.max(most, Math.abs(value - b[i])), 0);
}

test('a picture without transparent pixels casts the same shadow as any other', () => {
  const transform = { opacity: 0.5, rotation: 10 } as Clip['transform'];
  const shadow = { enabled: true, blur: 30, x: 40, y: 20, color: '#205080' };
  const [fast, plain] = [draw('a.jpg', { shadow, transform }), draw('a.png', { shadow, transform })];
  expect(largestDifference(fast, plain)).toBeLessThan(6);
  expect(largestDifference(fast, draw('a.jpg', {}))).toBeGreaterThan(100);
});

test.each(['sharpen', 'enhance'])('"%s" looks the same with and without transparent pixels', (name) => {
  Effects.init();
  const effects = { ...S.makeClip(null, 0, 1).effects, contrast: 0.7 };
  const look = { effects: { ...effects, [name]: true } };
  expect(largestDifference(draw('a.jpg', look), draw('a.png', look))).toBeLessThan(20);
  expect(largestDifference(draw('a.jpg', look), draw('a.jpg', { effects }))).toBeGreaterThan(40);
});

test.each([
  { contrast: 2.5, saturate: 0.6, brightness: 1.3 },
  { brightness: 0.6, contrast: 0.5, hue: 40 },
])('%j look the same with and without transparent pixels', (changes) => {
  const effects = { ...S.makeClip(null, 0, 1).effects, ...changes };
  expect(largestDifference(draw('a.jpg', { effects }), draw('a.png', { effects }))).toBeLessThan(8);
  expect(largestDifference(draw('a.jpg', { effects }), draw('a.jpg', {}))).toBeGreaterThan(40);
});

test.each(['brightness', 'contrast'])('a huge %s from a file costs no more than another', (name) => {
  const drawImage = vi.spyOn(CanvasRenderingContext2D.prototype, 'drawImage');
  draw('a.jpg', { effects: { ...S.makeClip(null, 0, 1).effects, [name]: 1000 } });
  expect(drawImage.mock.calls.length).toBeLessThan(20);
  drawImage.mockRestore();
});

test.each(['scaleX', 'scaleY'])('a huge %s from a file costs no more than another', (name) => {
  const { prototype } = CanvasRenderingContext2D;
  const drawn = [vi.spyOn(prototype, 'drawImage'), vi.spyOn(prototype, 'fillRect')];
  const { effects, shadow } = S.makeClip(null, 0, 1);
  draw('a.png', {
    transform: { [name]: 1e5 } as unknown as Clip['transform'],
    effects: { ...effects, blur: 20 },
    shadow: { ...shadow, enabled: true },
    fx: { type: 'vhslines', intensity: 1 },
  });
  for (const calls of drawn) {
    expect(calls.mock.calls.length).toBeLessThan(900);
    calls.mockRestore();
  }
});

test.each([2, 12])(
  'blurred by %i pixels, a picture fades at its own edges and not at those of the frame',
  (blur) => {
    const white = surface(16, 9);
    white.fillStyle = '#fff';
    white.fillRect(0, 0, 16, 9);
    const clip = S.makeClip({ id: 'white', type: 'image' }, 0, 9);
    clip.effects.blur = blur;
    // As wide as the frame, half as high, at its top.
    clip.transform = { ...clip.transform, scaleY: 0.5, y: -270 };
    const media = { id: 'white', type: 'image' as const, width: 16, height: 9 };
    const provider = { mediaFor: () => media, getFrame: () => white.canvas };
    for (const scale of [0.5, 1]) {
      const g = surface(1920 * scale, 1080 * scale);
      g.scale(scale, scale);
      Preview._drawClip(g, clip, S.makeTrack('video', ''), 1, provider, 1920, 1080);
      const opacity = (x: number, y: number) => g.getImageData(x * scale, y * scale, 1, 1).data[3] / 255;
      for (const x of [0, 960, 1918]) {
        expect([0, 400].map((y) => opacity(x, y))).toEqual([1, 1]);
        expect(Math.abs(opacity(x, 540) - 0.5)).toBeLessThan(0.3);
      }
    }
  },
);

test('a wide blur looks like the surface’s own, as wide for every size of the surface', () => {
  const animIn = { type: 'blur', duration: 1e9, ease: 'linear', amount: 1 };
  const soft = draw('a.jpg', { animIn });
  const g = surface(960, 540);
  g.fillStyle = '#fff';
  g.fillRect(0, 0, 960, 540);
  g.globalAlpha = 0.5;
  g.filter = 'blur(15px)';
  g.drawImage(stripes(), 222, 108, 576, 324);
  expect(largestDifference(soft, g.getImageData(0, 0, 960, 540).data)).toBeLessThan(8);
});

test('fine patterns are an even grey when they are drawn small', () => {
  const clip = S.makeClip({ id: 'lines', type: 'image' }, 0, 9);
  const g = surface(230, 130);
  g.scale(230 / 1920, 230 / 1920);
  const provider = {
    mediaFor: () => ({ id: 'lines', type: 'image' as const, width: 1600, height: 900 }),
    getFrame: fineLines,
  };
  Preview._drawClip(g, clip, S.makeTrack('video', ''), 1, provider, 1920, 1080);
  const greys = g.getImageData(20, 60, 190, 1).data.filter((_, i) => i % 4 === 0);
  expect(Math.max(...greys) - Math.min(...greys)).toBeLessThan(30);
});

test('a film’s frame is converted once, whatever is drawn with it', async () => {
  const frame = await createImageBitmap(stripes());
  const clip = S.makeClip({ id: 'film', type: 'video' }, 0, 9);
  const media = { id: 'film', type: 'video' as const, width: 1600, height: 900 };
  const provider = { mediaFor: () => media, getFrame: () => frame };
  const drawn = vi.spyOn(CanvasRenderingContext2D.prototype, 'drawImage');
  const looks: Partial<Clip>[] = [
    { effects: { ...clip.effects, preset: 'vivid' } },
    { effects: { ...clip.effects, preset: 'dream' } },
    { fx: { type: 'rgb', intensity: 1 } },
  ];
  for (const look of looks) {
    drawn.mockClear();
    const g = surface(960, 540);
    Preview._drawClip(g, { ...clip, ...look }, S.makeTrack('video', ''), 1, provider, 960, 540);
    expect(drawn.mock.calls.filter(([picture]) => picture === frame)).toHaveLength(1);
  }
  drawn.mockRestore();
});
