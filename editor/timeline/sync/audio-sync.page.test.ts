/*
 * Tests how clips are lined up by a clap that their computed files share, up to the moved clips,
 * the message, the playhead and undo. `open` gives the clips of a small film their files, `read`
 * answers for the host with noise and a clap at a known second, and `sync` selects clips and waits
 * for the result. The clip selected first is the reference to which the others move. Some tests
 * change the film while a sound is being read, since the user can do so too.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { _rng } from '../../sound/filters/random';
import { _splitClipAt } from '../cutting/cut';
import { AudioSync } from './audio-sync';
import { _zrodlo } from './clip-sound';
import { RATE } from './match';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const seek = vi.spyOn(Playback, 'seek').mockImplementation(() => {});
const host = vi.spyOn(zx, 'audioPcm');
const said = () => toast.mock.lastCall;

/** The seconds of each file at which the same clap is heard; "other" has another one, and "quiet" none. */
const CLAPS: Record<string, number> = { a: 8, b: 5.5, c: 3.25, other: 4, quiet: Infinity };

/** As the host reads a file, but at an odd place in memory and with a piece of a sample at the end. */
async function read(path: string, { ss = 0, t = 0 } = {}) {
  const rate = RATE;
  // Each path gives another seed, so the noise of two files doesn't match, while the clap is the
  // same in all but "other".
  const noise = _rng(path.length + path.charCodeAt(0));
  const clap = _rng(path === 'other' ? 2 : 1);
  const samples = Float32Array.from({ length: t * rate }, () => 0.01 * (2 * noise() - 1));
  // Infinity for "quiet", which ends the loop below before its first step. For "a", read from
  // second 0, it is 8 × rate.
  const begin = Math.round((CLAPS[path] - ss) * rate);
  for (let i = 0; i < 400 && begin + i < samples.length; i++)
    samples[begin + i] += 0.5 * (2 * clap() - 1) * Math.exp(-i / 80);
  // The samples begin at byte 1, which isn't a multiple of four, and three bytes are left over
  // behind the last one. Whoever reads them has to copy them and cut off the rest.
  const bytes = new Uint8Array(samples.byteLength + 4);
  bytes.set(new Uint8Array(samples.buffer), 1);
  return bytes.subarray(1);
}

/** Like `film`; every clip plays a file of its own, in the order of `paths`. */
function open(rows: string[], ...paths: string[]): Record<string, Clip> {
  const clips = film(...rows);
  const [video] = S.media;
  S.media = Object.keys(CLAPS).map((path): MediaItem => ({ ...video, id: path, path }));
  for (const [i, clip] of Object.values(clips).entries()) clip.mediaId = paths[i] ?? null;
  return clips;
}

async function sync(...clips: Clip[]): Promise<void> {
  // The order counts: the first id becomes the reference.
  S.select(clips.map(({ id }) => id));
  await AudioSync.syncSelected();
}

beforeEach(() => {
  // Forgets the calls of earlier tests, so that `lastCall` can't come from one of them.
  vi.clearAllMocks();
  host.mockImplementation(read);
});

test('the clap of all cameras comes at the same time, in one undo step', async () => {
  const before = ['video 10-20 20-30', 'video 0-6', 'audio'];
  const { A, B, C } = open(before, 'a', 'b', 'c');
  // A plays from second 5, so its clap at 8 is heard at 10 + 8 − 5 = 13 s. B has it 5.5 s after
  // its start and must begin at 7.5; C, played from second 1, has it after 2.25 s and must begin
  // at 10.75.
  A.in = 5;
  C.in = 1;
  await sync(A, B, C);
  // The clap comes at 13 s. B leaves the track where it would lie on A, and C keeps its own.
  expect(written()).toEqual(['video 10-20', 'video 7.5-17.5', 'video 10.75-16.75', 'audio']);
  expect(S.project.tracks[1].name).toBe('Video 3');
  // The playhead goes 0.6 s before the clap, so that it is heard on playing.
  expect(seek.mock.lastCall![0]).toBeCloseTo(12.4, 2);
  expect(said()).toEqual([
    expect.stringContaining('🔗 Synced 2 — shift: −12.500 s, +10.750 s. The playhead'),
    false,
  ]);
  S.undo();
  expect(written()).toEqual(before);
});

test('what belongs to a clip moves along, and nothing begins before the film', async () => {
  const rows = ['text 1-2', 'video 1-9', 'video 4-13', 'audio 1-9 12-20', 'audio 4-13'];
  const { A, B, C, D, F } = open(rows, '', 'c', 'a', 'c', 'other', 'a');
  for (const sound of [D, F]) sound.audioOnly = true;
  for (const video of [B, C]) video.detached = true;
  A.groupId = B.groupId = 'group';
  I18N.lang = 'pl';
  // C would have to begin at 4.25 − 8 = −3.75, so all that takes part moves 3.75 s later: C to 0,
  // B and its title from 1 to 4.75. The sound D would then run into 12-20, which belongs to
  // neither clip and stays, so D gets another track.
  await sync(B, C);
  // The clap came at 4.25 s, 8 s after the start of its other film.
  expect(written()).toEqual([
    'text 4.75-5.75',
    'video 4.75-12.75',
    'video 0-9',
    'audio 12-20',
    'audio 4.75-12.75',
    'audio 0-9',
  ]);
  expect(seek.mock.lastCall![0]).toBeCloseTo(7.4, 2);
  // The message gives the shift against the reference, from 4 to −3.75, with the comma of the
  // chosen language.
  expect(said()![0]).toContain('−7,750 s');
});

