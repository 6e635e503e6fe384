// How clicks and the signals of an interface are made.
import {
  _bp,
  _env,
  _lp,
  _noise,
  _osc,
  _pan,
  _room,
  _tap,
  at,
  decay,
  exp,
  filter,
  gain,
  lin,
} from '../blocks';
import type { SfxGraph } from '../blocks';

/**
 * The press is a dull knock with a bright tick 2 ms later; the release repeats that pair more
 * softly. All four bursts meet in one panner, so the key stays in one place.
 */
function keystroke(g: SfxGraph, t: number, level: number, place: number): void {
  const { r } = g;
  const pan = _pan(g, place);
  // Noise and fade share start and length, so a burst has died away when its noise stops. `share`
  // is relative to the level of the key.
  const part = (from: number, dur: number, type: BiquadFilterType, freq: number, q: number, share: number) =>
    _noise(g, dur, from)
      .connect(filter(g, type, freq, q))
      .connect(decay(g, share * level, from, from + dur))
      .connect(pan);
  part(t, 0.035, 'bandpass', 520 + 260 * r(), 0.9, 1);
  part(t + 0.002, 0.01, 'bandpass', 3600 + 1600 * r(), 1.3, 0.5);
  // The key comes up 55 to 105 ms after it went down, which may be after the next press, since
  // that can follow in 75 ms.
  const release = t + 0.055 + 0.05 * r();
  part(release, 0.02, 'bandpass', 850 + 400 * r(), 1, 0.28);
  part(release + 0.001, 0.008, 'highpass', 4600, 1.2, 0.16);
}

function spaceBar(g: SfxGraph, t: number, level: number): void {
  _tap(g, t, 0.05, 290 + 110 * g.r(), 0.8, level);
  _tap(g, t + 0.003, 0.012, 2700, 1, 0.35 * level);
}

export const clicks = {
  pop(g: SfxGraph) {
    _osc(g, 'sine', [720, exp(0.13, 240)], 0, 0.17)
      .connect(decay(g, 0.9, 0, 0.15))
      .connect(g.out);
    _tap(g, 0, 0.02, 3000, 1, 0.25, 'highpass');
  },

  click(g: SfxGraph) {
    _tap(g, 0, 0.03, 2800, 2, 0.9);
    _osc(g, 'sine', 1250, 0, 0.05)
      .connect(decay(g, 0.35, 0, 0.035))
      .connect(g.out);
  },

  beep(g: SfxGraph) {
    _osc(g, 'sine', 988, 0, 0.2)
      .connect(_env(g, [0, 0], [0.006, 0.8], [0.13, 0.65], [0.19, 0]))
      .connect(g.out);
  },

  // The second tone lies an octave above the first and much lower in level. Both reach 0 at 0.74
  // s, just before their oscillators stop.
  beepGo(g: SfxGraph) {
    for (const [freq, level] of [
      [1976, 0.7],
      [3952, 0.12],
    ] as const)
      _osc(g, 'sine', freq, 0, 0.75)
        .connect(_env(g, [0, 0], [0.008, level], [0.55, 0.85 * level], [0.74, 0]))
        .connect(g.out);
  },

  shutter(g: SfxGraph) {
    _tap(g, 0, 0.025, 3400, 1.4, 0.9);
    // Envelope times count from the start of the effect, not of the noise: 0.03 to 0.13 covers
    // exactly the 0.1 s of noise that starts at 0.03.
    _noise(g, 0.1, 0.03)
      .connect(_bp(g, 4200))
      .connect(_env(g, [0.03, 0.0001], [0.06, 0.28], [0.13, 0.0001]))
      .connect(g.out);
    _tap(g, 0.14, 0.03, 2600, 1.4, 1);
    _tap(g, 0.145, 0.05, 900, 1, 0.4, 'lowpass');
  },

  typing(g: SfxGraph) {
    const { r } = g;
    // No key goes down from here on. Both loops test it, so a burst can break off in the middle;
    // the last key may still sound a little past it.
    const end = 1.88;
    let t = 0.03;
    while (t < end) {
      // Three to six keys, then a pause on top of the usual gap between two keys.
      const burst = 3 + Math.floor(4 * r());
      for (let i = 0; i < burst && t < end; i++) {
        const level = 0.5 + 0.5 * r();
        const place = (2 * r() - 1) * 0.25;
        if (r() < 0.12) spaceBar(g, t, level);
        else keystroke(g, t, level, place);
        t += 0.075 + 0.075 * r();
      }
      t += 0.12 + 0.22 * r();
    }
  },

  success(g: SfxGraph) {
    const room = _room(g, 0.18, 5000);
    for (const [start, freq] of [
      [0, 659.3],
      [0.09, 830.6],
      [0.18, 987.8],
      [0.27, 1318.5],
    ] as const) {
      // The top note rings longest: from 0.27 to 1.22 s, still within its oscillator's run to 1.27
      // s.
      const end = start + (freq > 1200 ? 0.95 : 0.4);
      const voices = [
        ['sine', freq, 0.5],
        ['triangle', 2 * freq, 0.12],
      ] as const;
      for (const [type, pitch, level] of voices) {
        // Each voice runs from 0 and is held nearly silent until its note. The value set at
        // `start` pins the ramp there; without it the 8 ms attack would become a slow rise from
        // the beginning. The levels stay above 0 because an exponential ramp cannot reach it.
        const voice = _osc(g, type, pitch, 0, start + 1).connect(
          gain(g, [0.0001, at(start, 0.0001), lin(start + 0.008, level), exp(end, 0.0008)]),
        );
        voice.connect(g.out);
        voice.connect(room);
      }
    }
  },

  error(g: SfxGraph) {
    for (const [start, freq] of [
      [0, 233],
      [0.2, 185],
    ] as const) {
      // Each note has its own filter and envelope. The triangle, an octave below the square, goes
      // through both with it.
      const tone = _lp(g, 1400);
      _osc(g, 'square', freq, 0, start + 0.33).connect(tone);
      _osc(g, 'triangle', freq / 2, 0, start + 0.33)
        .connect(gain(g, 0.8))
        .connect(tone);
      // The repeated 0.45 holds the level flat until the fall begins. The first note fades until
      // 0.3 s, so it overlaps the second by 0.1 s.
      tone
        .connect(
          gain(g, [
            0.0001,
            at(start, 0.0001),
            lin(start + 0.01, 0.45),
            at(start + 0.13, 0.45),
            exp(start + 0.3, 0.001),
          ]),
        )
        .connect(g.out);
    }
  },
};
