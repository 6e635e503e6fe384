// How a motion effect moves, turns, zooms and fades a clip at any time.
import { clamp } from '../../base/values/numbers';
import type { Clip } from '../../model/types';
import { intensityOf } from '../effects/intensity';
import { pingpong, rnd } from '../effects/random';
import type { MotionState } from '../types';

interface Moment {
  /** The effect's intensity. */
  amount: number;
  /** Seconds of the timeline: effects that repeat go on from clip to clip. */
  t: number;
  /** Seconds since the clip's start, more than `duration` while a transition holds the clip. */
  local: number;
  duration: number;
}

const { abs, sin, cos, floor, max, PI } = Math;

/** −0.5..0.5 */
const jitter = (t: number, key: number): number => rnd(t, key) - 0.5;

/** A digital glitch comes in bursts of an eighth of a second; its jumps and its torn picture go together. */
export const isGlitchBurst = (t: number): boolean => rnd(floor(8 * t), 7) < 0.4;

/** 0 → 1, fast at first. */
const punch = (local: number): number => 1 - (1 - clamp(local / 0.45, 0, 1)) ** 3;

function hit(local: number): number {
  const k = local < 0.12 ? local / 0.12 : max(0, 1 - (local - 0.12) / 0.38);
  return k ** 2 * (3 - 2 * k);
}

function heartbeat(t: number): number {
  const k = (1.3 * t) % 1;
  const beat = (at: number): number => max(0, 1 - abs(k - at) / 0.09);
  return beat(0.08) + 0.65 * beat(0.3);
}

/** Back and forth: faster, a calm camera would sway like a pendulum. */
export const GLIDE_SECONDS = 12;
const glide = (t: number): number => pingpong(t / GLIDE_SECONDS);
/** Enlarges a gliding picture so that its edges stay outside the frame. */
const glideZoom = (amount: number): number => 1 + 0.08 * amount;

const motions = new Map<string, (moment: Moment) => Partial<MotionState>>(
  Object.entries({
    punchin: ({ amount, local }) => ({ scale: 1 + 0.6 * amount * punch(local) }),
    punchout: ({ amount, local }) => ({ scale: 1 + 0.6 * amount * (1 - punch(local)) }),
    zoomhit: ({ amount, local }) => ({ scale: 1 + 0.55 * amount * hit(local) }),
    shake: ({ amount, t }) => ({
      dx: jitter(t, 1) * 60 * amount,
      dy: jitter(t, 2) * 44 * amount,
      rot: jitter(t, 3) * 2.4 * amount,
    }),
    pulse: ({ amount, t }) => ({ scale: 1 + 0.09 * amount * abs(sin(2 * PI * t)) }),
    wobble: ({ amount, t }) => ({
      dx: 32 * amount * sin(1.4 * t),
      dy: 22 * amount * cos(1.1 * t),
      rot: 4 * amount * sin(0.9 * t),
    }),
    glitch: ({ amount, t }) =>
      isGlitchBurst(t) ? { dx: jitter(t, 4) * 46 * amount, dy: jitter(t, 5) * 10 * amount } : {},
    vhslines: ({ amount, t }) => ({ dy: jitter(floor(30 * t), 9) * 5 * amount }),
    zoompulse: ({ amount, t }) => ({ scale: 1 + 0.16 * amount * (1 - ((2 * t) % 1)) ** 3 }),
    bounce: ({ amount, t }) => {
      const height = abs(sin(4 * t));
      return { dy: -55 * amount * height, scale: 1 + 0.03 * amount * height };
    },
    swing: ({ amount, t }) => ({
      rot: 11 * amount * sin(1.9 * t),
      dy: 14 * amount * abs(sin(1.9 * t)),
    }),
    heartbeat: ({ amount, t }) => ({ scale: 1 + 0.13 * amount * heartbeat(t) }),
    strobe: ({ amount, t }) => ({ alpha: rnd(floor(11 * t), 5) < 0.72 ? 1 : 0.18 + 0.1 * amount }),
    kenburns: ({ amount, local, duration }) => {
      const p = clamp(local / max(0.1, duration), 0, 1);
      return { scale: 1 + 0.28 * amount * p, dx: -45 * amount * p, dy: -25 * amount * p };
    },
    float: ({ amount, t }) => ({
      dx: 20 * amount * sin(0.6 * t + 0.7),
      dy: 26 * amount * sin(0.9 * t) + 12 * amount * sin(0.37 * t + 1.3),
      rot: 2.2 * amount * sin(0.5 * t),
      scale: 1 + 0.02 * amount * sin(0.8 * t),
    }),
    handheld: ({ amount, t }) => ({
      dx: 12 * amount * (sin(2.3 * t) + 0.5 * sin(5.1 * t + 1.1) + 0.25 * sin(9.7 * t + 2.3)),
      dy: 9 * amount * (sin(1.9 * t + 3) + 0.5 * sin(4.3 * t + 0.4) + 0.25 * sin(8.9 * t + 1.7)),
      rot: 1.1 * amount * (sin(1.3 * t + 0.5) + 0.4 * sin(3.7 * t)),
      scale: 1 + 0.012 * amount * sin(0.7 * t),
    }),
    spin: ({ amount, t }) => ({
      rot: 20 * amount * sin(1.1 * t),
      scale: 1 + 0.18 * amount + 0.06 * amount * abs(sin(1.1 * t)),
    }),
    glidex: ({ amount, t }) => ({ dx: 60 * amount * glide(t), scale: glideZoom(amount) }),
    glidey: ({ amount, t }) => ({ dy: 40 * amount * glide(t), scale: glideZoom(amount) }),
    driftdiag: ({ amount, t }) => ({
      dx: 45 * amount * glide(t),
      dy: 28 * amount * glide(t),
      scale: glideZoom(amount),
    }),
    dolly: ({ amount, t }) => ({ scale: 1 + 0.06 * amount * (1 + glide(t)) }),
  } satisfies Record<string, (moment: Moment) => Partial<MotionState>>),
);

/** `time` in seconds of the timeline. */
export function _fxState({ fx, start, duration }: Clip, time: number): MotionState {
  const motion = fx && motions.get(fx.type);
  const moment = fx && { amount: intensityOf(fx), t: time, local: time - start, duration };
  return { dx: 0, dy: 0, rot: 0, scale: 1, alpha: 1, ...motion?.(moment) };
}

/** Effects that only run in the first half second of a clip. */
export const QUICK = ['punchin', 'punchout', 'zoomhit'];

/** The same, but of those as they end. */
export const settledFx = (clip: Clip, time: number): MotionState =>
  _fxState(clip, QUICK.includes(clip.fx?.type) ? max(time, clip.start + 0.5) : time);
