import { expect, test, vi } from 'vitest';
import type { Bytes } from '../../common/bridge';
import { newItem } from './read-file';
import { loadPathWave, loadWaveform, pathWave, _peaksFromRaw } from './waves';

const host = vi.hoisted(() => ({ audioRaw: vi.fn<(path: string) => Promise<Bytes | null>>() }));
vi.mock('../base/bridge', () => ({ zx: host }));

test('a peak for every hundredth of a second, from silence to the loudest', () => {
  const raw = new Uint8Array(240).fill(128);
  raw[80] = 255;
  raw[239] = 0;
  expect(_peaksFromRaw(raw)).toEqual({ waveform: Float32Array.of(0, 127 / 128, 1), rate: 100 });
  expect(_peaksFromRaw(new Uint8Array(8040)).waveform).toHaveLength(100);
  expect(_peaksFromRaw(new Uint8Array(79)).waveform).toHaveLength(0);
});

test('a file is read once, however often it is asked for', async () => {
  host.audioRaw.mockResolvedValueOnce(new Uint8Array(80)).mockRejectedValue(new Error('closed'));
  const loading = [loadPathWave('/a.wav'), loadPathWave('/a.wav')];
  expect(pathWave('/a.wav')).toBeNull();
  for (const wave of await Promise.all(loading)) expect(wave?.waveform).toEqual(Float32Array.of(1));
  expect(pathWave('/a.wav')).toMatchObject({ rate: 100 });
  for (let i = 0; i < 2; i++) expect(await loadPathWave('/broken.wav')).toBeNull();
  expect(host.audioRaw).toHaveBeenCalledTimes(2);
});

test('the peaks of a film that is asked for twice at the same time are read once', async () => {
  host.audioRaw.mockReset().mockImplementation(async () => new Uint8Array(80));
  const item = newItem('/film.mp4', 'video', 'a');
  await Promise.all([loadWaveform(item), loadWaveform(item)]);
  expect(item).toMatchObject({ waveform: Float32Array.of(1), waveformRate: 100 });
  expect(host.audioRaw).toHaveBeenCalledOnce();
  await loadWaveform(item);
  expect(host.audioRaw).toHaveBeenCalledTimes(2);
});
