// What the recipes are made of: sources, filters and level curves of the graph that is being rendered.
import { RATE } from '../rate';

export interface SfxGraph {
  ctx: OfflineAudioContext;
  /** Where a sound must arrive to be heard. */
  out: AudioNode;
  /** The effect's next random number. Every call shifts all later ones, so their order belongs to the recipe. */
  r: () => number;
}

interface Step {
  how: 'setValueAtTime' | 'linearRampToValueAtTime' | 'exponentialRampToValueAtTime';
  time: number;
  value: number;
}

const step =
  (how: Step['how']) =>
  (time: number, value: number): Step => ({ how, time, value });

/** A jump to the value at that time. */
export const at = step('setValueAtTime');
/** From the step before, in a straight line or by equal ratios, to the value at that time. */
export const lin = step('linearRampToValueAtTime');
export const exp = step('exponentialRampToValueAtTime');

/** A steady value, or steps; a plain number is the value at the start, and otherwise the first step's value is. */
type Course = number | [first: number | Step, ...Step[]];

function startOf(course: Course): number {
  const first = typeof course === 'number' ? course : course[0];
  return typeof first === 'number' ? first : first.value;
}

export function follow(param: AudioParam, course: Course): void {
  if (typeof course === 'number') return;
  for (const one of course) if (typeof one !== 'number') param[one.how](one.value, one.time);
}

/** Plays from `from` until `to`, or to the end. */
export function _osc(
  { ctx }: SfxGraph,
  type: OscillatorType,
  freq: Course,
  from = 0,
  to?: number,
  detune = 0,
): OscillatorNode {
  const osc = new OscillatorNode(ctx, { type, frequency: startOf(freq), detune });
  follow(osc.frequency, freq);
  osc.start(from);
  if (to !== undefined) osc.stop(to);
  return osc;
}

export function _noiseBuf({ ctx, r }: SfxGraph, dur: number): AudioBuffer {
  const buffer = ctx.createBuffer(1, Math.max(2, Math.ceil(dur * RATE)), RATE);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = 2 * r() - 1;
  return buffer;
}

/** White noise that plays once. */
export function _noise(g: SfxGraph, dur: number, from = 0): AudioBufferSourceNode {
  const player = new AudioBufferSourceNode(g.ctx, { buffer: _noiseBuf(g, dur) });
  player.start(from);
  return player;
}

export function gain({ ctx }: SfxGraph, level: Course = 1): GainNode {
  const node = new GainNode(ctx, { gain: startOf(level) });
  follow(node.gain, level);
  return node;
}

/** A level that goes in straight lines from point to point. */
export const _env = (g: SfxGraph, ...[first, ...others]: [time: number, level: number][]): GainNode =>
  gain(g, [at(...first), ...others.map((point) => lin(...point))]);

/** Dies away from `level` at `from` until `to`. */
export const decay = (g: SfxGraph, level: number, from: number, to: number): GainNode =>
  gain(g, [at(from, level), exp(to, 0.001)]);

/** Q is in decibels for low-pass and high-pass, a plain factor for the others. */
export function filter({ ctx }: SfxGraph, type: BiquadFilterType, freq: Course, Q = 1, dB = 0) {
  const node = new BiquadFilterNode(ctx, { type, frequency: startOf(freq), Q, gain: dB });
  follow(node.frequency, freq);
  return node;
}

export const _bp = (g: SfxGraph, freq: Course, q?: number) => filter(g, 'bandpass', freq, q || 1);
export const _lp = (g: SfxGraph, freq: Course) => filter(g, 'lowpass', freq);
export const _hp = (g: SfxGraph, freq: Course) => filter(g, 'highpass', freq);

/** From −1, left, to 1, right; sends on to the output. */
export function _pan({ ctx, out }: SfxGraph, v: Course): StereoPannerNode {
  const node = new StereoPannerNode(ctx, { pan: startOf(v) });
  follow(node.pan, v);
  node.connect(out);
  return node;
}

/** A small room that gives back what it is sent, without the sound itself. */
export function _room(g: SfxGraph, wet: number, tone?: number): GainNode {
  const input = gain(g);
  const near = new DelayNode(g.ctx, { delayTime: 0.043 });
  const far = new DelayNode(g.ctx, { delayTime: 0.067 });
  const output = gain(g, wet);
  input.connect(near).connect(far);
  far
    .connect(_lp(g, tone || 3000))
    .connect(gain(g, 0.45))
    .connect(near);
  near.connect(output);
  far.connect(output);
  output.connect(g.out);
  return input;
}

const CURVE_POINTS = 2048;

/** Soft saturation. */
export function _drive({ ctx }: SfxGraph, amount?: number): WaveShaperNode {
  const k = Math.max(0.1, amount || 1);
  const curve = Float32Array.from(
    { length: CURVE_POINTS },
    (_, i) => Math.tanh(k * ((2 * i) / (CURVE_POINTS - 1) - 1)) / Math.tanh(k),
  );
  return new WaveShaperNode(ctx, { curve, oversample: '2x' });
}

/** A low tone with overtones: small speakers play nothing else of it. */
export const bass = (g: SfxGraph, freq: Course, from: number, to: number): AudioNode =>
  _osc(g, 'sine', freq, from, to).connect(_drive(g, 4));

/** A short hit of noise. */
export function _tap(
  g: SfxGraph,
  t: number,
  dur: number,
  freq: number,
  q: number,
  level: number,
  type: BiquadFilterType = 'bandpass',
): void {
  _noise(g, dur, t)
    .connect(filter(g, type, freq, q))
    .connect(decay(g, level, t, t + dur))
    .connect(g.out);
}

/** Frequency ratio and level; the upper ones die sooner. */
const BELL_PARTIALS = [
  [1, 1],
  [2.02, 0.4],
  [3.01, 0.18],
  [4.4, 0.08],
] as const;

export function _bell(g: SfxGraph, t: number, freq: number, dur: number, level: number): void {
  for (const [ratio, share] of BELL_PARTIALS)
    _osc(g, 'sine', freq * ratio, t, t + dur)
      .connect(gain(g, [at(t, level * share), exp(t + dur * (1 - 0.12 * ratio), 0.0008)]))
      .connect(g.out);
}
