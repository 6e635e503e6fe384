/*
 * Renders the listed effects with the browser's own audio engine and measures the samples: length,
 * peak, loudness and how the ends behave. The tests share the cache of finished buffers, so an
 * effect rendered by one comes back ready in the next, unless the cache is cleared first.
 */
import { expect, test } from 'vitest';
import { loudness } from '../../../tests/looks/loudness';
import type { MediaItem } from '../../model/types';
import { LIST } from './list';
import { clipOf } from './place';
import { render } from './render';
import { state } from './state';

const samplesOf = async (id: string) => (await render(id)).getChannelData(0);

test('every effect sounds, as loud as it should, and has the length that is announced', async () => {
  // The default repeats the peak that render uses for effects without one of their own.
  for (const { id, dur, peak = 0.82, loop } of LIST) {
    const buffer = await render(id);
    expect.soft(buffer.length, id).toBe(Math.ceil(dur * 48_000));
    const channels = [buffer.getChannelData(0), buffer.getChannelData(1)];
    const loudest = Math.max(...channels.map((one) => one.reduce((max, v) => Math.max(max, Math.abs(v)), 0)));
    expect.soft(loudest, id).toBeCloseTo(peak);
    // Where nothing follows, it ends without a click; backgrounds end where they begin.
    for (const one of channels)
      expect.soft(Math.abs(one.at(loop ? 0 : -1)!), id).toBeLessThanOrEqual(loop ? 0.02 : 0);
  }
  // Lengths are rounded up, and floating point can add a sample: 2.2 * 48 000 comes out just above
  // 105 600.
  expect((await render('chime')).length).toBe(105_601);
});

test('no effect drowns the others', async () => {
  for (const { id } of LIST) expect.soft(await loudness(await render(id)), id).toBeLessThan(-7);
});

test('backgrounds lie below a voice: a new clip has its loudest moment at −28 LUFS', async () => {
  for (const { id } of LIST.filter(({ loop }) => loop)) {
    const { volume } = clipOf({ id, type: 'audio', sfxId: id } as MediaItem, 0, 8);
    // The clip's volume as decibels on top of the loudness: 0.5 takes away about 6.
    const level = (await loudness(await render(id))) + 20 * Math.log10(volume);
    expect.soft(Math.abs(level + 28), id).toBeLessThan(0.3);
  }
});

test('an effect is rendered once, and would sound the same again', async () => {
  const first = await render('typing');
  expect(await render('typing')).toBe(first);
  // Forces a second rendering. Equal samples then show that the random draws depend on the id
  // alone.
  state._cache.clear();
  expect(await samplesOf('typing')).toEqual(first.getChannelData(0));
});

test('copies of a background join without a click', async () => {
  const samples = await samplesOf('fire');
  // For the first sample, at(-1) is the last one, so steps[0] is the jump where two copies meet.
  const steps = samples.map((v, i) => Math.abs(v - samples.at(i - 1)!));
  // The root mean square of the 479 steps after it, about the first 10 ms.
  const usual = Math.hypot(...steps.subarray(1, 480)) / Math.sqrt(479);
  expect(steps[0]).toBeLessThan(4 * usual);
});

// Plain objects inherit a member of this name, so a careless lookup would find something.
test('an effect that nobody knows is named', async () => {
  await expect(render('toString')).rejects.toThrow('Unknown effect toString');
});
