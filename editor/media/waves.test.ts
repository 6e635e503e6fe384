import { expect, test, vi } from 'vitest';
import type { Bytes } from '../../common/bridge';
import { newItem } from './read-file';
import { loadPathWave, loadWaveform, pathWave } from './waves';

const host = vi.hoisted(() => ({ audioPeaks: vi.fn<(path: string) => Promise<Bytes | null>>() }));
vi.mock('../base/bridge', () => ({ zx: host }));

test('a file is read once, however often it is asked for', async () => {
  host.audioPeaks.mockResolvedValueOnce(Uint8Array.of(0, 64, 128)).mockRejectedValue(new Error('closed'));
  const loading = [loadPathWave('/a.wav'), loadPathWave('/a.wav')];
  expect(pathWave('/a.wav')).toBeNull();
  for (const wave of await Promise.all(loading)) expect(wave?.waveform).toEqual(Float32Array.of(0, 0.5, 1));
  expect(pathWave('/a.wav')).toMatchObject({ rate: 100 });
  for (let i = 0; i < 2; i++) expect(await loadPathWave('/broken.wav')).toBeNull();
  expect(host.audioPeaks).toHaveBeenCalledTimes(2);
});

test('the peaks of a film that is asked for twice at the same time are read once', async () => {
  host.audioPeaks.mockReset().mockImplementation(async () => Uint8Array.of(0, 64, 128));
  const item = newItem('/film.mp4', 'video', 'a');
  await Promise.all([loadWaveform(item), loadWaveform(item)]);
  expect(item).toMatchObject({ waveform: Float32Array.of(0, 0.5, 1), waveformRate: 100 });
  expect(host.audioPeaks).toHaveBeenCalledOnce();
  await loadWaveform(item);
  expect(host.audioPeaks).toHaveBeenCalledTimes(2);
});
