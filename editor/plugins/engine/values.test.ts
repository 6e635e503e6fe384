/*
 * Checks the pure steps between a widget's stored settings and what its layers show: fitting
 * template time, giving settings their types, mixing, formatting and mapping values. Most tests
 * are tables whose rows hold an input and the exact result, so a new edge case is usually one more
 * row. Texts and maps read from one shared scope, which no test changes. The time tests use the
 * same template throughout, 5 s long with a start and an end of 1 s each, which leaves 3 s in the
 * middle.
 */
import { expect, test } from 'vitest';
import { fields, instance, param, widget } from '../../../tests/plugins/widget';
import { getPath } from '../../model/paths';
import { _dopasuj as fit, setPath } from './fields';
import { mix } from './mix';
import { fmtTime, format } from './texts';
import { invTime, timeMap } from './time-map';
import type { Scope } from './types';
import { mapValue } from './value-map';
import { coerce, params } from './values';

/**
 * At 2 s of 8 the progress is 0.25. There is no `item`, so texts that ask for one must come out
 * empty.
 */
const sc: Scope = {
  t: 2,
  d: 8,
  P: { title: 'Fun', hits: [1, 2] },
  ev: { hits: [1, 2] },
  rec: 4,
  logic: { speed: 7.5 },
};

// For 11 s, the middle has 9 s to fill with 3 s of template. At second 6, stretching gives 1 + 5 ×
// 3 / 9 = 2.67; at 9.9, looping gives 1 + 8.9 % 3 = 3.9. Holding stops just short of 4, where the
// end section would begin.
test.each([
  ['stretch', 11, { 0.5: 0.5, 6: 2.6666666667, 10.5: 4.5, 11: 5 }],
  ['loop', 11, { 5.5: 2.5, 9.9: 3.9, 10: 4 }],
  ['hold', 11, { 8: 3.999999, 9.99: 3.999999 }],
  // Shorter than its start and end, it runs faster as a whole.
  ['loop', 1.5, { 0.75: 2.5 }],
  ['stretch', 0, { 0: 0 }],
] as const)('a template of 5 s in mode %s fills %d s', (mode, d, shown) => {
  // Object keys are strings, hence `Number(t)`. Eight decimals are needed to tell the held
  // 3.999999 from 4.
  for (const [t, tt] of Object.entries(shown))
    expect(timeMap({ dur: 5, in: 1, out: 1, mode }, d, Number(t))).toBeCloseTo(tt, 8);
});

test('the first time at which a moment of the template is shown', () => {
  const first = (mode: 'stretch' | 'loop', d: number, tt: number) =>
    invTime({ dur: 5, in: 1, out: 1, mode }, d, tt);
  // Second 2.5 lies halfway through the middle: 1 + 1.5 × 9 / 3 = 5.5. Second 4 is where the end
  // section begins, so it is counted back from the widget's end: 11 − 1 = 10.
  expect([0.5, 2.5, 4, 4.5].map((tt) => first('stretch', 11, tt))).toEqual([0.5, 5.5, 10, 10.5]);
  // A loop shows its middle at normal speed the first time round, so 2.5 stays 2.5.
  expect([2.5, 4, 4.5].map((tt) => first('loop', 11, tt))).toEqual([2.5, 10, 10.5]);
  expect(first('loop', 1.5, 2.5)).toBe(0.75);
});

// Null isn't treated alike by all types: a text takes its default, a number becomes 0 and is then
// raised to `min`, and a moment stays unset. A crop without width is dropped together with `ax`,
// which refers to it. Events are sorted before they are cut, so the earliest remain.
test.each([
  [{ type: 'text', default: 'x' }, 12, '12'],
  [{ type: 'text', default: 'x' }, null, 'x'],
  [{ type: 'text', default: 'x', maxLength: 2 }, 'long', 'lo'],
  // A record whose text can't be told must not throw.
  [{ type: 'text', default: 'x' }, { toString: 5 }, 'x'],
  [{ type: 'number', default: 4 }, 'abc', 4],
  [{ type: 'number', default: 4 }, null, 0],
  [{ type: 'duration', default: 4, min: 2 }, null, 2],
  [{ type: 'color', default: '#123456' }, 'red', '#123456'],
  [{ type: 'color', default: '#123456' }, '#ABCDEF80', '#ABCDEF80'],
  [{ type: 'bool', default: true }, 'false', true],
  [{ type: 'bool', default: true }, 0, false],
  [{ type: 'choice', default: 'a', options: [['a', {}]] }, 'b', 'a'],
  [{ type: 'choice', default: 'a', options: [['a', {}]], optionsFrom: {} }, 'b', 'b'],
  [{ type: 'choice', default: 'a', options: [['a', {}]], optionsFrom: {} }, ' ', 'a'],
  [{ type: 'font', default: 'Arial' }, 5, 'Arial'],
  [{ type: 'moment', default: null }, '', null],
  [{ type: 'moment', default: null }, '2.5', 2.5],
  [{ type: 'image', default: 'assets/a.png' }, '/etc/passwd', 'assets/a.png'],
  [{ type: 'image' }, { mediaId: 'm', url: 'x' }, { mediaId: 'm' }],
  [
    { type: 'image' },
    { mediaId: 'm', crop: [-1, 2.4, '30', 40], ax: 3, ref: 9e9 },
    { mediaId: 'm', crop: [0, 2, 30, 40], ax: 1, ref: 100000 },
  ],
  [{ type: 'image' }, { mediaId: 'm', crop: [0, 0, 0, 5], ax: 0.5 }, { mediaId: 'm' }],
  [{ type: 'media' }, { mediaId: 'm', in: -3, x: 1 }, { mediaId: 'm', in: 0 }],
  [{ type: 'media' }, 'm', null],
  [{ type: 'link' }, '', null],
  [{ type: 'events' }, [3, '1', 'x', 2], [1, 2, 3]],
  [{ type: 'events', max: 2 }, [3, 1, 2], [1, 2]],
] as const)('%j reads %j', (p, stored, read) => {
  expect(coerce(p as Parameters<typeof coerce>[0], stored)).toEqual(read);
});

