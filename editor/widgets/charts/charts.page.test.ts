/*
 * Paints whole charts on a real canvas and reads the pixels back. `chart` makes the text with its
 * settings, `draw` paints it at a given second, and `colourAt` and `coloursAlong` turn pixels into
 * letters, so that an order of bars becomes a string such as "RGB". Most of the data has pure red,
 * green and blue categories, which these letters rely on. The last two tests look at sizes and
 * pictures without painting.
 */
import { beforeAll, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Ctx } from '../../preview/types';
import { KINDS } from '../core/kinds';
import { paint } from '../core/painting';
import { mediaIds, replaceMedia } from '../core/pictures/media';
import { makeTextData } from '../core/record';
import type { WidgetText } from '../core/types';
import { Widgets } from '../widgets';
import { pictureKey } from './kit/pictures';

// The widgets must be set up before `makeTextData` and `paint` are used.
beforeAll(Widgets.init);

const [W, H] = [640, 360];

const chart = (kind: string, settings: object): WidgetText => {
  const text = makeTextData(kind);
  // The caller's settings come last, so a test can bring back the title or change the size.
  Object.assign(text.widget, { cw: W, ch: H, card: false, showTitle: false, ...settings });
  return text;
};

/** On black, `tl` seconds after the start of a clip of 12. */
function draw(text: WidgetText, tl: number): Ctx {
  const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  // The black ground makes the pixels opaque, so unpainted places read as 0 in all three colours.
  g.fillRect(0, 0, W, H);
  // Charts are painted around the origin, which moves to the middle of the canvas.
  g.translate(W / 2, H / 2);
  const clip = { ...S.makeClip(null, 0, 12), type: 'text' as const, text };
  paint(g, text, { tl, dur: 12, clip });
  return g;
}

/** The letter of a strong colour at a point. */
function colourAt(g: Ctx, x: number, y: number): string {
  const channels = Array.from(g.getImageData(Math.round(x), Math.round(y), 1, 1).data.slice(0, 3));
  const strongest = channels.indexOf(Math.max(...channels));
  // The other channels must stay below 60% of the strongest: (200, 100, 30) is "R", while (200,
  // 130, 30) is nothing, as are white letters and greys.
  const isStrong = channels.every((v, c) => c === strongest || v < 0.6 * channels[strongest]);
  return isStrong && channels[strongest] > 90 ? 'RGB'[strongest] : '';
}

/** The strong colours along a line, each once where it begins. */
function coloursAlong(g: Ctx, from: [x: number, y: number], to: [x: number, y: number]): string {
  const points = Array.from({ length: 201 }, (_, i) =>
    [0, 1].map((axis) => from[axis] + ((to[axis] - from[axis]) * i) / 200),
  );
  const colours = points.map(([x, y]) => colourAt(g, x, y) || ' ').join('');
  // Runs shrink before the spaces go. The other way round, two separate bars of one colour would
  // melt into one letter.
  return colours.replace(/(\w)\1+/g, '$1').replaceAll(' ', '');
}

const DRAWN = ['chartRace', 'chartColumns', 'chartBars3d', 'chartLine', 'chartDonut', 'chartRadial'];

/**
 * Red leads in 2020 and blue in 2021, so the order turns round between second 1 and second 11.
 */
const DATA = 'Year;Red #f00;Green #0f0;Blue #00f\n2020;30;20;10\n2021;20;30;40';

test('the race shows the best on top, and others when their time has come', () => {
  const down = (settings: object, tl: number): string =>
    coloursAlong(draw(chart('chartRace', { data: DATA, ...settings }), tl), [150, 0], [150, H - 1]);
  expect([down({}, 1), down({}, 11)]).toEqual(['RGB', 'BGR']);
  expect([down({ topN: 2 }, 1), down({ topN: 2 }, 11)]).toEqual(['RG', 'BG']);
});

test('columns stand in the order of their values, or in that of the data', () => {
  // The line runs low, where even the smallest column is tall enough to cross it.
  const across = (sort: boolean, tl: number): string =>
    coloursAlong(draw(chart('chartColumns', { data: DATA, sort }), tl), [0, H - 60], [W - 1, H - 60]);
  expect([across(true, 1), across(true, 11), across(false, 11)]).toEqual(['RGB', 'BGR', 'RGB']);
});

test('3D bars change their places as columns do', () => {
  // Seen straight from the front and from far away, the blocks stand side by side, and one level
  // line meets them all.
  const look = { data: DATA, yaw: 0, tiltX: 0, persp: 20 };
  const across = (tl: number): string =>
    coloursAlong(draw(chart('chartBars3d', look), tl), [0, 0.75 * H], [W - 1, 0.75 * H]);
  expect([across(1), across(11)]).toEqual(['RGB', 'BGR']);
});

