// How explosions, engines, blades and thunder are made.
import { _bp, _env, _lp, _noise, _osc, _room, _tap, at, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';
import { engine } from './engine';

export const action = {
  // Three layers: a blast of noise that grows duller, a tone that sinks from 60 to 24 Hz, and a
  // rumble that begins at 0.15 and is strongest at 0.5, when the blast is already fading.
  explosion(g: SfxGraph) {
    _noise(g, 2.2)
      .connect(_lp(g, [7500, exp(1.6, 90)]))
      .connect(gain(g, [0.0001, lin(0.02, 1), exp(2.1, 0.001)]))
      .connect(g.out);
    _osc(g, 'sine', [60, exp(1.3, 24)], 0, 1.6)
      .connect(gain(g, [at(0.01, 1), exp(1.5, 0.001)]))
      .connect(g.out);
    _noise(g, 2.8)
      .connect(_lp(g, 130))
      .connect(_env(g, [0.15, 0.0001], [0.5, 0.5], [1.4, 0.3], [2.75, 0.0001]))
      .connect(g.out);
  },

  scooter: engine,

  swordShing(g: SfxGraph) {
    const { r } = g;
    _noise(g, 0.25)
      .connect(_bp(g, [900, exp(0.16, 4500)], 2.2))
      .connect(_env(g, [0, 0.0001], [0.11, 0.7], [0.22, 0.0001]))
      .connect(g.out);
    // Partials of metal: none is a multiple of another.
    const ring = [
      [2380, 0.5, 1.4],
      [3195, 0.38, 1.2],
      [4410, 0.26, 0.9],
      [5870, 0.16, 0.7],
      [7340, 0.09, 0.45],
    ] as const;
    for (const [freq, level, dur] of ring) {
      // The ring begins at 0.12, near the top of the swish. The longest partial fades until 1.52
      // and stops at 1.57, within the effect's 1.6 seconds.
      const end = 0.12 + dur;
      const partial = _osc(g, 'sine', freq, 0, end + 0.05);
      // Makes the pitch waver 5.5 to 7.5 times a second by 0.25 percent each way, about 6 Hz for
      // the lowest partial.
      _osc(g, 'sine', 5.5 + 2 * r(), 0, end + 0.05)
        .connect(gain(g, 0.0025 * freq))
        .connect(partial.frequency);
      // The jump at 0.12 holds the silence until then; without it the level would climb from the
      // start.
      partial
        .connect(gain(g, [0.0001, at(0.12, 0.0001), lin(0.125, level), exp(end, 0.0005)]))
        .connect(g.out);
    }
    _noise(g, 0.5)
      .connect(_bp(g, 7000, 3))
      .connect(_env(g, [0.12, 0.0001], [0.13, 0.3], [0.47, 0.0001]))
      .connect(g.out);
  },

  thunder(g: SfxGraph) {
    const { r } = g;
    // Seven cracks, from level 0.6 down to 0.24. Each draws time, length and pitch before its
    // noise draws its samples.
    for (let i = 0; i < 7; i++)
      _tap(g, 0.02 + i * (0.018 + 0.03 * r()), 0.12 + 0.1 * r(), 1800 + 2500 * r(), 0.6, 0.6 - 0.06 * i);
    _noise(g, 0.8)
      .connect(_lp(g, [6000, exp(0.7, 500)]))
      .connect(_env(g, [0, 0.0001], [0.03, 0.8], [0.75, 0.0001]))
      .connect(g.out);

    const rumble = _noise(g, 6).connect(_lp(g, 260)).connect(_lp(g, 420));
    // Each roll is weaker than the one before.
    const rolls: [number, number][] = [
      [0, 0.0001],
      [0.3, 1],
    ];
    // Time and level of the latest peak. The next follows 0.45 to 1.2 seconds later with 62 to 92
    // percent of the level, but at least 0.15; the trough between has 25 to 40 percent of the
    // earlier peak.
    let [t, level] = [0.3, 1];
    while (t < 4.9) {
      const trough = t + 0.2 + 0.35 * r();
      rolls.push([trough, level * (0.25 + 0.15 * r())]);
      t = trough + 0.25 + 0.4 * r();
      level = Math.max(0.15, level * (0.62 + 0.3 * r()));
      rolls.push([t, level]);
    }
    // Ends the rumble just before its 6 seconds of noise run out.
    rolls.push([5.95, 0.0001]);
    const loud = gain(g, 2.4);
    rumble
      .connect(_env(g, ...rolls))
      .connect(loud)
      .connect(g.out);
    loud.connect(_room(g, 0.4, 900));
  },
};
