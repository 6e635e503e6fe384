import { expect, test } from 'vitest';
import { opcjeOknaKf } from './child-window';

const primary = { x: 0, y: 30, width: 1920, height: 1050 };
const leftOfIt = { x: -1920, y: 0, width: 1920, height: 1080 };

test.each([
  ['nothing asked', '', { width: 1500, height: 900 }],
  ['too small', 'width=500,height=300', { width: 900, height: 560 }],
  ['too large', 'width=5000,height=3500', { width: 4000, height: 3000 }],
  ['no whole numbers', 'width=1500.5,height=,left=a,top=5', { width: 1500, height: 900 }],
  ['a later item counts', ' width = 1000 ,width=1100,height=0', { width: 1100, height: 900 }],
  ['half a place', 'left=100', { width: 1500, height: 900 }],
  ['at the origin', 'left=0,top=30', { width: 1500, height: 900, place: { left: 0, top: 30 } }],
  ['second display', 'left=-1900,top=5', { width: 1500, height: 900, place: { left: -1900, top: 5 } }],
  ['100 px from the edge', 'left=1820,top=60', { width: 1500, height: 900, place: { left: 210, top: 105 } }],
  ['display gone', 'left=4000,top=0,width=3000', { width: 1920, height: 900, place: { left: 0, top: 105 } }],
])('%s', (_, features, options) => {
  expect(opcjeOknaKf(features, [primary, leftOfIt])).toEqual(options);
});

test('a display below the smallest size still gets the smallest window', () => {
  expect(opcjeOknaKf('left=5000,top=0', [{ x: 0, y: 0, width: 800, height: 500 }])).toEqual({
    width: 900,
    height: 560,
    place: { left: 0, top: 0 },
  });
});

test('without known displays the system places the window', () => {
  expect(opcjeOknaKf('left=100,top=100', [])).toEqual({ width: 1500, height: 900 });
});
