/*
 * Checks at which moments of a text clip `stands` reports a still picture, with one row for each
 * kind of movement.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { TextPreset } from '../types';
import { makeTextData } from '../record';
import { stands } from './clip';

test.each<[string, Partial<TextPreset>, boolean[]]>([
  ['plain text', {}, [true, true, true]],
  ['letters that come in', { reveal: { type: 'letters', duration: 1 } }, [false, true, true]],
  ['letters that also go', { reveal: { type: 'letters', duration: 1, out: true } }, [false, true, false]],
  ['a wave', { reveal: { type: 'wave' } }, [false, false, false]],
  ['a light', { light: { type: 'glow' } }, [false, false, false]],
])('when %s stands still: at the beginning, in the middle, at the end', (_, look, still) => {
  const clip = { ...S.makeClip(null, 2, 4), text: makeTextData({ id: '', text: 'Hello', ...look }) };
  // With a start of 2 and a length of 4, these times lie 0.5 after the start, in the middle and
  // 0.5 before the end, so a reveal of 1 still runs at the first and, with `out`, at the last.
  expect([2.5, 4, 5.5].map((time) => stands(clip, time))).toEqual(still);
});
