// How the sounds of games and cartoons are made.
import { _bp, _env, _lp, _osc, at, exp, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

export const games = {
  /** A spring: its tone slides up while a fast vibrato dies away. */
  boing(g: SfxGraph) {
    const spring = _osc(g, 'triangle', [150, exp(0.5, 320)], 0, 1);
    const vibrato = _osc(g, 'sine', [16, lin(0.9, 9)], 0, 1);
    // The vibrato is added to the spring's frequency in hertz: at first it swings by 70 either
    // way, at 0.9 s by 4.
    vibrato.connect(gain(g, [70, exp(0.9, 4)])).connect(spring.frequency);
    const octave = _osc(g, 'sine', [300, exp(0.5, 640)], 0, 1);
    // Twice the depth for twice the pitch, so both tones bend by the same interval and stay an
    // octave apart.
    vibrato.connect(gain(g, [140, exp(0.9, 8)])).connect(octave.frequency);
    const level = _env(g, [0, 0.0001], [0.01, 1], [0.35, 0.6], [0.95, 0.0001]);
    spring.connect(level).connect(g.out);
    octave.connect(gain(g, 0.3)).connect(level);
  },

  coin(g: SfxGraph) {
    // The pitch jumps at 0.075 s without a glide. The level is held until the same moment, so the
    // second note is the one that rings out.
    _osc(g, 'square', [987.8, at(0.075, 1318.5)], 0, 0.6)
      .connect(gain(g, [0.0001, lin(0.004, 0.35), at(0.075, 0.35), exp(0.58, 0.001)]))
      .connect(g.out);
  },

  levelUp(g: SfxGraph) {
    const [first, ...others] = [523.3, 659.3, 784, 1046.5, 1318.5, 1568, 2093];
    // The first note is the starting value, the other six follow every 0.065 s. The last begins at
    // 0.39 s and is held until 0.455, as long as each before it, and then fades.
    _osc(g, 'square', [first, ...others.map((freq, i) => at(0.065 * (i + 1), freq))], 0, 1.1)
      .connect(gain(g, [0.0001, lin(0.005, 0.28), at(0.455, 0.28), exp(1.05, 0.001)]))
      .connect(g.out);
    // The bass moves with every third note of the melody: 0.195 is three steps, 0.39 is six.
    _osc(g, 'triangle', [130.8, at(0.195, 196), at(0.39, 261.6)], 0, 1.1)
      .connect(_env(g, [0, 0.0001], [0.01, 0.5], [0.5, 0.4], [1, 0.0001]))
      .connect(g.out);
  },

  laser(g: SfxGraph) {
    const beam = _bp(g, [2200, exp(0.32, 400)], 3);
    _osc(g, 'square', [1700, exp(0.32, 140)], 0, 0.4).connect(beam);
    // The slight difference in pitch makes the two beat: 12 times a second at first, twice at the
    // end.
    _osc(g, 'sawtooth', [1712, exp(0.32, 142)], 0, 0.4).connect(beam);
    beam.connect(_env(g, [0, 0.0001], [0.004, 0.8], [0.12, 0.5], [0.36, 0.0001])).connect(g.out);
  },

  jump(g: SfxGraph) {
    _osc(g, 'square', [240, exp(0.2, 760)], 0, 0.32)
      .connect(_lp(g, 3500))
      .connect(_env(g, [0, 0.0001], [0.005, 0.35], [0.18, 0.3], [0.3, 0.0001]))
      .connect(g.out);
  },
};
