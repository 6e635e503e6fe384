import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../tests/films/film';
import { wave } from '../../tests/films/wave';
import { BgRemove } from '../image/cut-out/bg-remove';
import { ImgBg } from '../image/keying/img-bg';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import bar from '../preview/view/preview.html?raw';
import { Preview } from '../preview/preview';
import { AudioEng } from '../sound/audio-eng';
import { _activeAV } from './active';
import { _tick } from './clock';
import { getFrame } from './frames';
import { Playback } from './playback';

const SOUND = wave(60);

let now = 1000;

/** Opens a project like `film`, with a sound behind each of its media. */
function open(...rows: string[]): Record<string, Clip> {
  const clips = film(...rows);
  S.media = S.media.map((item): MediaItem => ({ ...item, url: SOUND }));
  Playback.cleanupUnused();
  return clips;
}

/** The players of a clip, if it has any. */
const entry = (clip: Clip) => Playback._elements.get(clip.id);
const player = (clip: Clip): HTMLMediaElement => (entry(clip)!.video ?? entry(clip)!.audioEl)!;
const isPlaying = (): boolean => document.querySelector('#btnPlay.playing') !== null;

/** Lets the clock run and the next frame be drawn. Players run by the real clock: while a test waits, they must stand. */
function pass(seconds: number): void {
  now += seconds * 1000;
  _tick();
}

const loaded = (clip: Clip): Promise<void> =>
  expect.poll(() => player(clip).readyState).toBeGreaterThanOrEqual(HTMLMediaElement.HAVE_FUTURE_DATA);

beforeEach(() => {
  document.body.innerHTML = `${bar}<div id="toast"></div>`;
  Preview.ctx = document.createElement('canvas').getContext('2d')!;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  // The test draws the frames.
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
});

afterEach(() => {
  Playback.pause();
  vi.restoreAllMocks();
});

test('the clock runs through slow frames and stops at the end, on the last picture', () => {
  const shown = vi.spyOn(Preview, 'renderFrame');
  open('audio 0-10');
  Playback.seek(9.99);
  Playback.play();
  expect([S.playhead, isPlaying()]).toEqual([0, true]);
  // People are cut out more smoothly meanwhile.
  expect(BgRemove.isPlaying).toBe(true);
  pass(0.3);
  expect(S.playhead).toBeCloseTo(0.3);
  Playback.seek(9);
  pass(0.5);
  expect(S.playhead).toBeCloseTo(9.5);
  pass(2);
  expect([S.playhead, isPlaying(), BgRemove.isPlaying]).toEqual([10, false, false]);
  expect(document.getElementById('timeFrame')!.textContent).toMatch(/299 \/ 299/);
  expect(shown.mock.lastCall![0]).toBeCloseTo(299.5 / 30);
  pass(1);
  expect(S.playhead).toBe(10);
});

test('an empty timeline stays stopped, and says why', () => {
  open('audio');
  Playback.play();
  expect(isPlaying()).toBe(false);
  expect(document.getElementById('toast')!.textContent).toContain('timeline is empty');
  Playback.seek(3);
  expect(S.playhead).toBe(0.001);
});

test.each([
  [1.2345, 1, 38],
  [1.2345, -1, 37],
  [38 / 30, 1, 39],
  [0, -1, 0],
  [9.95, 5, 300],
  [10, -1, 298],
])('from %f s a step of %i ends on frame %i', (from, frames, to) => {
  open('audio 0-10');
  Playback.seek(from);
  Playback.stepFrame(frames);
  expect(S.playhead * 30).toBeCloseTo(to);
});

test('where a film ends within a frame, the first step back shows the one before', () => {
  open('audio 0-10.02');
  Playback.seek(10.02);
  Playback.stepFrame(-1);
  expect(S.playhead * 30).toBeCloseTo(299);
});

test('a pause and a cut while the film plays meet the start of the frame, or of the clip, that is shown', () => {
  open('audio 0-2.02 2.02-9');
  Playback.play();
  for (const [time, shown] of [
    [1.05, 1 + 1 / 30],
    [2.03, 2.02],
    [3.09, 3 + 2 / 30],
  ]) {
    Playback.seek(time);
    expect(Playback.editTime()).toBeCloseTo(shown, 5);
  }
  Playback.pause();
  expect(S.playhead).toBeCloseTo(3 + 2 / 30, 5);
});

