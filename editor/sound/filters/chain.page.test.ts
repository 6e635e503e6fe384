import { expect, test } from 'vitest';
import type { AudioFilters } from '../../model/types';
import { AudioEng } from '../audio-eng';
import { _buildChain, _connectChain } from './chain';
import { _impulse } from './reverb';

/** A sound of one channel, by its time in seconds. */
type Sound = (t: number) => number;
type Settings = Partial<AudioFilters>;

const SECONDS = 2;
const tone =
  (frequency: number, peak = 0.5): Sound =>
  (t) =>
    peak * Math.sin(2 * Math.PI * frequency * t);
const click: Sound = (t) => (t === 0 ? 1 : 0);

/** Both channels after the clip's chain. */
async function hear(sound: Sound, settings: Settings, rate = 48000): Promise<Float32Array[]> {
  const graph = new OfflineAudioContext(2, SECONDS * rate, rate);
  const buffer = new AudioBuffer({ length: SECONDS * rate, sampleRate: rate });
  buffer.copyToChannel(
    Float32Array.from({ length: buffer.length }, (_, i) => sound(i / rate)),
    0,
  );
  const source = new AudioBufferSourceNode(graph, { buffer });
  const chain = _buildChain(graph, { ...AudioEng.FILTERS_DEF, ...settings });
  _connectChain(source, chain).connect(graph.destination);
  source.start();
  const heard = await graph.startRendering();
  return [0, 1].map((channel) => heard.getChannelData(channel));
}

/** How much louder or quieter a tone comes out of the chain, in decibels, once filters have settled. */
async function change(frequency: number, settings: Settings, peak = 0.5, rate = 48000): Promise<number> {
  const [left] = await hear(tone(frequency, peak), settings, rate);
  let [sine, cosine] = [0, 0];
  for (let i = rate; i < left.length; i++) {
    const angle = (2 * Math.PI * frequency * i) / rate;
    sine += left[i] * Math.sin(angle);
    cosine += left[i] * Math.cos(angle);
  }
  return 20 * Math.log10((2 * Math.hypot(sine, cosine)) / (left.length - rate) / peak);
}

test.each<[Settings, { kept?: number[]; halved?: number[]; gone?: number[] }, rate?: number]>([
  [{ hp: 120 }, { kept: [500, 5000], halved: [120], gone: [15] }],
  [{ lp: 5000 }, { kept: [50, 1000], halved: [5000], gone: [20000] }],
  [{ hum: 50 }, { kept: [70, 200], gone: [50, 100, 150] }],
  [
    { hum: 60, humHarm: 0 },
    { kept: [120], gone: [60] },
  ],
  [
    { hum: 60, humHarm: 20 },
    { kept: [540], gone: [60, 480] },
  ],
  [{ notch: 3000 }, { kept: [2000, 4000], halved: [2877.6, 3127.6], gone: [3000] }],
  [
    { notch: 3000, notchQ: 100 },
    { halved: [2975.1, 3025.1], gone: [3000] },
  ],
  [{ lp: 21700 }, { halved: [21700] }],
  // Too close to the highest frequency that this graph can hold.
  [{ lp: 21700 }, { kept: [21000] }, 44100],
])('filters %o take out what they should', async (settings, { kept = [], halved = [], gone = [] }, rate) => {
  const levels = (list: number[]) => Promise.all(list.map((f) => change(f, settings, 0.5, rate)));
  for (const level of await levels(kept)) expect(Math.abs(level)).toBeLessThan(0.4);
  for (const level of await levels(halved)) expect(Math.abs(level + 3)).toBeLessThan(0.15);
  for (const level of await levels(gone)) expect(level).toBeLessThan(-25);
});

test.each([44100, 48000])('the de-esser presses down loud hiss and nothing else, at %i Hz', async (rate) => {
  for (const deess of [0.05, 1])
    for (const frequency of [100, 3000, 5000, 6000, 12000])
      expect(await change(frequency, { deess }, 0.0005, rate)).toBeCloseTo(0, 1);
  expect(await change(1000, { deess: 1 }, 0.5, rate)).toBeCloseTo(0, 1);
  const [weak, strong] = await Promise.all([0.05, 1].map((deess) => change(9000, { deess }, 0.5, rate)));
  expect(weak).toBeLessThan(-3);
  expect(strong).toBeLessThan(weak - 12);
});

test('echoes come at even times, each quieter, beside the sound as it was', async () => {
  const [left] = await hear(click, { fx: 'echo', fxAmount: 1 });
  const loudestIn = (from: number, to: number): number => {
    const part = left.subarray(from * 48000, to * 48000).map(Math.abs);
    return (part.indexOf(part.reduce((a, b) => Math.max(a, b))) + from * 48000) / 48000;
  };
  expect(left[0]).toBe(1);
  expect(left[0.35 * 48000]).toBeCloseTo(0.8);
  expect(loudestIn(0.5, 0.9)).toBeCloseTo(0.7, 3);
  expect(loudestIn(0.9, 1.2)).toBeCloseTo(1.05, 3);
  // A constant sound shows the sum of all rounds: 0.8 / (1 - 0.35) and the sound itself.
  expect((await hear(() => 0.1, { fx: 'echo', fxAmount: 1 }))[0][1.9 * 48000]).toBeCloseTo(0.2229, 3);
});