test('clips that can not be compared stay, and the user is told why', async () => {
  const { A, B, C, D, E } = open(
    ['video 0-9', 'video 0-9', 'video 0-9', 'video 0-9', 'text 0-3', 'video 0-9'],
    'a',
    'b',
    'quiet',
    'a',
  );
  B.speed = 1.5;
  await sync(A, E);
  expect(said()).toEqual([expect.stringContaining('Select at least two clips'), true]);
  await sync(B, A);
  expect(said()).toEqual(["The first selected clip can't be the reference: changed speed", true]);
  await sync(A, B, D);
  expect(said()).toEqual(['Nothing to sync (changed speed, same file as the reference)', true]);
  await sync(A, C, B);
  expect(said()).toEqual([expect.stringContaining('No shared sound found'), true]);
  // Only the next read fails; after it `read` answers again.
  host.mockRejectedValueOnce(new Error('gone'));
  await sync(A, C);
  expect(said()).toEqual(["Could not read the clip's sound", true]);
  // None of the refused attempts may leave an undo step.
  expect(S._undo).toHaveLength(0);
});

test('a clap that only one camera heard leaves a doubt', async () => {
  const { A, B } = open(['video 0-9', 'video 0-9'], 'a', 'other');
  // The claps differ in their noise but both begin suddenly, so a shift of 8 − 4 = 4 s is still
  // found, marked as uncertain.
  await sync(A, B);
  expect(said()).toEqual([expect.stringMatching(/\+4\.00\d s ⚠\. .*Uncertain result/), true]);
});

test('clips that were trimmed, moved or deleted meanwhile are lined up as they are now', async () => {
  const { A, B, C } = open(['video 10-20', 'video 0-6', 'video 0-6'], 'a', 'b', 'c');
  // Changes the clips during the first read. The clap of A is then at 12 + 8 − 2 = 18 s, and B,
  // with 4.5 s before its clap, must begin at 13.5. C is gone and must not come back.
  host.mockImplementationOnce(async (...args) => {
    Object.assign(A, { start: 12, in: 2, duration: 8 });
    Object.assign(B, { start: 3, in: 1, duration: 5 });
    S.project.tracks[2].clips = [];
    return read(...args);
  });
  await sync(A, B, C);
  expect(written()).toEqual(['video 12-20', 'video 13.5-18.5', 'video', 'audio']);

  // Here another film is opened during the read, so the clips waited for are no longer in the
  // project.
  host.mockImplementationOnce(async (...args) => {
    open(['video 0-6'], 'a');
    return read(...args);
  });
  await sync(A, B);
  expect(S._undo).toHaveLength(0);
});

test('clips that are cut meanwhile stay whole', async () => {
  const { A, B } = open(['video 0-9', 'video 0-9'], 'c', 'a');
  // The clap of B at second 8 falls into the piece cut off at 4, yet both pieces must move
  // together. B would begin at 3.25 − 8 = −4.75, so it stays at 0 and both pieces of A move 4.75 s
  // later.
  host.mockImplementationOnce(async (...args) => {
    [A, B].forEach((clip, i) => S.edit(() => _splitClipAt(clip, S.project.tracks[i], 4)));
    return read(...args);
  });
  await sync(A, B);
  expect(written()).toEqual(['video 4.75-8.75 8.75-13.75', 'video 0-4 4-9', 'audio']);
});

test('a minute before the clip is searched too, and the file without noise when it holds all of that', () => {
  const { A } = open(['video 0-500'], 'a');
  // Changes the same clip each time, so a duration of 9 is still set in the last call.
  const look = (changes: Partial<Clip>) => _zrodlo(Object.assign(A, changes));
  S.mediaById('a')!.duration = 1000;
  expect(look({ in: 100 })).toMatchObject({ path: 'a', w0: 40, w1: 400, off: 0 });
  expect(look({ in: 0, duration: 0.4 })).toEqual({ powod: 'krotki' });
  Object.assign(A.audio, { denoise: true, denoisePath: '/clean.wav', denoiseOff: 30, denoiseLen: 300 });
  // The file without noise holds seconds 30 to 330. The search from 95 − 60 = 35 fits into it; the
  // one from 85 − 60 = 25 below begins too early and takes the original.
  expect(look({ in: 95, duration: 9 })).toMatchObject({ path: '/clean.wav', w0: 35, off: 30 });
  expect(look({ in: 85 })).toMatchObject({ path: 'a', w0: 25, off: 0 });
});