test('players stand ready before a cut, play at their speed, and rest outside their clip', async () => {
  const { A, B, C, D } = open('audio 0-2 2-4 8-9', 'video 0-3');
  Object.assign(A, { speed: 20 });
  Object.assign(B, { in: 20, speed: 2, volume: 0.5 });
  Object.assign(B.audio.filters, { fx: 'hall' });
  Object.assign(D, { freeze: true, in: 7 });
  Playback.play();
  expect([A, B, C, D].map((clip) => !!entry(clip))).toEqual([true, false, false, true]);
  pass(1.5);
  await loaded(B);
  pass(0.01);
  expect(player(B).currentTime).toBeCloseTo(20, 2);
  expect(player(B)._zxFiltKey).toContain('hall');
  expect([B, D].map((clip) => player(clip).paused)).toEqual([true, true]);
  expect(player(A).playbackRate).toBeGreaterThan(15);
  expect(player(D).currentTime).toBeCloseTo(7, 2);
  pass(0.5);
  expect([A, B].map((clip) => player(clip).paused)).toEqual([true, false]);
  expect(player(B).playbackRate).toBeCloseTo(2, 1);
  Playback.pause();
  expect(player(B).paused).toBe(true);
});

/** Waits until the clip's player is where it was sent, and draws the next frame. */
async function landed(clip: Clip): Promise<void> {
  player(clip).pause();
  await expect.poll(() => player(clip).seeking).toBe(false);
  await loaded(clip);
  pass(0);
}

/** Another film for all clips, in which a jump has just taken so many seconds. */
async function openSlow(clip: Clip, seconds: number): Promise<void> {
  S.media = S.media.map((item) => ({ ...item, url: `${SOUND}#${seconds}` }));
  Playback._entryFor(clip, S.mediaById(clip.mediaId)!);
  await loaded(clip);
  player(clip).dispatchEvent(new Event('seeking'));
  now += seconds * 1000;
  player(clip).dispatchEvent(new Event('seeked'));
}

test.each([
  ['soon', 0.3, 0.7, 0.9],
  ['earlier where jumps take long', 1.2, 1.8, 2.5],
  ['not too early after a disk had to wake up', 60, 3, 4.1],
])('the next player is made ready %s', async (_name, jump, ready, notYet) => {
  const { A, B } = open('audio 0-9 9-20');
  await openSlow(A, jump);
  Playback.play();
  const isOpen = [];
  for (const left of [notYet, ready]) {
    Playback.seek(9 - left);
    pass(0);
    await landed(A);
    isOpen.push(!!entry(B));
  }
  expect(isOpen).toEqual([false, true]);
});

test('where jumps take long, players are sent one after the other', async () => {
  const { A, B, C } = open('audio 0-9 9-9.1 9.1-20');
  await openSlow(A, 1.8);
  Playback.play();
  Playback.seek(7);
  const areOpen = [];
  for (const clip of [A, B]) {
    pass(0);
    areOpen.push([B, C].map((next) => !!entry(next)));
    await landed(clip);
  }
  expect([...areOpen, !!entry(C)]).toEqual([[false, false], [true, false], true]);
});

test.each<[string, () => void, { rate: number }]>([
  ['hurries when its clip begins', () => pass(0.51), { rate: 3 }],
  ['jumps when the user has gone there', () => Playback.seek(9.01), { rate: 1 }],
])('a player that comes late %s, and is heard once it is with the clock', async (_name, go, { rate }) => {
  const { A, B } = open('audio 0-9 9-20');
  B.in = 20;
  Playback.seek(8.5);
  Playback.play();
  await Promise.all([A, B].map(loaded));
  const late = player(B);
  const letSound = vi.spyOn(AudioEng, 'letSound');
  const isHeard = () => letSound.mock.calls.findLast(([one]) => one === late)?.[1];
  const seeking = vi.spyOn(late, 'seeking', 'get').mockReturnValue(true);
  go();
  pass(0);
  pass(1);
  seeking.mockRestore();
  await landed(B);
  expect([late.playbackRate, isHeard()]).toEqual([rate, false]);
  late.currentTime = 21.01;
  await landed(B);
  expect([late.playbackRate, isHeard()]).toEqual([expect.closeTo(1, 1), true]);
});

