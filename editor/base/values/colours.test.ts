import { expect, test } from 'vitest';
import { colorHex, mixColor, opaqueHex, parseColor, rgba } from './colours';

test.each([
  ['#0f08', [0, 255, 0, 136 / 255]],
  [' 00Ff00 ', [0, 255, 0, 1]],
  ['#12345678', [18, 52, 86, 120 / 255]],
  ['#12345', null],
  ['##123', null],
  ['red', null],
  [undefined, null],
])('%s is read as %j', (text, colour) => expect(parseColor(text)).toEqual(colour));

test('colours are written with an alpha only when they have one', () => {
  expect(colorHex(255, 0, 0, 0.5)).toBe('#ff000080');
  expect(colorHex(300, -4, Number.NaN, 1)).toBe('#ff0000');
  expect(opaqueHex('#ff000080')).toBe('#ff0000');
  expect(opaqueHex('?', '#abcdef')).toBe('#abcdef');
});

test('a surface colour multiplies both alphas and survives a damaged colour', () => {
  expect(rgba('#ff000080', 0.5)).toBe('rgba(255,0,0,0.251)');
  expect(rgba('#ffffff', 7)).toBe('rgba(255,255,255,1)');
  expect(rgba('?', 1, '#0000ff')).toBe('rgba(0,0,255,1)');
  expect(rgba('?', 1, '?')).toBe('rgba(0,0,0,1)');
  expect(rgba({ toString: 1 } as never)).toBe('rgba(0,0,0,1)');
});

test('mixing takes the alpha along', () => {
  expect(mixColor('#000000', '#ffffff', 0.5)).toBe('#808080');
  expect(mixColor('#ff000000', '#ff0000', 0.5)).toBe('#ff000080');
  expect(mixColor('#123', '?', 0.5)).toBe('#123');
});