test('the leader among radial bars is the outermost', () => {
  const inwards = (tl: number): string =>
    coloursAlong(draw(chart('chartRadial', { data: DATA }), tl), [390, 0], [390, H / 2]);
  expect([inwards(1), inwards(11)]).toEqual(['RGB', 'BGR']);
});

test('the slices of a donut are as long as their shares, and close the ring', () => {
  const degrees = Array.from({ length: 360 }, (_, degree) => (degree * Math.PI) / 180);
  for (const [tl, values] of [
    [1, [30, 20, 10]],
    [11, [20, 30, 40]],
  ] as const) {
    const g = draw(chart('chartDonut', { data: DATA }), tl);
    // One sample per degree, so counting a letter gives the length of its slice in degrees: 30 of
    // 60 should be about 180.
    const ring = degrees.map((angle) =>
      colourAt(g, W / 2 + 107 * Math.cos(angle), H / 2 + 107 * Math.sin(angle)),
    );
    for (const [i, colour] of ['R', 'G', 'B'].entries()) {
      const length = ring.filter((found) => found === colour).length;
      const share = values[i] / (values[0] + values[1] + values[2]);
      // There are gaps between them.
      expect(Math.abs(length - 360 * share)).toBeLessThan(4);
    }
  }
});

test.each(DRAWN)('%s draws whatever people paste', (kind) => {
  // Many rows, and in the second long case many periods too, besides zeros, negative values, a
  // name that objects treat specially, and a huge number.
  const rows = Array.from({ length: 5000 }, (_, i) => `City ${i};${i};${5000 - i}`).join('\n');
  const pasted = [
    '',
    'A: 0\nB: 0',
    'A: -5\nB: -7',
    '__proto__: 5',
    `City;2020;2021\n${rows}`,
    `Day;A;B\n${rows}`,
    'A: 1e300\nB: 1',
  ];
  for (const data of pasted) expect(() => draw(chart(kind, { data }), 6)).not.toThrow();
});

const LONG = [
  'City;Zjednoczone Emiraty Arabskie;Demokratyczna Republika Konga;Llanfairpwllgwyngyllgogerychwyrndrobwll',
  '2020;1417173173;1412914089;0',
  '2021;1417173173;1412914089;1425887337',
].join('\n');

test.each(DRAWN)('no word or number leaves the card of %s', (kind) => {
  const [cw, ch] = [W / 2, H - 40];
  for (const tl of [1, 6, 11]) {
    const g = draw(chart(kind, { data: LONG, title: LONG, showTitle: true, cw, ch, prefix: 'about ' }), tl);
    // Any colour above black counts. Each fourth byte is alpha, which the black ground has made
    // full, so it's left out.
    const lit = ([x, width]: number[]): boolean =>
      g.getImageData(x, 0, width, H).data.some((v, i) => i % 4 < 3 && v > 0);
    // The card is 320 px wide in the middle of 640, so the strips from 0 and from 480, 160 px
    // each, must stay black.
    expect([0, W / 2 + cw / 2].map((x) => lit([x, (W - cw) / 2]))).toEqual([false, false]);
  }
});

test('a new chart has the size of its card, with a margin', () => {
  expect(makeTextData('chartRace').widget).toMatchObject({ kind: 'chartRace', topN: 10, data: '' });
  const frame = (settings: object) => {
    const text = makeTextData('chartRace');
    Object.assign(text.widget, settings);
    return KINDS.chartRace.box(text);
  };
  expect([frame({}), frame({ cw: 100, ch: 0 })]).toEqual([
    { w: 1304, h: 744 },
    { w: 224, h: 744 },
  ]);
});

test('its pictures are known to the library, whatever their categories are called', () => {
  // Two categories share one picture. A plain `__proto__` in this literal would set the prototype
  // instead of a key, hence `pictureKey`.
  const images = { Alfa: 'a', Bravo: 'a', [pictureKey('__proto__')]: 'b' };
  const text = chart('chartRace', { images: structuredClone(images) });
  const clip = { ...S.makeClip(null, 0, 12), type: 'text' as const, text };
  expect(mediaIds(clip)).toEqual(['a', 'a', 'b']);
  // Both uses of the picture are replaced, in the clip itself.
  expect(replaceMedia(clip, 'a', 'c')).toBe(2);
  expect(mediaIds(clip)).toEqual(['c', 'c', 'b']);
});
