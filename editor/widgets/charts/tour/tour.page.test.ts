import { beforeAll, expect, test } from 'vitest';
import { loadPictures } from '../../../media/library-pictures';
import { S } from '../../../model/s';
import type { MediaItem } from '../../../model/types';
import type { Ctx } from '../../../preview/types';
import { defaults } from '../../core/kinds';
import { paint } from '../../core/painting';
import { makeTextData } from '../../core/record';
import { _homInv } from '../../core/space/perspective';
import { Widgets } from '../../widgets';
import { G } from '../kit/g';
import { S0 } from '../kit/s0';
import { type ChartFields, readChart } from '../settings';
import { FORMS } from './body';
import { state } from './flight';
import { plan } from './plan';

beforeAll(Widgets.init);

const CLIP = { duration: 12 };
const [W, H] = [1280, 720];

const settings = (more: Partial<ChartFields> = {}) => readChart({ ...defaults('chartTour'), ...more });
const planOf = (more: Partial<ChartFields>) => plan(settings(more), S0.data(settings(more)));

function at(tl: number | undefined, more: Partial<ChartFields> = {}) {
  const w = settings(more);
  return state(w, plan(w, S0.data(w)), CLIP, tl, W, H);
}

test('visits the bars from the smallest to the largest, or as it is asked', () => {
  const { items } = planOf({});
  expect(items.map(({ k }) => k)).toEqual([6, 3, 0, 1, 7, 2, 4, 5]);
  expect(items.map(({ rank }) => rank)).toEqual([8, 7, 6, 5, 4, 3, 2, 1]);
  expect(items.at(-1)!.h).toBeCloseTo(3.2);

  const data = 'A: 1\nB: 5\nC: 5\nD: -3';
  const tour = (more: Partial<ChartFields>): string =>
    planOf({ data, ...more })
      .items.map(({ k, rank }) => 'ABCD'[k] + rank)
      .join(' ');
  expect(tour({})).toBe('D4 A3 C1 B2');
  expect(tour({ tourOrder: 'desc', topN: 3, rankMode: 'valueRev' })).toBe('B3 C2 A1');
  expect(tour({ tourOrder: 'data', rankMode: 'countdown' })).toBe('A4 B3 C2 D1');
  expect(tour({ tourOrder: 'data', rankMode: 'order' })).toBe('A1 B2 C3 D4');
  expect([planOf({ tourDir: 'h', topN: 3 }).Hm, planOf({ tourDir: 'h' }).Hm]).toEqual([4.5, 9.6]);
});

test('losses keep their values and places', () => {
  const { items } = planOf({ data: 'A: -2\nB: -5\nC: 3' });
  expect(items.map(({ v, rank }) => [v, rank])).toEqual([
    [-5, 3],
    [-2, 2],
    [3, 1],
  ]);
  expect(Math.min(...items.map(({ h }) => h))).toBeGreaterThan(0);
});

test('the camera comes to a bar, which takes its colour and counts its value before it leaves', () => {
  const { cam, reveal, count, focus } = at(2.2);
  expect(cam.x).toBe(0);
  expect(cam.y).toBeCloseTo(0.381111, 4);
  expect(cam.dist).toBeCloseTo(1.814966, 4);
  expect(cam.yaw).toBeCloseTo(-13.1125, 4);
  expect(reveal[0]).toBeCloseTo(0.493056, 4);
  expect(count[0]).toBeCloseTo(0.9042, 4);
  expect(focus).toEqual([1, 0, 0, 0, 0, 0, 0, 0]);
  expect(at(2.56).count[0]).toBe(1);
  expect(at(12).cam.yaw).toBeCloseTo(3.6625, 4);
  expect(at(12).cam.dist).toBeCloseTo(5.298696, 4);
});

test('begins and ends where it is asked', () => {
  expect(at(0).cam.x).toBe(3.5);
  expect(at(0).focus).not.toContain(1);
  expect(at(0, { tourStart: 'first' }).cam.x).toBe(0);
  expect(at(1, { tourStart: 'first', startAt: 2 }).cam.x).toBe(3.5);
  expect(at(12, { tourEnd: 'overview' }).cam.x).toBe(3.5);
  expect(at(10.01, { tourEnd: 'overview' }).count).toEqual(Array(8).fill(1));
  expect(at(undefined).focus.indexOf(1)).toBe(4);
});

