/*
 * Checks what a chart works out for one moment of a film: position in time, values, places, texts
 * and colours. Each test turns a few changed fields into full settings and feeds them to `S0`, or
 * to `light` and `orbitAt` directly. Times are seconds in a clip, and `fi` counts periods from 0,
 * so 4.5 lies halfway between the fifth and the sixth. The language of the interface is shared
 * state that one test changes.
 */
import { afterEach, expect, test } from 'vitest';
import { I18N } from '../../../i18n/i18n';
import { type ChartFields, readChart } from '../settings';
import { light } from './colours';
import { orbitAt } from './moment';
import { S0 } from './s0';

// One test switches to Polish; without this the tests after it would inherit its number format.
afterEach(() => void (I18N.lang = 'en'));

const settings = (changes: Partial<ChartFields> = {}) => readChart({ kind: 'chartRace', ...changes });
const clip = { duration: 12 };

test('stands on the first period, runs evenly and stands on the last one', () => {
  const w = settings();
  const at = (tl: number): number => S0.timing(clip, tl, w, 10).fi;
  // The run lasts from 1 s to 10.5 s here: 5.75 s is half of it, and half of the 9 steps between
  // 10 periods is 4.5.
  expect([0, 1, 5.75, 10.5, 12].map(at)).toEqual([0, 0, 4.5, 9, 9]);
  expect(S0.timing(undefined, undefined, w, 10)).toMatchObject({ fi: 5.58, grow: 1 });
  expect(S0.timing(clip, 3, w, 1).fi).toBe(0);
});

test('bars don’t move before the run and after it', () => {
  const { later } = S0.timing(clip, 0.5, settings(), 10);
  // `later` takes seconds counted from the moment given, here 0.5: 5.25 leads to 5.75 s and so to
  // 4.5 again.
  expect([-1, 0.4, 5.25, 11].map(later)).toEqual([0, 0, 4.5, 9]);
});

test('shortens its intro and hold in a short clip, and runs between its marks', () => {
  // 0.8 s come in, 0.6 s run, 0.6 s stand.
  const short = [0.8, 1.1, 1.4].map((tl) => S0.timing({ duration: 2 }, tl, settings(), 3).fi);
  expect(short).toEqual([0, expect.closeTo(1), expect.closeTo(2)]);
  const fi = (startAt: number, stopAt: number): number =>
    S0.timing(clip, 6, settings({ startAt, stopAt, intro: 0, hold: 0 }), 11).fi;
  // At 6 s, 4 of the 8 seconds from 2 to 10 have passed, half of 10 steps. A stop before the start
  // doesn't count: the run then lasts until the clip ends, and 4 of 10 seconds give 4.
  expect([fi(2, 10), fi(2, 1)]).toEqual([5, 4]);
});

test('lets the bars grow one after another', () => {
  const { grow, gi } = S0.timing(clip, 0.5, settings(), 2);
  expect([grow, gi(0), gi(1), gi(20)]).toEqual([
    0.5,
    expect.closeTo(1 - (1 - 0.5 / 0.64) ** 3),
    expect.closeTo(1 - (1 - 0.44 / 0.64) ** 3),
    0,
  ]);
  expect(S0.timing(clip, 0, settings({ intro: 0 }), 2).gi(5)).toBe(1);
  // With 40 bars the last one is grown soon after the intro too; a fixed delay of 0.06 s for each
  // would start it only at 2.34 s.
  expect(S0.timing(clip, 1.25, settings(), 2, 40).gi(39)).toBe(1);
});

test('moves values evenly, and places with an ease', () => {
  const w = settings({ data: 'Year;A;B;C\n2019;4;2;2\n2020;0;4;2' });
  const d = S0.data(w);
  // A falls from 4 to 0, so a quarter of the way it is at 3. Its place goes from 0 to 2: evenly
  // that would be 0.5, but the ease turns 0.25 into 0.0625, which gives 0.125.
  expect(S0.frame(d, 0.25, w)).toMatchObject({
    vals: [3, 2.5, 2],
    rank: [0.125, 0.9375, 1.9375],
    label: '2019',
  });
  expect(S0.frame(d, 0.25, { ...w, stepEase: 'linear' }).rank).toEqual([0.5, 0.75, 1.75]);
  expect(S0.frame(d, 0.5, w).label).toBe('2020');
  expect(S0.frame(d, 1, w)).toMatchObject({ vals: [0, 4, 2], rank: [2, 0, 1], i: 1, j: 1 });
});

