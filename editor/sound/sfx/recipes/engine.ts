// How a small scooter starts: the electric starter, the engine catching, a blip of throttle and an uneven idle.
import { clamp } from '../../../base/values/numbers';
import { _bp, _env, _lp, _noise, _osc, _tap, at, bass, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

/**
 * Seconds. The envelopes below repeat this moment as a plain 1.12, and the running shots begin at
 * 1.18, so a new value has to be carried over to them.
 */
const IGNITION = 1.12;
/**
 * Seconds; no shot starts at this moment or later.
 */
const LAST_SHOT = 3.72;

/** One stroke of the engine, heard at the exhaust. */
function shot(g: SfxGraph, t: number, level: number): void {
  const { r } = g;
  _tap(g, t, 0.022 + 0.008 * r(), 230 + 90 * r(), 0.7, 0.8 * level, 'lowpass');
  bass(g, [at(t, 82 + 10 * r()), exp(t + 0.05, 44)], t, t + 0.08)
    .connect(gain(g, [at(t, 0.0001), lin(t + 0.004, 0.9 * level), exp(t + 0.055, 0.001)]))
    .connect(g.out);
  // A valve.
  if (r() < 0.5) _tap(g, t + 0.004, 0.008, 3100 + 900 * r(), 2, 0.09 * level);
}

function starter(g: SfxGraph): void {
  _osc(g, 'sawtooth', [140, lin(1.05, 190)], 0, 1.15)
    .connect(_bp(g, 750, 2.2))
    .connect(_env(g, [0, 0.0001], [0.05, 0.16], [0.95, 0.15], [1.12, 0.0001]))
    .connect(g.out);
  // About three times the pitch of the first whine and rising in step with it, so the two sound
  // like one motor.
  _osc(g, 'sawtooth', [425, lin(1.05, 575)], 0, 1.15)
    .connect(_bp(g, 1300, 3))
    .connect(_env(g, [0, 0.0001], [0.06, 0.07], [0.95, 0.06], [1.1, 0.0001]))
    .connect(g.out);
  for (let i = 0; i < 13; i++) {
    const t = 0.02 + 0.083 * i;
    _tap(g, t, 0.025, 330 + 90 * g.r(), 1.3, 0.42);
    _tap(g, t + 0.011, 0.032, 100, 1, 0.5, 'lowpass');
  }
}

/** Shots per second, so long after the ignition. */
function rate(running: number, r: () => number): number {
  // From 9 up to 15 shots per second while the engine picks up speed.
  if (running < 0.15) return 9 + 40 * running;
  // Half a sine wave is the blip of throttle: 14.5 at its ends, 27 in the middle, 0.55 s after the
  // ignition.
  if (running < 0.95) return 14.5 + 12.5 * Math.sin((Math.PI * (running - 0.15)) / 0.8);
  // The idle wanders between about 11.9 and 15.1.
  return 13.5 + 0.9 * Math.sin(4.2 * running) + 1.4 * (r() - 0.5);
}

export function engine(g: SfxGraph): void {
  const { r } = g;
  starter(g);
  // The engine catches.
  shot(g, 0.78, 0.45);
  shot(g, 0.97, 0.65);
  _tap(g, IGNITION, 0.06, 190, 0.8, 1, 'lowpass');
  shot(g, IGNITION + 0.005, 1);
  let t = 1.18;
  while (t < LAST_SHOT) {
    const running = t - IGNITION;
    const perSecond = rate(running, r);
    // The last 0.35 s fade out: 0.5 at 3.545 s. The lower limit keeps the level above 0, where an
    // exponential ramp could not start.
    const fade = clamp((LAST_SHOT - t) / 0.35, 0.0001, 1);
    shot(g, t, (running < 0.1 ? 1 : 0.72 + 0.22 * r()) * fade);
    // The gap follows from the rate at this shot: 0.06 s after the ignition it is 11.4 per second,
    // so the next comes 0.088 s later.
    t += 1 / perSecond;
  }
  _noise(g, 3.8, IGNITION)
    .connect(_lp(g, 420))
    .connect(_env(g, [1.12, 0.0001], [1.22, 0.1], [3.4, 0.09], [3.75, 0.0001]))
    .connect(g.out);
}
