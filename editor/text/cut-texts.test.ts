/*
 * Cuts a typed text into three clips and compares how much of it each one shows with what the
 * uncut text would show at that moment.
 */
import { expect, test } from 'vitest';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { textTimes } from './cut-texts';
import { _revealState, inWhole } from './painting/reveal';
import { makeTextData } from './record';

test('the pieces of a cut text come in and go out once, as the whole did', () => {
  const reveal = { type: 'typewriter', duration: 1, out: true };
  const whole = { ...S.makeClip(null, 0, 10), text: makeTextData({ text: 'Hi', reveal }) };
  const cut = (left: Clip, at: number): Clip => {
    const right = { ...structuredClone(left), duration: left.duration - at };
    // Runs while `left` still has its uncut length; only afterwards is that shortened.
    textTimes.split(left, right, at);
    left.duration = at;
    return right;
  };
  const shown = ({ text, duration }: Clip, tl: number) =>
    _revealState(text!, inWhole(text!, { tl, dur: duration }))?.p ?? 1;

  const second = cut(whole, 0.25);
  const third = cut(second, 5);
  // `second` starts 0.25 s into the whole, so its own 0.25 s is 0.5 s there: half of the
  // one-second reveal.
  expect([shown(whole, 0.2), shown(second, 0.25), shown(second, 4.9), shown(third, 0)]).toEqual([
    0.2, 0.5, 1, 1,
  ]);
  expect(shown(third, third.duration - 0.25)).toBe(0.25);
  // Drawn out to the left again, it begins earlier in the whole.
  textTimes.shift(second, -0.25);
  expect(shown(second, 0.25)).toBe(0.25);
});