test.each([
  [1, 0.1, 1.8],
  [4, 0.04, 4.06],
])('at speed %i a player that starts %f s late catches up without a jump', async (speed, late, rate) => {
  const { A } = open('audio 0-5');
  A.speed = speed;
  Playback._entryFor(A, S.mediaById('audio')!);
  await loaded(A);
  vi.spyOn(player(A), 'play').mockResolvedValue();
  Playback.play();
  pass(late);
  expect([player(A).seeking, player(A).playbackRate]).toEqual([false, expect.closeTo(rate, 1)]);
});

test('a player that lands late jumps ahead of the clock, and waits for it there', async () => {
  const { A } = open('audio 0-20');
  A.speed = 2;
  Playback.play();
  await loaded(A);
  const landed = () => expect.poll(() => player(A).seeking).toBe(false);
  const playsAfter = (seconds: number): boolean => {
    pass(seconds);
    return !player(A).paused;
  };
  Playback.seek(5);
  expect(playsAfter(0)).toBe(true);
  player(A).pause();
  await landed();
  expect(playsAfter(0.5)).toBe(false);
  expect(player(A).currentTime / 2 - S.playhead).toBeGreaterThan(0.4);
  await landed();
  expect([playsAfter(0.3), playsAfter(0.3)]).toEqual([false, true]);
});

test('one player plays on over a cut, unless the film or its sound changes there', async () => {
  const { A, B, C, D, E } = open('audio 0-2 2-4 4-6 6-8 8-10');
  Object.assign(B, { in: 2 });
  Object.assign(C, { in: 4, volume: 0.5 });
  Object.assign(D, { in: 6, volume: 0.5 });
  Object.assign(D.audio.filters, { hp: 100 });
  Object.assign(E, { ...structuredClone(D), id: E.id, start: 8, in: 9 });
  Playback.play();
  const first = player(A);
  const playing = [];
  for (const clip of [B, C, D, E]) {
    pass(1.6);
    const old = player([A, B, C, D][playing.length]);
    old.pause();
    await loaded(clip);
    await expect.poll(() => old.seeking).toBe(false);
    pass(0.4);
    playing.push(player(clip) === old);
    expect(player(clip).paused).toBe(false);
  }
  expect(playing).toEqual([true, false, false, false]);
  expect([player(A) === first, player(A).paused]).toEqual([false, true]);
});

test('a clip that is divided while it plays, or made whole again, plays on with its player', async () => {
  const { A, B } = open('audio 0-20 20-21');
  const [{ clips }] = S.project.tracks;
  // So slow that the standing player is still where the clock is.
  Object.assign(A, { speed: 0.0625 });
  Playback.play();
  const playing = player(A);
  playing.pause();
  await loaded(A);
  pass(0.5);
  Object.assign(B, { speed: 0.0625, start: 0.5, duration: 19.5, in: 0.5 * 0.0625 });
  A.duration = 0.5;
  Playback.cleanupUnused();
  pass(0);
  expect(player(B)).toBe(playing);
  clips.pop();
  A.duration = 20;
  Playback.cleanupUnused();
  pass(0);
  expect([player(A) === playing, playing.paused]).toEqual([true, false]);
});

test('a transition plays on silently in the clip that has ended, up to its last picture', async () => {
  const { A, B } = open('video 0-2 2-4');
  A.transition = { type: 'fade', duration: 1 };
  Object.assign(A, { in: 57 });
  Playback.seek(1.98);
  Playback.play();
  player(A).pause();
  await Promise.all([A, B].map(loaded));
  const setGain = vi.spyOn(AudioEng, 'setElementGain');
  pass(0.04);
  expect([A, B].map((clip) => player(clip).paused)).toEqual([false, false]);
  expect(setGain).toHaveBeenLastCalledWith(player(A), 0);
  A.in = 58;
  const timeOfA = (): number => {
    pass(0);
    return player(A).currentTime;
  };
  await expect.poll(timeOfA).toBeCloseTo(59.999, 2);
  expect([A, B].map((clip) => player(clip).paused)).toEqual([true, false]);
});

