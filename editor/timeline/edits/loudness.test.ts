import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { _analysisSource } from '../../sound/loudness';
import { _splitClipAt } from '../cutting/cut';
import { Loudness } from './loudness';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const host = vi.spyOn(zx, 'audioLevels');
const fileExists = vi.spyOn(zx, 'fileExists');
const said = () => toast.mock.lastCall;
const levels = (meanVolume: number, maxVolume: number) => ({ meanVolume, maxVolume });
const normalise = async (clips: object, mode?: 'loudness' | 'peak') => {
  S.select(Object.values(clips).map(({ id }) => id));
  await Loudness.normalizeSelected(mode);
};

beforeEach(() => {
  vi.clearAllMocks();
  fileExists.mockResolvedValue(true);
});

test.each([
  ['loudness', -30, -10, '+9.0', 2.818],
  ['loudness', -12, -0.5, '−4.0', 0.631],
  ['loudness', -70, -55, '+30.0', 31.623],
  ['peak', -30, -0.2, '−0.8', 0.912],
] as const)('%s of a clip with mean %d dB and peak %d dB', async (mode, mean, peak, db, gain) => {
  const { A } = film('video 0-5');
  A.volume = 1.3;
  host.mockResolvedValue(levels(mean, peak));
  await normalise({ A }, mode);
  expect(A).toMatchObject({ volume: 1, audio: { normalized: true, normMode: mode } });
  expect(A.audio.gain).toBeCloseTo(gain, 3);
  expect(said()![0]).toContain(`: ${db} dB`);
});

test('the corrections of several clips are one undo step, and told as a range', async () => {
  const { A, B, C, D } = film('video 0-5 5-9 9-12 12-15');
  const needed = [levels(-19.02, -9), levels(-19.05, -9), levels(-91, -91)];
  host.mockImplementation(async () => needed.shift()!);
  await normalise({ A, B, C });
  expect(said()).toEqual(['✔ Loudness evened out (clips: 2) — corrections: +3.0 dB Skipped (silence): 1.']);
  expect([S._undo.length, C.audio.normalized]).toEqual([1, undefined]);

  needed.push(levels(-19, -9), levels(-22, -9));
  // An edit in the meantime stays.
  fileExists.mockImplementationOnce(async () => {
    S.edit(() => (D.duration = 1));
    return true;
  });
  Object.assign(A.audio, { denoise: true, denoisePath: '/clean.wav' });
  I18N.lang = 'pl';
  await normalise({ A, D });
  expect(said()![0]).toContain('+3,0 … +6,0 dB');
  S.undo();
  expect([S.findClip(D.id)!.clip.duration, S.findClip(D.id)!.clip.audio.gain]).toEqual([1, 1]);
});

test('a clip that is cut meanwhile is measured whole, and as loud on both sides of the cut', async () => {
  const { A, B } = film('video 0-5 5-9');
  let C = B;
  host.mockImplementationOnce(async () => {
    C = S.edit(() => _splitClipAt(B, S.project.tracks[0], 7));
    return levels(-19, -9);
  });
  host.mockResolvedValueOnce(levels(-22, -9));
  await normalise({ A, B });
  expect(host.mock.lastCall![1]).toMatchObject({ ss: 0, t: 4 });
  expect([A, B, C].map(({ audio }) => audio.gain.toFixed(2))).toEqual(['1.41', '2.00', '2.00']);
  expect(said()![0]).toContain('clips: 2');
});

test('what is measured is what the clip plays', async () => {
  const { A } = film('video 0-5');
  Object.assign(A, { in: 12, speed: 2 });
  const plain = { path: S.mediaById('video')!.path, ss: 12, t: 10 };
  expect(await _analysisSource(A)).toEqual(plain);
  const clean = { denoise: true, denoisePath: '/clean.wav', denoiseOff: 9, denoiseLen: 16 };
  Object.assign(A.audio, clean);
  expect(await _analysisSource(A)).toEqual({ path: '/clean.wav', ss: 3, t: 10 });
  fileExists.mockRejectedValueOnce(new Error('no host'));
  expect(await _analysisSource(A)).toEqual(plain);
  A.audio.denoiseLen = 12;
  expect(await _analysisSource(A)).toEqual(plain);
});

test('without a correction there is no undo step, and the user is told why', async () => {
  const { A, B, C } = film('video 0-5 5-9', 'image 0-5');
  host.mockResolvedValue(levels(-91, -91));
  await normalise({ A });
  expect(said()).toEqual([expect.stringContaining('silent'), true]);
  // The host gives no levels of a file that it can't read.
  host.mockResolvedValue(null);
  await normalise({ A });
  expect(said()).toEqual([expect.stringContaining('Could not analyse'), true]);
  B.freeze = true;
  await normalise({ B });
  expect(said()).toEqual([expect.stringContaining('Could not analyse'), true]);
  A.detached = true;
  await normalise({ A, C });
  expect(said()).toEqual(['Select clips with sound']);
  expect([S._undo, host.mock.calls.length]).toEqual([[], 2]);
});

test('what is muted stays muted', async () => {
  const { A, B } = film('video 0-5 5-9');
  A.volume = 0;
  host.mockResolvedValue(levels(-30, -10));
  await normalise({ A, B });
  expect([A.volume, A.audio.gain, B.audio.normalized]).toEqual([0, 1, true]);
  await normalise({ A });
  expect(said()).toEqual([expect.stringContaining('silent')]);
});

test('clips get their own level back', () => {
  const { A, B, C } = film('video 0-5 5-9', 'image 0-5');
  for (const { audio } of [A, B, C]) Object.assign(audio, { gain: 2, normalized: true, normMode: 'peak' });
  S.select([A.id, C.id]);
  Loudness.resetNormalization(B);
  expect([A, B, C].map(({ audio }) => audio.gain)).toEqual([1, 2, 2]);
  expect(A.audio).toMatchObject({ normalized: false, normMode: 'peak' });
  S.select([]);
  Loudness.resetNormalization(B);
  expect(B.audio.gain).toBe(1);
});

test('clips on locked tracks stay as loud as they were', async () => {
  const { A, B } = film('video 0-5', 'video 0-5');
  S.project.tracks[0].locked = true;
  host.mockResolvedValue(levels(-30, -10));
  await normalise({ A, B });
  expect([A, B].map(({ audio }) => audio.normalized)).toEqual([undefined, true]);
  await normalise({ A });
  expect(said()).toEqual([expect.stringContaining('locked')]);
});
