// How the backgrounds are made, whose copies join without a seam: slow changes go through whole waves in one loop, no
// event touches its ends, and the noise goes on from copy to copy.
import { RATE } from '../../rate';
import { _bp, _hp, _lp, _noise, _noiseBuf, _osc, _pan, _tap, at, decay, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

/** Seconds. */
const LOOP = 8;

/** Value at the part 0..1 of the way. */
type Curve = (x: number) => number;

/** `count` waves in one loop. */
const wave = (x: number, count: number, phase = 0): number => Math.sin(2 * Math.PI * count * x + phase);

function along(param: AudioParam, curve: Curve, points = 801, from = 0, dur = LOOP): void {
  const values = Float32Array.from({ length: points }, (_, i) => curve(i / (points - 1)));
  param.setValueCurveAtTime(values, from, dur);
}

function swell(g: SfxGraph, curve: Curve, points?: number, from?: number, dur?: number): GainNode {
  const node = gain(g);
  along(node.gain, curve, points, from, dur);
  return node;
}

/**
 * Noise that starts again after the loop, as it does in the next copy. The right ear hears it half a loop later: what
 * surrounds the listener is not the same in both ears.
 */
function wash(g: SfxGraph): AudioBufferSourceNode {
  const left = _noiseBuf(g, LOOP).getChannelData(0);
  const buffer = g.ctx.createBuffer(2, left.length, RATE);
  const half = left.length / 2;
  buffer.copyToChannel(left, 0);
  buffer.copyToChannel(left.subarray(half), 1);
  buffer.copyToChannel(left.subarray(0, half), 1, half);
  const player = new AudioBufferSourceNode(g.ctx, { buffer, loop: true });
  player.start();
  return player;
}

function chirps(g: SfxGraph, start: number, pitch: number, count: number, place: number): void {
  const { r } = g;
  const pan = _pan(g, place);
  for (let k = 0; k < count; k++) {
    const t = start + k * (0.075 + 0.04 * r());
    const low = pitch * (0.95 + 0.1 * r());
    const high = pitch * (1.35 + 0.4 * r());
    _osc(g, 'sine', [at(t, low), exp(t + 0.035, high), exp(t + 0.07, 0.9 * pitch)], t, t + 0.12)
      .connect(gain(g, [at(t, 0.0001), lin(t + 0.01, 0.09 + 0.07 * r()), exp(t + 0.085, 0.001)]))
      .connect(pan);
  }
}

interface Cricket {
  pitch: number;
  trills: number;
  pulses: number;
  /** Seconds until its first trill. */
  phase: number;
  level: number;
  place: number;
}

function cricket(g: SfxGraph, { pitch, trills, pulses, phase, level, place }: Cricket): void {
  const pan = _pan(g, place);
  for (let trill = 0; trill < trills; trill++)
    for (let pulse = 0; pulse < pulses; pulse++) {
      const t = (trill * LOOP) / trills + phase + 0.024 * pulse;
      _osc(g, 'sine', pitch + 45 * g.r(), t, t + 0.03)
        .connect(gain(g, [at(t, 0.0001), lin(t + 0.004, level), exp(t + 0.02, 0.001)]))
        .connect(pan);
    }
}

function car(g: SfxGraph, t: number, side: -1 | 1): void {
  const dur = 2.4;
  _noise(g, dur, t)
    .connect(_bp(g, [at(t, 520), lin(t + dur / 2, 880), lin(t + dur, 480)], 0.7))
    .connect(swell(g, (x) => 0.42 * Math.sin(Math.PI * x) ** 2.2, 241, t, dur))
    .connect(_pan(g, [at(t, 0.85 * side), lin(t + dur, -0.85 * side)]));
}

/** Two waves in one loop, its ends in a trough. */
const surf: Curve = (x) => (0.5 * wave(x, 2, -Math.PI / 2) + 0.5) ** 1.6;

const gust: Curve = (x) => 0.5 + 0.28 * wave(x, 2) + 0.16 * wave(x, 5, 2.1);

export const ambience = {
  rain(g: SfxGraph) {
    const { r } = g;
    wash(g)
      .connect(_bp(g, 2600, 0.3))
      .connect(gain(g, 0.5))
      .connect(g.out);
    wash(g).connect(_lp(g, 650)).connect(gain(g, 0.28)).connect(g.out);
    let t = 0.02;
    while (t < 7.9) {
      const pan = _pan(g, (2 * r() - 1) * 0.8);
      _noise(g, 0.012, t)
        .connect(_bp(g, 1500 + 3500 * r(), 2.5))
        .connect(decay(g, 0.08 + 0.16 * r(), t, t + 0.012))
        .connect(pan);
      t += 0.025 + 0.09 * r();
    }
  },

  forest(g: SfxGraph) {
    const { r } = g;
    wash(g)
      .connect(_bp(g, 1200, 0.25))
      .connect(swell(g, (x) => 0.09 + 0.05 * wave(x, 2) + 0.025 * wave(x, 5, 1.2), 401))
      .connect(g.out);
    let t = 0.35;
    while (t < 7) {
      if (r() < 0.75) chirps(g, t, 2200 + 2300 * r(), 2 + Math.floor(4 * r()), (2 * r() - 1) * 0.8);
      t += 0.5 + 1.1 * r();
    }
  },

  ocean(g: SfxGraph) {
    const tone = _lp(g, 420);
    // A louder wave is brighter too.
    along(tone.frequency, (x) => 420 + 1500 * surf(x));
    wash(g)
      .connect(tone)
      .connect(swell(g, (x) => 0.1 + 0.6 * surf(x)))
      .connect(g.out);
    // The water runs back just after each crest.
    wash(g)
      .connect(_hp(g, 2400))
      .connect(swell(g, (x) => 0.02 + 0.12 * surf((x + 0.86) % 1)))
      .connect(g.out);
  },

  fire(g: SfxGraph) {
    const { r } = g;
    wash(g)
      .connect(_lp(g, 320))
      .connect(swell(g, (x) => 0.32 + 0.1 * wave(x, 3) + 0.06 * wave(x, 7, 1.3)))
      .connect(g.out);
    let t = 0.06;
    while (t < 7.88) {
      const level = 0.14 + r() * (r() < 0.2 ? 0.55 : 0.22);
      const pan = _pan(g, (2 * r() - 1) * 0.6);
      _noise(g, 0.02, t)
        .connect(_bp(g, 900 + 2800 * r(), 1.4))
        .connect(decay(g, level, t, t + 0.005 + 0.012 * r()))
        .connect(pan);
      // The pop of a log.
      if (r() < 0.25) _tap(g, t + 0.015, 0.035, 300, 1, 0.5 * level, 'lowpass');
      t += 0.06 + 0.3 * r();
    }
  },

  wind(g: SfxGraph) {
    const tone = _bp(g, 240, 0.5);
    along(tone.frequency, (x) => 240 + 720 * gust(x));
    wash(g)
      .connect(tone)
      .connect(swell(g, (x) => 0.1 + 0.55 * gust(x) ** 2))
      .connect(g.out);
    // Strong gusts whistle in the gaps.
    wash(g)
      .connect(_bp(g, 1350, 6))
      .connect(swell(g, (x) => Math.max(0, gust(x) - 0.55) * 0.5))
      .connect(g.out);
  },

  night(g: SfxGraph) {
    wash(g).connect(_lp(g, 480)).connect(gain(g, 0.06)).connect(g.out);
    cricket(g, { pitch: 4300, trills: 16, pulses: 9, phase: 0.1, level: 0.09, place: -0.5 });
    cricket(g, { pitch: 3800, trills: 13, pulses: 7, phase: 0.31, level: 0.06, place: 0.6 });
    cricket(g, { pitch: 4700, trills: 11, pulses: 5, phase: 0.55, level: 0.04, place: 0.15 });
  },

  city(g: SfxGraph) {
    wash(g)
      .connect(_lp(g, 230))
      .connect(swell(g, (x) => 0.42 + 0.12 * wave(x, 3, 0.7) + 0.07 * wave(x, 8)))
      .connect(g.out);
    wash(g)
      .connect(_bp(g, 1500, 0.4))
      .connect(gain(g, 0.05))
      .connect(g.out);
    car(g, 0.9, -1);
    car(g, 4.7, 1);
  },
};