test('finds the place on a face that is seen in perspective', () => {
  const [a, b, c, d, e, f, g, h, i] = _homInv([
    [0, 0],
    [10, 0],
    [8, 10],
    [2, 10],
  ])!;
  const [x, y] = [5, 6.25];
  const z = g * x + h * y + i;
  expect((a * x + b * y + c) / z).toBeCloseTo(0.5);
  expect((d * x + e * y + f) / z).toBeCloseTo(0.5);
  const onLine = [0, 1, 2, 3].map((at) => [at, at] as const) as unknown as Parameters<typeof _homInv>[0];
  expect(_homInv(onLine)).toBeNull();
});

/** A picture whose left half is red, and whose right half is green and half transparent. */
const halves = Object.assign(document.createElement('canvas'), { width: 64, height: 64 });
const painter = halves.getContext('2d')!;
painter.fillStyle = '#f00';
painter.fillRect(0, 0, 32, 64);
painter.fillStyle = '#00ff0080';
painter.fillRect(32, 0, 32, 64);

test('neighbouring faces join without a seam, and keep what is transparent', () => {
  const g = Object.assign(document.createElement('canvas'), { width: 100, height: 60 }).getContext('2d', {
    willReadFrequently: true,
  })!;
  const strip = (
    left: number,
    right: number,
    from: number,
    smooth: [boolean, boolean, boolean, boolean],
  ) => ({
    corners: [
      [left, 10],
      [right, 10],
      [right, 50],
      [left, 50],
    ] as const,
    across: [from, from + 0.5] as const,
    down: [0, 1] as const,
    smooth,
  });
  const strips = [
    strip(10, 30.4, 0, [true, false, true, true]),
    strip(30.4, 50, 0.5, [false, true, true, true]),
  ];
  G.texQuads(
    g,
    { imgFit: 'stretch', imgAlign: 'center' },
    halves,
    { width: 40, height: 40, px: 40 },
    strips,
    true,
  );
  const alphas = Array.from({ length: 60 }, (_, x) => g.getImageData(x, 30, 1, 1).data[3]);
  expect(new Set(alphas.slice(12, 30))).toEqual(new Set([255]));
  expect(new Set(alphas.slice(32, 49))).toEqual(new Set([128]));
  expect([alphas[8], alphas[52]]).toEqual([0, 0]);
});

function draw(more: object, tl: number): Ctx {
  const text = makeTextData('chartTour');
  Object.assign(text.widget, { cw: 640, ch: 360, ...more });
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  g.translate(320, 180);
  paint(g, text, { tl, dur: 12, clip: { ...S.makeClip(null, 0, 12), type: 'text', text } });
  return g;
}

test('a bar is grey until the camera has come, and then shows its colour or picture', async () => {
  S.newProject();
  S.media = [{ id: 'halves', type: 'image', url: halves.toDataURL() } as MediaItem];
  await loadPictures(['halves']);
  const looks = { data: 'Only #00f: 5', card: false, floor: false, tourStart: 'first', yawSwing: 0 };
  const colour = (more: object, tl: number): string => {
    const [r, g, b] = draw({ ...looks, ...more }, tl).getImageData(311, 200, 1, 1).data;
    const most = Math.max(r, g, b);
    return most < 2 * Math.min(r, g, b) ? 'grey' : ['red', 'green', 'blue'][[r, g, b].indexOf(most)];
  };
  for (const tourForm of FORMS) {
    expect([colour({ tourForm }, 0), colour({ tourForm }, 3)], tourForm).toEqual(['grey', 'blue']);
    const filled = { tourForm, images: { Only: 'halves' }, imgMode: 'fill', imgFit: 'stretch' };
    expect(colour(filled, 3), tourForm).toBe('red');
  }
});

test('no year stands over the bars', () => {
  const pixels = (more: object): number[] => [
    ...draw({ showTitle: false, card: false, floor: false, ...more }, 12).getImageData(320, 0, 320, 60).data,
  ];
  expect(pixels({ periodColor: '#ff0000' })).toEqual(pixels({ periodColor: '#00ff00' }));
});

test.each(['v', 'h'])('draws whatever people paste, %s', (tourDir) => {
  const rows = Array.from({ length: 5000 }, (_, i) => `City ${i}: ${i}`).join('\n');
  for (const data of ['', 'A: 0\nB: 0', 'A: -5', '__proto__: 5', rows, 'A: 1e300\nB: 1'])
    for (const tourForm of FORMS)
      expect(() =>
        draw({ data, tourDir, tourForm, refl: 0.5, shadow: true, vertText: true }, 6),
      ).not.toThrow();
});
