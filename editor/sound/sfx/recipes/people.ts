// How the sounds of people are made.
import { _bp, _noise, _osc, _pan, _room, at, bass, decay, exp, follow, gain, lin } from '../blocks';
import type { SfxGraph } from '../blocks';

/**
 * One burst of noise goes through two bands side by side, which share one fade. The band and the
 * fade are drawn anew for each clap, so no two need to sound alike.
 */
function clap(g: SfxGraph, room: AudioNode, t: number, level: number, place: number): void {
  const { r } = g;
  const pan = _pan(g, place);
  pan.connect(room);
  const noise = _noise(g, 0.03, t);
  const palms = _bp(g, 1050 + 400 * r(), 1.1);
  const snap = _bp(g, 2500 + 900 * r(), 1.8);
  const sound = decay(g, level, t, t + 0.02 + 0.015 * r());
  noise.connect(palms).connect(sound);
  noise.connect(snap).connect(gain(g, 0.6)).connect(sound);
  sound.connect(pan);
}

/** One person's "ha ha ha": a voice through the formants of a vowel, opened for each syllable. */
function laughter(g: SfxGraph, room: AudioNode, pitch: number, onset: number, level: number): void {
  const { r } = g;
  const pan = _pan(g, (2 * r() - 1) * 0.7);
  pan.connect(room);
  const formants = [_bp(g, 550 + 250 * r(), 1.1), _bp(g, 1000 + 400 * r(), 1.6)];
  // Voice, formants and breath all pass through this gain. It starts almost closed, and the loop
  // below opens it for each syllable.
  const syllable = gain(g, 0.0001);
  const voice = _osc(g, 'sawtooth', pitch, onset, 2.3);
  for (const formant of formants) voice.connect(formant).connect(syllable);
  voice
    .connect(_bp(g, 2500, 2))
    .connect(gain(g, 0.35))
    .connect(syllable);
  _noise(g, 2.4, onset)
    .connect(_bp(g, 1300, 0.8))
    .connect(gain(g, 0.25))
    .connect(syllable);
  syllable.connect(pan);

  // Seven to nine syllables. The longest laugh starts its last one before 1.87 s, so the count
  // ends the loop; the limit of 2.15 matters once there are more or slower syllables.
  const count = 7 + Math.floor(3 * r());
  let t = onset + 0.02;
  for (let k = 0; k < count && t < 2.15; k++) {
    // The laugh grows and dies down: with eight syllables the first has 0.69, the fourth 1.05.
    const swell = 0.55 + 0.5 * Math.sin((Math.PI * (k + 0.7)) / count);
    const loud = level * swell * (0.85 + 0.3 * r());
    follow(syllable.gain, [
      at(t, 0.0001),
      lin(t + 0.035, loud),
      at(t + 0.09, 0.8 * loud),
      exp(t + 0.17, 0.001),
    ]);
    // Each syllable falls in pitch, and each starts 3% of the base pitch lower than the one
    // before: at 120 Hz the first goes from 141.6 to 122.4, the second from 138 to 118.8.
    follow(voice.frequency, [at(t, pitch * (1.18 - 0.03 * k)), exp(t + 0.15, pitch * (1.02 - 0.03 * k))]);
    t += 0.165 + 0.045 * r();
  }
}

function thump(g: SfxGraph, t: number, freq: number, level: number, dur: number): void {
  // The pitch sinks to 55%, from 62 to 34.1 Hz, but not below 20. The tone runs 0.05 s past its
  // fade, so its stop is not heard.
  bass(g, [at(t, freq), exp(t + dur, Math.max(20, 0.55 * freq))], t, t + dur + 0.05)
    .connect(gain(g, [at(t, 0.0001), lin(t + 0.015, level), exp(t + dur, 0.001)]))
    .connect(g.out);
}

export const people = {
  applause(g: SfxGraph) {
    const { r } = g;
    const room = _room(g, 0.3, 3200);
    // Each clapper keeps a tempo, place and level of their own, so the claps drift apart instead
    // of falling together.
    for (let clapper = 0; clapper < 12; clapper++) {
      const tempo = 3.1 + 1.7 * r();
      const place = (2 * r() - 1) * 0.85;
      const level = 0.16 + 0.22 * r();
      const joins = 0.3 * r();
      const stops = 2.15 + 0.5 * r();
      // Up to one beat of delay, so that clappers who join together don't start in step.
      let t = joins + r() / tempo;
      while (t < stops) {
        clap(g, room, t, level * (0.8 + 0.4 * r()), place + (r() - 0.5) * 0.1);
        // The gap varies by 25 ms either way. Even the fastest beat, about 0.21 s, stays well
        // above that, so time moves on and the loop ends.
        t += 1 / tempo + (r() - 0.5) * 0.05;
      }
    }
  },

  laugh(g: SfxGraph) {
    const room = _room(g, 0.25, 2600);
    laughter(g, room, 120, 0, 0.5);
    laughter(g, room, 145, 0.06, 0.45);
    laughter(g, room, 175, 0.12, 0.42);
    laughter(g, room, 215, 0.03, 0.4);
    laughter(g, room, 265, 0.09, 0.35);
    laughter(g, room, 320, 0.16, 0.3);
  },

  heartbeat(g: SfxGraph) {
    // Three beats 0.9 s apart, about 67 a minute; the second thump of each is lower, softer and
    // shorter.
    for (const t of [0.05, 0.95, 1.85]) {
      thump(g, t, 62, 1, 0.22);
      thump(g, t + 0.28, 50, 0.7, 0.18);
    }
  },
};
