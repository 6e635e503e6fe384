import { afterEach, expect, test, vi } from 'vitest';
import { wave } from '../../tests/films/wave';
import { AudioEng } from './audio-eng';
import type { Route } from './filters/route';

afterEach(() => {
  vi.restoreAllMocks();
});

/** A sound of one channel is as loud on both sides. */
const level = () => Math.min(AudioEng.peak(AudioEng.anL), AudioEng.peak(AudioEng.anR));

test('a player is heard at its own loudness, in silence while the film is muted or stands, and not once it is taken out', async () => {
  expect(AudioEng.peak(AudioEng.anL)).toBe(0);
  const player = new Audio(wave(60, 0.8));
  AudioEng.attach(player);
  AudioEng.setElementGain(player, 0.5);
  // Attached again it must not sound twice.
  AudioEng.attach(player);
  await player.play();
  await expect.poll(level).toBeCloseTo(0.4, 1);
  AudioEng.setElementGain(player, 1);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.setMasterMute(true);
  await expect.poll(level).toBeLessThan(0.01);
  AudioEng.setMasterMute(false);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.letFilmSound(false);
  await expect.poll(level).toBeLessThan(0.01);
  AudioEng.letFilmSound(true);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.detach(player);
  await expect.poll(level).toBe(0);
  AudioEng.attach(player);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.detach(player);
});

test('a player stops without a click, and starts at its full loudness', async () => {
  // It gives every sample, however busy the machine is.
  const ctx = new OfflineAudioContext(1, 4800, 48_000);
  const source = new GainNode(ctx);
  const steady = new ConstantSourceNode(ctx);
  steady.connect(source);
  steady.start();
  const live = Object.assign(ctx, { createMediaElementSource: () => source }) as unknown as AudioContext;
  vi.spyOn(window, 'AudioContext').mockImplementation(function open() {
    return live;
  });
  vi.spyOn(console, 'warn').mockReturnValue();
  AudioEng.ctx = null;
  const player = new Audio();
  const gain = AudioEng.attach(player)!;
  AudioEng.master!.disconnect();
  gain.connect(ctx.destination);

  async function at(time: number, act: () => void): Promise<void> {
    await ctx.suspend(time);
    act();
    await ctx.resume();
  }
  void at(0.03, () => {
    AudioEng.letSound(player, false);
    steady.disconnect();
  });
  void at(0.06, () => {
    AudioEng.letSound(player, true);
    steady.connect(source);
  });
  const heard = (await ctx.startRendering()).getChannelData(0);
  AudioEng.ctx = null;
  const steps = heard.map((moment, i) => moment - (heard[i - 1] ?? 0)).filter((step) => Math.abs(step) > 0.1);
  expect([...steps]).toEqual([1, 1]);
});

test('a sound of one channel has no gap when another player joins', async () => {
  const ctx = AudioEng.ensureCtx();
  const steady = new ConstantSourceNode(ctx);
  const heard = new AnalyserNode(ctx, { fftSize: 32_768 });
  steady.connect(AudioEng.film!).connect(heard);
  steady.start();
  const moments = new Float32Array(heard.fftSize);
  const lowest = () => {
    heard.getFloatTimeDomainData(moments);
    return Math.min(...moments);
  };
  await expect.poll(lowest).toBeCloseTo(1);
  const other = new GainNode(ctx, { channelCount: 2, channelCountMode: 'explicit' });
  other.connect(AudioEng.film!);
  const joined = ctx.currentTime;
  await expect.poll(() => ctx.currentTime - joined).toBeGreaterThan(0.2);
  expect(lowest()).toBeCloseTo(1);
  steady.disconnect();
});

test("a player's filters follow their settings, and are made anew only for a change", async () => {
  const player = new Audio(wave(60, 0.8));
  AudioEng.attach(player);
  await player.play();
  const apply = (settings: object): Route => {
    AudioEng.applyElementFilters(player, { ...AudioEng.FILTERS_DEF, ...settings });
    return player._zxFilters!;
  };
  const plain = player._zxFilters;
  expect(apply({ notchQ: 3 })).toBe(plain);
  await expect.poll(level).toBeCloseTo(0.8, 1);

  // The tone has 318 Hz.
  const first = apply({ lp: 20, fx: 'tremolo' });
  await expect.poll(level).toBeLessThan(0.05);
  for (let frame = 0; frame < 60; frame++) expect(apply({ lp: 20, fx: 'tremolo' })).toBe(first);
  const stopped = new Promise((resolve) => first.stages[1].lfos[0].addEventListener('ended', resolve));
  expect(apply({ lp: 20, fx: 'tremolo', fxAmount: 0.55 })).not.toBe(first);
  await stopped;

  // What can't be built leaves the sound as it was recorded, and is tried again.
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const broken = vi.spyOn(window, 'BiquadFilterNode').mockImplementation(function fail() {
    throw new Error('No filters today');
  });
  for (let frame = 0; frame < 2; frame++) expect(apply({ lp: 30 }).stages).toHaveLength(1);
  expect(warn).toHaveBeenCalledTimes(2);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  broken.mockRestore();
  apply({ lp: 30 });
  await expect.poll(level).toBeLessThan(0.05);

  AudioEng.detach(player);
  AudioEng.attach(player);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.detach(player);
});
