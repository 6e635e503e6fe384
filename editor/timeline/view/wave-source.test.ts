import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _compoundWaveFn, _ensureWave, _waveSrc, _waveVal } from './wave-source';

/** One peak for each second: 0, 0.1, 0.2 … */
const SLOPE = Float32Array.from({ length: 10 }, (_, i) => i / 10);

const item = (peaks: Float32Array | null): MediaItem =>
  ({ id: 'm', type: 'video', hasAudio: true, waveform: peaks, waveformRate: 1 }) as MediaItem;

const clipOf = (media: MediaItem, change: Partial<Clip> = {}, start = 0): Clip =>
  Object.assign(S.makeClip(media, start, 4), change);

const loudness = (clip: Clip, media: MediaItem, time: number): number =>
  _waveVal(clip, _waveSrc(clip, media)!, time);

beforeEach(() => {
  S.media = [];
});
afterEach(() => vi.restoreAllMocks());

test('a clip that plays a working file shows the peaks of the source behind it', () => {
  const media = item(SLOPE);
  const stab = { path: '', srcIn: 2, srcDur: 4 };
  const reverse = { path: '', srcIn: 1, srcDur: 6 };
  const cases: [Partial<Clip>, number][] = [
    [{}, 0.1],
    [{ stabilized: true, stab }, 0.3],
    [{ reversed: true, reverse }, 0.6],
    // Second 1 of the stabilised file is second 3 of the reversed one, which is second 1 + 6 − 3 of the source.
    [{ stabilized: true, stab, reversed: true, reverse }, 0.4],
    [{ stab, reverse }, 0.1],
  ];
  for (const [change, expected] of cases) {
    expect(loudness(clipOf(media, change), media, 1)).toBeCloseTo(expected);
  }
  expect(loudness(clipOf(media), media, 10)).toBe(0);
  expect(loudness(clipOf(media), media, -1)).toBe(0);
});

test('a bar that stands for a while shows its loudest moment', () => {
  const knock = item(new Float32Array(10).fill(0.9, 5, 6));
  const loudest = (from: number, length: number, change: Partial<Clip> = {}): number =>
    _waveVal(clipOf(knock, change), _waveSrc(clipOf(knock, change), knock)!, from, length);
  expect([loudest(2, 3), loudest(2, 4), loudest(5, 4), loudest(6, 4)]).toEqual(
    [0, 0.9, 0.9, 0].map(Math.fround),
  );
  const reverse = { path: '', srcIn: 0, srcDur: 10 };
  expect([loudest(1, 3, { reversed: true, reverse }), loudest(3, 3, { reversed: true, reverse })]).toEqual(
    [0, 0.9].map(Math.fround),
  );
  S.media = [knock];
  const compound = clipOf(knock, { type: 'compound', mediaId: null });
  const amplitude = _compoundWaveFn(Object.assign(compound, { children: [clipOf(knock, { in: 5 }, 2)] }));
  expect([amplitude(0, 1), amplitude(1, 2), amplitude(3, 1)]).toEqual([0, 0.9, 0].map(Math.fround));
});

test('without noise a clip shows its cleaned sound, once that is loaded', () => {
  const media = item(SLOPE);
  const clip = clipOf(media, { reversed: true, reverse: { path: '', srcIn: 0, srcDur: 9 } });
  Object.assign(clip.audio, { denoise: true, denoisePath: '/clean.wav', denoiseOff: 3 });
  expect(_waveSrc(clip, media)).toMatchObject({ denoised: false });
  vi.spyOn(Media, 'pathWave').mockReturnValue({ waveform: new Float32Array([0.5, 0.75]), rate: 1 });
  expect(_waveSrc(clip, media)).toMatchObject({ denoised: true });
  expect([3, 4, 2].map((time) => loudness(clip, media, time))).toEqual([0.5, 0.75, 0]);
});

test('a compound clip sounds as loud as what is heard inside it', () => {
  const media = item(new Float32Array(20).fill(0.6));
  S.media = [media];
  const compound = clipOf(media, { type: 'compound', mediaId: null });
  const at = (time: number, ...children: Clip[]): number =>
    _compoundWaveFn(Object.assign(compound, { children }))(time);
  const first = clipOf(media);
  expect(at(1, first)).toBeCloseTo(0.6);
  expect(at(3, first, clipOf(media, {}, 2))).toBeCloseTo(Math.sqrt(0.72));
  expect(at(5, first, clipOf(media, {}, 2))).toBeCloseTo(0.6);
  expect(at(4, first)).toBe(0);
  const silent = [{ volume: 0 }, { detached: true }, { freeze: true }, { children: [] }];
  expect(at(1, ...silent.map((change) => clipOf(media, change)))).toBe(0);

  first.audio.fadeIn = 2;
  first.volume = 0.5;
  expect(at(1, first)).toBeCloseTo(0.15);
});

test('peaks that cannot be loaded are asked for three times, never twice at once', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const media = item(null);
  const load = vi.spyOn(Media, 'loadWaveform').mockRejectedValue(new Error('busy'));
  for (let i = 0; i < 5; i++) await Promise.all([_ensureWave(media), _ensureWave(media)]);
  expect(load).toHaveBeenCalledTimes(3);
});
