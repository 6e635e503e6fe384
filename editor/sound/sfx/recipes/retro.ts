// How the sounds of old records, tapes and failing electronics are made.
import { _bp, _env, _lp, _noise, _osc, _tap, at, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

export const retro = {
  glitch(g: SfxGraph) {
    const { r } = g;
    let t = 0;
    // Tests the start of a piece, so the last one may run on to about 0.59 s.
    while (t < 0.5) {
      const dur = 0.03 + 0.05 * r();
      // About two pieces in three are a raw tone, the others filtered noise. Each lasts 30 to 80
      // ms, with a gap of up to 30 ms after it.
      if (r() < 0.65)
        _osc(g, r() < 0.5 ? 'square' : 'sawtooth', 120 + 2200 * r(), t, t + dur + 0.01)
          .connect(gain(g, [at(t, 0.22 + 0.3 * r()), exp(t + dur, 0.0001)]))
          .connect(g.out);
      else _tap(g, t, dur, 500 + 4500 * r(), 3, 0.5);
      t += dur + 0.03 * r();
    }
  },

  scratch(g: SfxGraph) {
    // Quick jerks back and forth, then the platter brakes.
    _osc(g, 'sawtooth', [700, lin(0.09, 220), lin(0.18, 900), lin(0.3, 150), exp(0.62, 28)], 0, 0.65)
      .connect(_bp(g, 900, 0.9))
      .connect(_env(g, [0, 0.7], [0.3, 0.8], [0.62, 0.0001]))
      .connect(g.out);
    // The hiss of the needle ends together with the tone's envelope, at 0.62 s.
    _noise(g, 0.62)
      .connect(_bp(g, 3000, 1.2))
      .connect(_env(g, [0, 0.18], [0.55, 0.1], [0.62, 0.0001]))
      .connect(g.out);
  },

  vinyl(g: SfxGraph) {
    const { r } = g;
    _noise(g, 3).connect(_lp(g, 3800)).connect(gain(g, 0.055)).connect(g.out);
    let t = 0.03;
    while (t < 2.95) {
      // Most crackles stay below 0.4; about one in seven may reach 0.9.
      const level = 0.15 + r() * (r() < 0.15 ? 0.75 : 0.25);
      _tap(g, t, 0.004 + 0.01 * r(), 1400 + 2600 * r(), 1.2, level);
      t += 0.04 + 0.22 * r();
    }
  },

  /** A chord whose tape slows down to a halt. */
  tapeStop(g: SfxGraph) {
    // The filter closes from the moment the pitch begins to fall, so the sound grows dull as it
    // slows.
    const tone = _lp(g, [at(0.15, 3200), exp(1.35, 180)]);
    tone.connect(_env(g, [0, 0.0001], [0.02, 0.7], [0.15, 0.7], [1.1, 0.5], [1.45, 0.0001])).connect(g.out);
    // Each note is a pair, 6 cents below and above pitch, which gives a slow beating. All eight
    // voices fall to 8% of their pitch in the same time, 220 to 17.6 Hz, so the chord keeps its
    // intervals. At 0.12 each they add up to at most 0.96 before the filter.
    for (const freq of [220, 277.2, 329.6, 440])
      for (const cents of [-6, 6])
        _osc(g, 'sawtooth', [at(0.15, freq), exp(1.4, 0.08 * freq)], 0, 1.5, cents)
          .connect(gain(g, 0.12))
          .connect(tone);
  },
};
