// How bells and chimes are made.
import { _bell, _env, _osc, _tap, at, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

export const bells = {
  ding(g: SfxGraph) {
    _bell(g, 0, 1318.5, 1.3, 0.8);
    _tap(g, 0, 0.015, 4200, 1, 0.2, 'highpass');
  },

  chime(g: SfxGraph) {
    [523.25, 659.25, 783.99, 1046.5, 1318.5].forEach((freq, i) =>
      _bell(g, 0.11 * i, freq, 1.7 - 0.12 * i, 0.34),
    );
  },

  // The draws come from one generator that render seeds with the effect's id, so adding, dropping
  // or reordering a draw changes each sparkle after it.
  magic(g: SfxGraph) {
    const { r } = g;
    for (let i = 0; i < 14; i++) {
      // The power crowds the sparkles towards the beginning: a draw of 0.5 starts at 0.38 s.
      const t = r() ** 1.4;
      const freq = 2200 + 4200 * r();
      const peak = 0.16 + 0.14 * r();
      // At most 0.22 s after the start, so the fade is over before the oscillator stops at t +
      // 0.3.
      const end = t + 0.1 + 0.12 * r();
      _osc(g, 'sine', freq, t, t + 0.3)
        .connect(gain(g, [at(t, 0.0001), lin(t + 0.012, peak), exp(end, 0.001)]))
        .connect(g.out);
    }
    _osc(g, 'sine', [800, exp(0.7, 2600)], 0, 0.8)
      .connect(_env(g, [0, 0.0001], [0.15, 0.14], [0.75, 0.0001]))
      .connect(g.out);
    _bell(g, 0.1, 1567.98, 1.4, 0.3);
  },

  cashRegister(g: SfxGraph) {
    const { r } = g;
    _tap(g, 0, 0.03, 2400, 3, 0.6);
    _tap(g, 0.07, 0.04, 1500, 2, 0.5);
    _bell(g, 0.13, 2093, 1.3, 0.32);
    _bell(g, 0.2, 2637, 1.2, 0.3);
    // Coins.
    for (let i = 0; i < 9; i++)
      _tap(g, 0.16 + 0.035 * i + 0.03 * r(), 0.05, 5000 + 4000 * r(), 6, 0.22 - 0.015 * i);
  },
};
