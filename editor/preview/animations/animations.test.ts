/*
 * Checks the state that a clip's animations give at a moment, and the filter text made from it.
 * Most cases name only the fields that differ from rest; all others must be neutral, so an
 * animation that touches a field by mistake fails too. The last tests go through the whole list of
 * types, so a new one is covered once it is listed.
 */
import { expect, test } from 'vitest';
import { makeClip } from '../../model/clips/clips';
import type { Clip, ClipAnimation } from '../../model/types';
import { _animFilter, _animInvisible, _animState, _applyAnim } from './animations';
import { ANIM_TYPES } from './lists';
import type { AnimState } from '../types';

/**
 * Shifts, turns and blur are added, so they rest at 0; the factors rest at 1.
 */
const NEUTRAL = { dx: 0, dy: 0, rot: 0, blur: 0, alpha: 1, scale: 1, scaleX: 1, scaleY: 1, bright: 1 };

/** A clip from 10 s to 13 s; the animations last 1 s. */
function animated(animIn: Partial<ClipAnimation>, animOut: Partial<ClipAnimation> = {}): Clip {
  const whole = { type: 'none', duration: 1, ease: 'auto', amount: 1 };
  return {
    ...makeClip(null, 10, 3),
    animIn: { ...whole, ...animIn },
    animOut: { ...whole, ...animOut },
  };
}

// The number is the time since the clip's start. Half-way through a bounce the curve gives
// 0.765625, so k is 0.234375 and dy 300 * k = 70.3125. Where both animations are half done, k is
// 0.5 for each: the shifts stay apart, but the alphas multiply, 0.85 * 0.85 = 0.7225. An unknown
// curve falls back to "ease-out": 1 - 0.5 ** 3 leaves k = 0.125, and the scale 1 - 0.6 * 0.125 =
// 0.925.
test.each<[string, Clip, number, Partial<AnimState>]>([
  ['a fade in', animated({ type: 'fade' }), 0.25, { alpha: 0.25 }],
  ['an end of the entrance', animated({ type: 'fade' }), 1, {}],
  ['a bounce', animated({ type: 'bounce-up' }), 0.5, { dy: 70.3125, alpha: 0.941406 }],
  ['a spring past its size', animated({ type: 'elastic' }), 0.1, { scale: 1.175 }],
  ['an overshoot without a flicker', animated({ type: 'slide-up', ease: 'back' }), 0.5, { dy: -19.293 }],
  ['no duration', animated({ type: 'fade', duration: 0 }), 0.25, { alpha: 0.5 }],
  ['no amount', animated({ type: 'spin', amount: 0 }), 0, {}],
  ['twice the amount', animated({ type: 'zoom-in', amount: 2 }), 0, { scale: -0.2, alpha: 0.6 }],
  [
    'unknown animations',
    animated({ type: 'toString' }, { type: 'zoom-in', ease: 'constructor' }),
    2.5,
    {
      scale: 0.925,
      alpha: 0.95,
    },
  ],
  ['a clip before its exit', animated({}, { type: 'zoom-out', duration: 0.5 }), 2.5, {}],
  ['a clip held after its exit', animated({}, { type: 'zoom-out' }), 3.4, { scale: 1.8, alpha: 0.6 }],
  [
    'an entrance that meets the exit',
    animated(
      { type: 'slide-left', duration: 3, ease: 'linear' },
      { type: 'slide-up', duration: 3, ease: 'linear' },
    ),
    1.5,
    { dx: 160, dy: 110, alpha: 0.7225 },
  ],
])('%s', (_, clip, local, expected) => {
  const state = _animState(clip, 10 + local);
  for (const [field, value] of Object.entries({ ...NEUTRAL, ...expected }))
    expect(state[field as keyof AnimState], field).toBeCloseTo(value, 3);
});

test('every animation comes to rest, and only flips begin unseen', () => {
  const hidden = ANIM_TYPES.filter((type) => {
    // A fresh copy for each type, as `_applyAnim` changes the state that it gets.
    const atRest = { ...NEUTRAL };
    _applyAnim(atRest, type, 0);
    expect(atRest, type).toEqual(NEUTRAL);
    // At the clip's very start k is 1, where a flip's cosine is almost 0 and the clip has no width
    // or height left.
    return _animInvisible(_animState(animated({ type }), 10));
  });
  expect(hidden).toEqual(['flip-h', 'flip-v']);
});

test.each<[string, Partial<AnimState>, string]>([
  ['none', {}, 'none'],
  ['none', { bright: 7 }, 'brightness(7.000) saturate(0.000)'],
  ['contrast(1.2)', { blur: 15, bright: 0.02 }, 'contrast(1.2) blur(15.00px) brightness(0.020)'],
])('the clip’s filter "%s" with %o', (base, change, expected) => {
  // With nothing to add, "none" has to come back as it is and not as an empty text.
  expect(_animFilter(base, { ...NEUTRAL, ...change })).toBe(expected);
});
