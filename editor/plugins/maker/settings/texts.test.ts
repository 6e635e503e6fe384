/*
 * Checks how typed text becomes numbers, lists and pairs, above all with decimal commas and empty
 * parts.
 */
import { expect, test } from 'vitest';
import { COMMA, _lista, numberOrText, pairs } from './texts';

test.each([
  ['0,5', 0.5],
  [' -12.25', -12.25],
  ['1.', '1.'],
  ['#ffcc00', '#ffcc00'],
  ['', ''],
])('the value %j is %j', (typed, value) => expect(numberOrText(typed)).toBe(value));

test('lists and pairs leave out what is empty', () => {
  expect(_lista('0, 1; #ff0000,, gold ')).toEqual([0, 1, '#ff0000', 'gold']);
  expect(pairs('transform.opacity=1; visible=false; text.color=#ffcc00; x=; =2; y', ';')).toEqual({
    'transform.opacity': 1,
    visible: false,
    'text.color': '#ffcc00',
  });
  // A comma followed by digits and then another comma belongs to the number, so "0,25,speed"
  // splits only before "speed".
  expect(pairs('period=0,5, min=0,25,speed=3', COMMA)).toEqual({ period: 0.5, min: 0.25, speed: 3 });
});