// `toString` and `valueOf` exist on every object by inheritance. Reading them without a check for
// own keys would give functions in place of the default or 0.
test('a widget reads the declared settings only, also those with names that every record has', () => {
  const def = widget({
    params: [
      param('toString', 'text', { default: 'own' }),
      param('list', 'list', { fields: fields('valueOf number', 'at moment'), max: 2, default: [{}] }),
    ],
  });
  const read = (stored: object) => params(def, instance(5, { ...stored }).pw);
  expect(read({ more: 1 })).toEqual({ toString: 'own', list: [{ valueOf: 0, at: null }] });
  // The entry 5 is no record, yet it keeps its place as an item made of defaults; the third entry
  // falls to `max: 2`.
  expect(read({ list: [{ valueOf: '7', more: 1 }, 5, {}] }).list).toEqual([
    { valueOf: 7, at: null },
    { valueOf: 0, at: null },
  ]);
});

test('a bound value takes the type of its field, and never reaches what all records share', () => {
  expect([fit('a', 0.5), fit('a', true), fit(3, 'x'), fit(3, '4'), fit(3, true), fit(true, '0')]).toEqual([
    '0.5',
    '1',
    3,
    4,
    1,
    false,
  ]);
  const clip = { shape: 5 };
  // The first two paths lead to prototypes, which other values share, so they must leave the clip
  // as it is. The third one replaces the number 5 with a record to hold `c1`.
  for (const path of ['shape.__proto__.x', 'constructor.x', 'shape.c1']) setPath(clip, path, '#fff');
  expect(clip).toEqual({ shape: { c1: '#fff' } });
  expect(getPath(clip, 'constructor')).toBeUndefined();
});

// Opacity is mixed like the other channels: halfway between ff and 80 lies c0. Once it rounds to
// ff it is left out, already at 0.999. Numbers may go past the end, as 1.2 shows, while words
// switch over at the middle.
test.each([
  ['#000000', '#ffffff80', 0.5, '#808080c0'],
  ['#000000', '#ffffff80', 1, '#ffffff80'],
  ['#ff000080', '#ff0000ff', 1, '#ff0000'],
  ['#ff000080', '#ff0000ff', 0.999, '#ff0000'],
  [0, 10, 1.2, 12],
  ['a', 'b', 0.5, 'b'],
])('between %s and %s at %d lies %s', (a, b, k, between) => {
  expect(mix(a, b, k)).toBe(between);
});

// Halves round upwards, so −2.5 becomes −2. Clocks round down instead: 75.9 s is still 01:15.
test.each([
  [2.71551, '2', '2.72'],
  [2.0004, '', '2'],
  [2.5, 'int', '3'],
  [-2.5, 'int', '-2'],
  [2.0000000001, 'up', '2'],
  [1234567.4, 'th', '1\u00A0234\u00A0567'],
  ['abc', 'th', 'abc'],
  ['abc', 'upper', 'ABC'],
  [true, '', 'true'],
  [75.9, 'time', '01:15'],
  [-61.5, 'mm:ss.cc', '-01:01.50'],
  [3725, 'h:mm:ss', '1:02:05'],
  ['abc', 'm:ss', '0:00'],
])('%s with the option "%s" reads %s', (v, option, text) => {
  expect(format(`{v:${option}}`, v, sc)).toBe(text);
});

// Goes through every hundredth of a minute. Collecting the wrong ones, rather than stopping at the
// first, lets a failure show its pattern.
test('running clocks lose no hundredth to rounding', () => {
  const wrong = Array.from({ length: 6000 }, (_, i) => i).filter(
    (c) => fmtTime(c / 100, 'ss.cc') !== `${Math.floor(c / 100)}.${String(c % 100).padStart(2, '0')}`,
  );
  expect(wrong).toEqual([]);
});

test('texts fill in sources, and leave what is no placeholder alone', () => {
  // `{param.speed_2}` stays as it is because placeholder names consist of letters and dots only.
  expect(format('{param.title} {event.hits.count}/{progress:2} {logic.speed} {param.speed_2}', 0, sc)).toBe(
    'Fun 2/0.25 7.5 {param.speed_2}',
  );
  // These do look like placeholders, but their sources have no value, so they vanish instead of
  // staying in the text.
  expect(format('[{item.name}{param.none}{constructor}]', 0, sc)).toBe('[]');
});

test.each([
  [{ in: [0, 100], out: ['#000000', '#ff0000'] }, 50, '#800000'],
  [{ in: [0, 100], out: ['#000000', '#ff0000'], curve: 'back' }, 70, '#ff0000'],
  [{ in: [0, 10], out: [0, 100], clamp: false }, 15, 150],
  [{ in: [0, 10], out: [0, 100], clamp: false }, -1, -10],
  [{ in: [0, 10], out: [0, 100] }, 15, 100],
  [{ in: [0, 10, 10, 20], out: [0, 1, 5, 6] }, 10, 1],
  [{ in: [0, 10], out: ['slow', 'fast'] }, 'nothing', 'slow'],
  [{ in: [0, 10], out: ['always'] }, 99, 'always'],
  [{ format: '{v:1} km/h' }, 12.34, '12.3 km/h'],
  [{}, 5, 5],
] as const)('the map %j turns %s into %s', (map, raw, value) => {
  expect(mapValue(raw, map as unknown as Parameters<typeof mapValue>[1], sc)).toBe(value);
});
