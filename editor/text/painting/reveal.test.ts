/*
 * Checks the timing of entrances and light effects as plain numbers, without a canvas. Partial
 * records pass through `readText` first, as they do in `paint`, while single letters are asked for
 * with a hand-made state.
 */
import { expect, test } from 'vitest';
import { readText } from '../read';
import { _lightState } from './light';
import { _glyphAnim, _revealState, type RevealState } from './reveal';

const at = (p: number): RevealState & { n: number; words: number } => ({
  type: 'letters',
  p,
  tl: 0,
  glitch: 0,
  n: 5,
  words: 2,
});

test('the letters follow each other through the whole entrance', () => {
  // The last of five letters starts at 4/5 × 0.6 = 0.48 and takes 0.4, so at 0.5 it is 0.05 along,
  // and its alpha is 3 × 0.05.
  const last = _glyphAnim(at(0.5), 4, 1, 60);
  expect(last.scale).toBeCloseTo(0.22836, 4);
  expect(last.alpha).toBeCloseTo(0.15);
  const typed = [0, 1, 2, 3, 4].map((i) => _glyphAnim({ ...at(0.6), type: 'typewriter' }, i, 0, 60).alpha);
  expect(typed).toEqual([1, 1, 1, 0, 0]);
});

test.each([
  ['at its start', { duration: 1 }, 0, 9, 0],
  ['without a duration', {}, 0.5, 9, 0.5],
  ['shorter than a frame', { duration: 0.01 }, 0.025, 9, 0.5],
  ['complete', { duration: 1 }, 1, 9, null],
  ['before its exit', { duration: 1, out: true }, 8, 9, null],
  ['in its exit', { duration: 1, out: true }, 8.75, 9, 0.25],
  ['in a clip too short for both', { duration: 1, out: true }, 0.75, 1.5, 0.75],
])('how far an entrance is %s', (_, reveal, tl, dur, p) => {
  const text = readText({ reveal: { type: 'rise', ...reveal } });
  // Null stands for a complete text; `??` keeps a progress of 0 apart from it.
  expect(_revealState(text, { tl, dur })?.p ?? null).toBe(p);
});

test('the gleam crosses the text at the start of each period, then rests', () => {
  const shineAt = (period: number, tl?: number) =>
    _lightState(readText({ light: { type: 'both', color: '', period } }), { tl });
  expect(shineAt(2.4, 2.4 + 0.45)?.shine).toBeCloseTo(0.5);
  expect(shineAt(2.4, 1)?.shine).toBeNull();
  // The period is raised to 0.6, of which the gleam takes 0.45 × 0.6 = 0.27 s.
  expect(shineAt(0.3, 0.27)?.shine).toBeCloseTo(1);
  expect(shineAt(2.4, 1.2)?.pulse).toBeCloseTo(1);
  expect(shineAt(2.4)).toEqual({ glow: true, pulse: 0.7, shine: 0.45 });
});
