import { expect, test } from 'vitest';
import { makeClip } from '../../model/clips/clips';
import type { MotionState } from '../types';
import { _fxState, isGlitchBurst } from './motion';

const NEUTRAL: MotionState = { dx: 0, dy: 0, rot: 0, scale: 1, alpha: 1 };

/** The state of a clip that starts at 10 s and lasts 4 s. */
const at = (type: string, intensity: number | null, time: number, duration = 4): MotionState =>
  _fxState({ ...makeClip(null, 10, duration), fx: { type, intensity: intensity! } }, time);

test.each<[string, number | null, number, Partial<MotionState>]>([
  ['shake', 0.5, 1.25, { dx: -4.44943, dy: 2.3806, rot: -0.190429 }],
  ['handheld', 1, 2, { dx: -16.78725, dy: 7.66402, rot: 0.44117, scale: 1.011825 }],
  ['punchin', null, 10, {}],
  ['punchin', null, 10.45, { scale: 1.3 }],
  ['punchin', null, 15, { scale: 1.3 }],
  ['punchout', 0.5, 10, { scale: 1.3 }],
  ['punchout', 0.5, 10.45, {}],
  ['zoomhit', 1, 10.12, { scale: 1.55 }],
  ['zoomhit', 1, 10.5, {}],
  ['kenburns', 1, 12, { dx: -22.5, dy: -12.5, scale: 1.14 }],
  ['kenburns', 1, 20, { dx: -45, dy: -25, scale: 1.28 }],
  ['heartbeat', 1, 0.08 / 1.3, { scale: 1.13 }],
  ['heartbeat', 1, 0.3 / 1.3, { scale: 1.0845 }],
  ['zoompulse', 1, 0.5, { scale: 1.16 }],
  ['bounce', 1, Math.PI / 8, { dy: -55, scale: 1.03 }],
  ['glidex', 1, 6, { dx: 60, scale: 1.08 }],
  ['driftdiag', 1, 12, { dx: -45, dy: -28, scale: 1.08 }],
  ['dolly', 1, 6, { scale: 1.12 }],
  ['shake', 0, 1.25, {}],
  ['rgb', 1, 1, {}],
  ['constructor', 1, 1, {}],
])('%s at %s, second %s', (type, intensity, time, moved) => {
  const state = at(type, intensity, time);
  for (const [name, value] of Object.entries({ ...NEUTRAL, ...moved })) {
    expect(state[name as keyof MotionState], name).toBeCloseTo(value, 4);
  }
});

test('a clip too short for a slow zoom does not jump to its end', () => {
  expect(at('kenburns', 1, 10.02, 0.04).scale).toBeCloseTo(1.056);
});

test('a glitch jumps only in its bursts', () => {
  const bursts = Array.from({ length: 24 }, (_, i) => i).filter((i) => isGlitchBurst((i + 0.5) / 8));
  expect(bursts).toEqual([0, 3, 7, 11, 12, 13, 15, 16, 18, 21]);
  expect(at('glitch', 1, 0.2)).toEqual(NEUTRAL);
  expect(at('glitch', 1, 0.06).dx).not.toBe(0);
});