test('bars don’t tremble where periods pass quickly', () => {
  const rows = Array.from({ length: 41 }, (_, i) => (i % 2 ? `${i};10;11` : `${i};11;10`));
  const w = settings({ data: `Day;A;B\n${rows.join('\n')}` });
  // A and B swap the lead at each period, so places that followed every swap would swing between 0
  // and 1.
  const places = [10, 10.5, 11, 11.5, 12].map((fi) => S0.frame(S0.data(w), fi, w, 12).rank[0]);
  expect(Math.max(...places) - Math.min(...places)).toBeLessThan(0.3);
  expect(S0.frame(S0.data(w), 40, w, 12).rank).toEqual([0, 1]);
});

test('counts a label only between whole numbers', () => {
  const label = (from: string, to: string, fi: number): string => {
    const w = settings({ data: `;A;B\n${from};1;2\n${to};3;4` });
    return S0.frame(S0.data(w), fi, w).label;
  };
  expect([label('1990', '2000', 0.42), label('1.5', '2.5', 0.4), label('Q1', 'Q2', 0.6)]).toEqual([
    '1994',
    '1.5',
    'Q2',
  ]);
});

test('shows the sample instead of data that can’t be read', () => {
  expect(['', 'Hello'].map((data) => S0.data(settings({ data })).cats[5].name)).toEqual([
    'Foxtrot',
    'Foxtrot',
  ]);
});

test('writes values in the language of the interface', () => {
  const write = (value: number, data: string, changes: Partial<ChartFields> = {}): string => {
    const w = settings({ data, ...changes });
    return S0.fmt(value, w, S0.data(w));
  };
  // In turn: whole data gets no decimals, data with fractions gets one, 5 decimals are limited to
  // 3, small values keep two digits, compact ignores the decimals asked for, and -0.2 loses its
  // minus.
  expect([
    write(12_345.6, 'A: 20000\nB: 1'),
    write(12_345.6, 'A: 20000.5\nB: 1', { prefix: '$' }),
    write(2.34567, 'A: 3\nB: 1', { decimals: 5, suffix: ' km/h' }),
    write(0.00234, 'A: 0.005\nB: 0.001'),
    write(1_234_567, 'A: 3\nB: 1', { compact: true, decimals: 2 }),
    write(-0.2, 'A: 3\nB: 1'),
  ]).toEqual(['12,346', '$12,345.6', '2.346 km/h', '0.0023', '1.2M', '0']);
  I18N.lang = 'pl';
  expect(write(12_345.6, 'A: 20000.5\nB: 1')).toBe('12\u00A0345,6');
});

test('finds round steps', () => {
  expect([95, 100, 7, 0].map((max) => S0.nice(max))).toEqual([25, 25, 2, expect.closeTo(1e-9, 12)]);
});

test('takes the colour of the data, else the turn in the palette', () => {
  const names = Array.from({ length: 17 }, (_, i) => `City ${i} ${i === 1 ? '#f36' : ''}: 5`).join('\n');
  const colours = (palette: string): string[] => {
    const w = settings({ data: names, palette });
    return [0, 1, 8, 16].map((k) => S0.color(S0.data(w), k, w));
  };
  // Entry 16 has the colour of entry 0 again, as the palette starts over. City 1 brings its own
  // colour, which wins in both palettes.
  expect(colours('vivid')).toEqual(['#ff3b5c', '#f36', '#5f27cd', '#ff3b5c']);
  expect(colours('mono')).toEqual(['#ffffff', '#f36', '#ffffff', '#ffffff']);
  // Every plain object inherits a `constructor`, so a bare lookup by name would find something
  // that is no palette.
  expect(colours('constructor')).toEqual(colours('vivid'));
  expect([light('#808080', 0.5), light('#808080', -0.5), light('?', 0)]).toEqual([
    'rgb(192,192,192)',
    'rgb(64,64,64)',
    'rgb(128,128,128)',
  ]);
});

test('turns the camera all the way round, or to both sides', () => {
  const angle = (orbitMode: string, tl?: number): number => orbitAt(settings({ orbit: 10, orbitMode }), tl);
  expect([angle('spin', 3), angle('spin'), angle('swing', 0.5), angle('swing', 1)]).toEqual([
    30,
    0,
    expect.closeTo(25),
    expect.closeTo(0),
  ]);
});