test('the flanger repeats in its own short time', async () => {
  const [left] = await hear(click, { fx: 'flanger', fxAmount: 1 });
  const sum = (from: number, to: number) =>
    left.subarray(from * 48, to * 48).reduce((total, sample) => total + sample);
  expect(sum(2, 4.5)).toBeCloseTo(0.7);
  expect(sum(4.5, 7.5)).toBeCloseTo(0.35);
});

test('tremolo swings between silence and the full sound five times a second', async () => {
  const [left] = await hear(() => 1, { fx: 'tremolo', fxAmount: 1 });
  for (const [second, loudness] of [
    [1, 0.5],
    [1.05, 1],
    [1.15, 0],
    [1.25, 1],
  ])
    expect(left[Math.round(second * 48000)]).toBeCloseTo(loudness, 2);
});

test('vibrato moves the sound to and fro by up to 3 ms, chorus adds two voices that do', async () => {
  // The loudness is the time, so what is heard tells from when it comes.
  const range = async (fxAmount: number) => {
    const [left] = await hear((t) => t, { fx: 'vibrato', fxAmount });
    const delays = left.map((heard, i) => i / 48000 - heard).subarray(48000);
    return [delays.reduce((a, b) => Math.min(a, b)), delays.reduce((a, b) => Math.max(a, b))];
  };
  expect(await range(0)).toEqual([expect.closeTo(0.008, 4), expect.closeTo(0.008, 4)]);
  expect(await range(1)).toEqual([expect.closeTo(0.005, 4), expect.closeTo(0.011, 4)]);
  const echoes = (await hear(click, { fx: 'chorus', fxAmount: 1 }))[0];
  const sum = (from: number, to: number) => echoes.subarray(from * 48, to * 48).reduce((a, b) => a + b);
  expect([sum(17, 23), sum(24, 30)]).toEqual([expect.closeTo(0.6, 1), expect.closeTo(0.6, 1)]);
});

test('the phaser sweeps holes through the sound', async () => {
  const [left] = await hear(tone(700), { fx: 'phaser', fxAmount: 1 });
  const peaks = Array.from({ length: 90 }, (_, i) =>
    left.subarray(4800 + i * 960, 4800 + (i + 1) * 960).reduce((a, b) => Math.max(a, b)),
  );
  expect(Math.min(...peaks)).toBeLessThan(0.1);
  expect(Math.max(...peaks)).toBeGreaterThan(0.9);
});

test.each([
  'room',
  'hall',
  'cathedral',
  'echo',
  'chorus',
  'flanger',
  'phaser',
  'tremolo',
  'megaphone',
  'none',
])('%s leaves the sound as it is without an amount', async (fx) => {
  const [left] = await hear(tone(440), { fx, fxAmount: 0 });
  const plain = Float32Array.from(left, (_, i) => tone(440)(i / 48000));
  expect(left.every((sample, i) => Math.abs(sample - plain[i]) < 1e-4)).toBe(true);
});

test('rooms ring on as long as they are large, on both sides differently, and the same in every graph', async () => {
  const knock: Sound = (t) => (t < 0.05 ? Math.sin(2 * Math.PI * 500 * t) : 0);
  const energy = (part: Float32Array) => part.reduce((sum, sample) => sum + sample ** 2, 0) / part.length;
  const tails = [];
  for (const fx of ['room', 'hall', 'cathedral']) {
    const [left, right] = await hear(knock, { fx, fxAmount: 1 });
    expect(left.subarray(4800)).not.toEqual(right.subarray(4800));
    tails.push([0.4, 1.2].map((t) => 10 * Math.log10(energy(left.subarray(t * 48000, (t + 0.1) * 48000)))));
  }
  const [room, hall, cathedral] = tails;
  expect(room[1]).toBe(-Infinity);
  expect(hall[0]).toBeGreaterThan(room[0] + 10);
  expect(cathedral[1]).toBeGreaterThan(hall[1] + 10);

  const graph = (rate: number) => new OfflineAudioContext(2, 1, rate);
  const response = _impulse(graph(48000), 'room');
  expect(_impulse(graph(48000), 'room')).toBe(response);
  expect([response.length, _impulse(graph(44100), 'room').length]).toEqual([24000, 22050]);
  expect(response.getChannelData(0)[0]).toBeCloseTo(-0.353, 3);
});

test('sound of one channel stays as loud in the rotary speaker, and moves from side to side', async () => {
  const [left, right] = await hear(() => 0.5, { fx: 'rotary', fxAmount: 0 });
  const loudest = (part: Float32Array) => part.reduce((a, b) => Math.max(a, b));
  expect([left, right].map(loudest)).toEqual([expect.closeTo(0.5, 2), expect.closeTo(0.5, 2)]);
  const [l, r] = await hear(tone(440), { fx: 'rotary', fxAmount: 1 });
  const balance = (from: number) => {
    const [a, b] = [l, r].map((side) => loudest(side.subarray(from * 48000, (from + 0.02) * 48000)));
    return a > b ? 'left' : 'right';
  };
  expect([1 / 1.3 + 0.19, 1 / 1.3 + 0.577].map(balance)).toEqual(['right', 'left']);
});