test('clips inside a compound clip play when they are seen, with its loudness', () => {
  const { A, B, C } = open('video 1-5', 'video', 'audio 20-22 22-30');
  Object.assign(A, { children: [B, C], in: 21, volume: 0.5, mediaId: null });
  S.project.tracks[2].clips = [];
  const active = (time: number) => _activeAV(time).map(({ clip }) => [clip.id, clip.volume]);
  expect([0.5, 1.5, 2.5, 5].map(active)).toEqual([[], [[B.id, 0.5]], [[C.id, 0.5]], []]);
});

test('players are made anew for another file, and let go with their clip', async () => {
  const { A, B, C } = open('video 0-5 5-9', 'audio 0-5');
  const make = (clip: Clip) => Playback._entryFor(clip, S.mediaById(clip.mediaId)!);
  // The files' own time begins at second 2.
  for (const id of ['video', 'audio']) S.mediaById(id)!.start = 2;
  const first = make(A);
  expect([first.off, make(C).aOff]).toEqual([-2, -2]);
  const old = first.video!;
  expect(make(A)).toBe(first);
  expect(make(B).video).not.toBe(old);

  Object.assign(A.audio, { denoise: true, denoisePath: '/clean.wav', denoiseOff: 3 });
  const clean = make(A);
  expect([old.hasAttribute('src'), first.video]).toEqual([false, null]);
  expect([clean.video!.muted, clean.aOff]).toEqual([true, 3]);
  await expect.poll(() => clean.audioEl!.src).toContain('clean.wav');
  Object.assign(A, { reversed: true, reverse: { path: '/back.mp4', srcIn: 0, srcDur: 5 } });
  const back = make(A);
  Object.assign(C, { reversed: true, reverse: { path: '/back.m4a', srcIn: 0, srcDur: 5 } });
  expect([back.off, make(C).aOff]).toEqual([0, 0]);
  await expect.poll(() => back.video!.src).toContain('back.mp4');

  for (const id of ['video', 'audio']) Playback.forgetMedia(id);
  expect(Playback._elements.size).toBe(0);
  make(A);
  make(B);
  S.project.tracks[0].clips = [B];
  Playback.cleanupUnused();
  expect([...Playback._elements.keys()]).toEqual([B.id]);
});

test('the last frame stays while a film opens, but one that never does holds up the others only so long', async () => {
  const { B } = open('video 0-9', 'video 0-9');
  const [film, below] = S.project.tracks;
  S.project.tracks = [film];
  const never = URL.createObjectURL(new MediaSource());
  const picture = document.createElement('canvas').toDataURL();
  S.media = S.media.map((item) => ({ ...item, url: item.type === 'image' ? picture : never }));
  const g = Preview.ctx;
  const red = () => g.getImageData(9, 9, 1, 1).data[0];
  g.fillStyle = 'red';
  g.fillRect(0, 0, 99, 99);
  const isTold = () => !document.getElementById('pictureLoading')!.hidden;
  const seen = [0, 1500, 1000].map((milliseconds) => {
    now += milliseconds;
    Playback.renderNow();
    return [red(), isTold()];
  });
  expect(seen).toEqual([
    [255, false],
    [255, false],
    [255, true],
  ]);
  Object.assign(B, { type: 'image', mediaId: 'image' });
  S.project.tracks = [film, below];
  await expect
    .poll(() => {
      Playback.renderNow();
      return [red(), isTold()];
    })
    .toEqual([0, true]);
});

test('a film whose disk was taken out is not drawn: nothing could be read from the surface any more', async () => {
  const { A } = open('video 0-10');
  const shown = () => getFrame(A, S.mediaById(A.mediaId)!, 0);
  shown();
  await loaded(A);
  const video = shown() as HTMLVideoElement;
  expect(video).toBe(player(A));
  vi.spyOn(video, 'error', 'get').mockReturnValue({ code: MediaError.MEDIA_ERR_NETWORK } as MediaError);
  expect(shown()).toBeNull();
});

