/*
 * Checks that file names are split into plain lower-case words, and that files matched by name get
 * their fields before the rest are handed out.
 */
import { expect, test } from 'vitest';
import { przypisz, slowa } from './names';

test('a file goes to the field that its name tells, the others are given out in order', () => {
  expect(slowa('Żółty_Łuk2.final.png')).toEqual(['zolty', 'luk', '2', 'final']);
  const fields = ['left', 'right', 'front'].map((key) => ({ key, match: [key] }));
  const given = przypisz(['Face_Right.jpg', 'x.jpg', 'LEFT-1.png'], fields);
  expect(Object.fromEntries(given)).toEqual({ left: 2, right: 0, front: 1 });
});
