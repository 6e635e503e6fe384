// How the sounds of transitions and accents are made.
import {
  _bp,
  _drive,
  _env,
  _hp,
  _lp,
  _noise,
  _osc,
  _pan,
  _room,
  _tap,
  bass,
  decay,
  exp,
  filter,
  gain,
  lin,
} from '../blocks';
import type { SfxGraph } from '../blocks';

/**
 * Levels start and end at small values such as 0.0001 because an exponential ramp can't reach or
 * leave zero. In a list of steps, a plain number in front is the value from which the first ramp
 * sets out.
 */
export const accents = {
  whoosh(g: SfxGraph) {
    // The band is highest at 0.42 and the level at 0.44, so brightness and loudness swell and fall
    // together.
    _noise(g, 0.9)
      .connect(_bp(g, [220, exp(0.42, 2600), exp(0.88, 420)], 1.1))
      .connect(_env(g, [0, 0.0001], [0.3, 0.5], [0.44, 1], [0.88, 0.0001]))
      .connect(g.out);
  },

  swipe(g: SfxGraph) {
    _noise(g, 0.42)
      .connect(_bp(g, [500, exp(0.3, 5200)], 2))
      .connect(_env(g, [0, 0.0001], [0.12, 0.9], [0.4, 0.0001]))
      .connect(g.out);
  },

  riser(g: SfxGraph) {
    const tone = _lp(g, [300, exp(2.35, 7000)]);
    // From 70 to 560 Hz is three octaves. Against the second tone it beats 0.7 times a second at
    // first and 6 times at the end.
    _osc(g, 'sawtooth', [70, exp(2.35, 560)]).connect(tone);
    // Slightly out of tune with the first.
    _osc(g, 'sawtooth', [70.7, exp(2.35, 566)]).connect(tone);
    tone.connect(_env(g, [0, 0.02], [2.1, 0.75], [2.35, 1], [2.4, 0.0001])).connect(g.out);
    _noise(g, 2.4)
      .connect(_bp(g, [800, exp(2.35, 6000)], 0.8))
      .connect(_env(g, [0, 0.0001], [2.3, 0.5], [2.4, 0.0001]))
      .connect(g.out);
  },

  hit(g: SfxGraph) {
    // The tone stops at 0.65, just after its level has died away at 0.62; stopping it while loud
    // would click.
    bass(g, [130, exp(0.4, 36)], 0, 0.65)
      .connect(decay(g, 1, 0, 0.62))
      .connect(g.out);
    _tap(g, 0, 0.09, 2600, 0.7, 0.5, 'lowpass');
  },

  drop(g: SfxGraph) {
    _osc(g, 'sine', [75, exp(0.9, 28)], 0, 1.2)
      .connect(decay(g, 1.2, 0, 1.15))
      .connect(g.out);
    _noise(g, 1)
      .connect(_lp(g, [6500, exp(0.9, 220)]))
      .connect(decay(g, 0.7, 0, 0.95))
      .connect(g.out);
  },

  echohit(g: SfxGraph) {
    // Collects both sounds, so that they are heard directly and sent to the echo with the same
    // balance.
    const dry = gain(g);
    bass(g, [150, exp(0.25, 45)], 0, 0.35)
      .connect(decay(g, 1, 0, 0.3))
      .connect(dry);
    _noise(g, 0.06)
      .connect(_lp(g, 3200))
      .connect(decay(g, 0.5, 0, 0.06))
      .connect(dry);
    dry.connect(g.out);
    // Repeats every 0.24 seconds. The first echo has 0.6 of the level, the next about 0.6 · 0.45 =
    // 0.27, then 0.12. The gain in the loop must stay well below 1, or the echoes would grow
    // instead of dying away.
    const echo = new DelayNode(g.ctx, { delayTime: 0.24 });
    dry.connect(echo).connect(gain(g, 0.6)).connect(g.out);
    // Each echo is darker than the one before.
    echo.connect(_lp(g, 1800)).connect(gain(g, 0.45)).connect(echo);
  },

  impact(g: SfxGraph) {
    const bus = gain(g);
    bus.connect(_drive(g, 2.2)).connect(g.out);
    // The room gets the sound before saturation and connects itself to the output.
    bus.connect(_room(g, 0.35, 1400));
    _osc(g, 'sine', [62, exp(1.6, 31)], 0, 3.2)
      .connect(gain(g, [0.0001, lin(0.008, 1), exp(3.1, 0.001)]))
      .connect(bus);
    _noise(g, 1.4)
      .connect(_lp(g, [3500, exp(0.9, 160)]))
      .connect(gain(g, [0.0001, lin(0.004, 0.9), exp(1.3, 0.001)]))
      .connect(bus);
    // Goes past the bus, so the click is neither saturated nor given an echo.
    _noise(g, 0.05)
      .connect(_hp(g, 1800))
      .connect(decay(g, 0.7, 0, 0.045))
      .connect(g.out);
  },

  /** A cymbal played backwards, cut off at its top: it stands before a cut. */
  reverseSwell(g: SfxGraph) {
    // Swells by equal ratios until 1.93, then drops in 0.055 seconds. The drop is linear, since
    // only that can end at exactly 0.
    _noise(g, 2)
      .connect(_hp(g, 2500))
      .connect(filter(g, 'peaking', 6500, 1.2, 7))
      .connect(_lp(g, [4000, exp(1.9, 14000)]))
      .connect(gain(g, [0.0008, exp(1.93, 1), lin(1.985, 0)]))
      .connect(g.out);
    _noise(g, 2)
      .connect(_bp(g, [400, exp(1.9, 1800)], 0.8))
      .connect(gain(g, [0.0005, exp(1.93, 0.45), lin(1.985, 0)]))
      .connect(g.out);
  },

  passBy(g: SfxGraph) {
    // Already connected to the output, so the sounds below go only here. It crosses the middle at
    // 0.85, close to the loudest moment at 0.82.
    const pan = _pan(g, [-0.95, lin(1.7, 0.95)]);
    // The pitch falls as it passes.
    _noise(g, 1.8)
      .connect(_bp(g, [900, exp(0.82, 2300), exp(1.75, 520)], 1.6))
      .connect(_env(g, [0, 0.0001], [0.67, 0.55], [0.82, 1], [1.07, 0.45], [1.78, 0.0001]))
      .connect(pan);
    _noise(g, 1.8)
      .connect(_lp(g, 380))
      .connect(_env(g, [0, 0.0001], [0.82, 0.9], [1.75, 0.0001]))
      .connect(pan);
  },
};