test('the sound stands where the playhead rests, so that playing starts with it', async () => {
  const { A } = open('audio 0-30');
  const setGain = vi.spyOn(AudioEng, 'setElementGain');
  Object.assign(A.audio, { fadeIn: 20 });
  Playback.seek(10);
  await expect.poll(() => entry(A) && player(A).currentTime).toBeCloseTo(10, 2);
  expect(setGain).toHaveBeenLastCalledWith(player(A), 0.5);
});

test('an edit that leaves the playhead behind the film takes it to the end, once nothing is in the hand', () => {
  open('audio 0-10 10-30');
  Playback.init();
  Playback.seek(25);
  S.beginGesture();
  S.edit(() => S.project.tracks.at(-1)!.clips.pop());
  expect(S.playhead).toBe(25);
  S.endGesture();
  expect(S.playhead).toBe(10);
});

test('with the film that had become shorter the playhead comes back, unless it was moved', () => {
  open('audio 0-10 10-30');
  Playback.init();
  const shorten = () => S.edit(() => S.project.tracks.at(-1)!.clips.pop());
  const after = (...steps: (() => unknown)[]): number[] =>
    steps.map((step) => {
      step();
      return S.playhead;
    });
  const renewHistory = () => S.replaceInHistory('"volume":1', '"volume":0.5');
  Playback.seek(25);
  expect(after(shorten, shorten, S.undo, S.undo, S.redo, S.undo)).toEqual([10, 0, 10, 25, 10, 25]);
  expect(after(shorten, renewHistory, S.undo)).toEqual([10, 10, 25]);
  expect(after(shorten, () => Playback.seek(4), S.undo)).toEqual([10, 4, 4]);
  Playback.seek(25);
  Playback.play();
  pass(0.01);
  // At the beginning of the frame that was shown.
  expect(after(shorten, () => pass(0.01), S.undo)).toEqual([10, 10, 25]);
});

test('another project stands still, with players of its own', () => {
  const { A } = open('audio 0-30');
  Playback.init();
  S.emit('project');
  Playback.play();
  const old = player(A);
  S.project = { ...S.project };
  S.emit('project');
  expect([isPlaying(), old.hasAttribute('src'), entry(A)]).toEqual([false, false, undefined]);
});

test('a file that was made anew elsewhere is opened anew, and its background cut out again', () => {
  const { A } = open('audio 0-30');
  Playback.init();
  Playback.play();
  const old = player(A);
  ImgBg._cache.set(A.id, { key: '', picture: null });
  for (const listener of Media.onRenew) listener(S.mediaById(A.mediaId)!);
  expect([old.hasAttribute('src'), entry(A), ImgBg._cache.size]).toEqual([false, undefined, 0]);
});

test('the file of a missing clip is looked for whenever the clip is shown after a while', async () => {
  const { A } = open('video 0-30');
  const media = Object.assign(S.mediaById('video')!, { missing: true, url: '' });
  const look = vi.fn<() => void>();
  Media.onBroken = [look];
  for (const times of [1, 1, 2]) {
    Playback._entryFor(A, media);
    await expect.poll(() => look.mock.calls.length).toBe(times);
    now += 2000;
  }
});

test('a long film keeps the players that were used last', () => {
  open(`video ${Array.from({ length: 40 }, (_, i) => `${i}-${i + 1}`).join(' ')}`);
  const { clips } = S.project.tracks[0];
  const use = (clip: Clip) => Playback._entryFor(clip, S.mediaById('video')!);
  // All of one moment stay, however many.
  clips.slice(0, 35).forEach(use);
  expect(Playback._elements.size).toBe(35);
  now += 6000;
  use(clips[0]);
  use(clips[39]);
  const kept = clips.filter(entry).map((clip) => clips.indexOf(clip));
  expect([kept.length, ...kept.slice(0, 2), kept.at(-1)]).toEqual([30, 0, 7, 39]);
});
