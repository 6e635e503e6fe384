import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { callInPage, loadScript } from '../../bench/page/run-in-editor';
import { openEditor, type OpenEditor } from '../editor';
import { makeFilm, PICTURE } from '../films/make-film';
import type * as Mixer from '../page/mix';

let editor: OpenEditor;
beforeAll(async () => {
  editor = await openEditor();
  await loadScript(editor.page, '../../tests/page/mix');
});
afterAll(() => editor?.close());

const make = (name: string, args: string) => makeFilm(join(editor.folder, name), args);
const mix = (...args: Parameters<typeof Mixer.mix>) =>
  callInPage<Awaited<ReturnType<typeof Mixer.mix>>>(editor.page, 'mix', ...args);
const heard = (...args: Parameters<typeof Mixer.heard>) =>
  callInPage<number[]>(editor.page, 'heard', ...args);

const peakAt = async (from: number, to = from + 0.1) => Math.max(...(await heard(from, to)).map(Math.abs));
const waves = (samples: number[]) => samples.filter((sample, i) => sample >= 0 && samples[i - 1] < 0).length;
const TONE = '-f lavfi -i aevalsrc=0.5*sin(2000*PI*t):s=48000:d=';

test('every clip plays the right seconds of its source, and those that cannot be read are named', async () => {
  // As loud as the time.
  const clock = make('clock.wav', '-f lavfi -i aevalsrc=t/20:s=48000:d=18 -c:a pcm_s24le');
  const broken = join(editor.folder, 'broken.wav');
  writeFileSync(broken, 'no sound');
  const tracks = [
    [
      { file: clock, start: 8, duration: 4, in: 1, speed: 1.5 },
      { file: clock, start: 13, duration: 2, in: 4, speed: 2 },
      { file: '/gone.wav', start: 15, duration: 1 },
      { file: clock, start: 40, duration: 2 },
    ],
    [{ file: broken, start: 10, duration: 5 }],
    [
      {
        start: 16,
        duration: 3,
        in: 1.5,
        children: [
          { file: clock, start: 0, duration: 4, in: 2, speed: 2 },
          { file: clock, start: 0, duration: 1.4 },
        ],
      },
    ],
  ];
  const { progress, ...stats } = await mix(tracks, 10, 10);
  expect(stats).toEqual({
    klipow: 6,
    wMiksie: 3,
    pominiete: [
      { nazwa: '/gone.wav', powod: 'brak pliku' },
      { nazwa: broken, powod: 'plik jest uszkodzony' },
    ],
  });
  expect(progress.at(-1)).toBe(1);
  const seconds = { 0: 4, 1: 5.5, 1.99: 6.985, 2.5: 0, 3: 4, 4.5: 7, 5.5: 0, 6: 5, 8: 9, 8.49: 9.98, 8.6: 0 };
  for (const [at, source] of Object.entries(seconds))
    expect((await heard(Number(at), Number(at) + 0.001))[0] * 20, `at ${at}`).toBeCloseTo(source, 2);
});

test('knocks in a film lie where its picture has them', async () => {
  const knock = '-f lavfi -i aevalsrc=0.8*lt(mod(t\\,1)\\,0.001):s=48000:d=12';
  const film = make('knocks.mp4', `${PICTURE} ${knock} -c:a aac -b:a 256k`);
  await mix([[{ file: film, start: 0.5, duration: 9, in: 2.75 }]], 6, 3.1);
  for (const second of [6, 8]) {
    const at = 0.5 + second - 2.75 - 3.1;
    const around = await heard(at - 0.01, at + 0.01);
    const energy = around.map((sample) => sample ** 2);
    const middle = energy.reduce((sum, e, i) => sum + e * i, 0) / energy.reduce((a, b) => a + b);
    // 480 frames, and half of the knock.
    expect(Math.abs(middle - 503.5)).toBeLessThan(1.5);
  }
});

const EFFECTS = ['hall', 'echo', 'chorus', 'flanger', 'phaser', 'tremolo', 'vibrato', 'rotary'];

test.each([{ hp: 300 }, { deess: 1 }, ...EFFECTS.map((fx) => ({ fx, fxAmount: 1 }))])(
  'with %o a cut clip sounds like the whole, also where the mix is put together',
  async (filters) => {
    const tone = make('tone.wav', `${TONE}45`);
    const clip = { file: tone, start: 0, duration: 40, in: 1, filters };
    await mix([[clip]], 32);
    const places = [11.111, 30];
    const whole = await Promise.all(places.map((at) => heard(at - 0.05, at + 0.5)));
    const rest = { ...clip, start: 11.111, in: 12.111, duration: 25 };
    await mix([[{ ...clip, duration: 11.111 }, rest]], 32);
    for (const [i, at] of places.entries()) {
      const pieces = await heard(at - 0.05, at + 0.5);
      expect(Math.max(...pieces.map((sample, n) => Math.abs(sample - whole[i][n])))).toBeLessThan(0.003);
    }
  },
);

test('filters and effects are heard, and go on ringing behind their clip', async () => {
  const file = make('tone.wav', `${TONE}45`);
  const settings = [
    {},
    { hp: 5000 },
    { lp: 200 },
    { hum: 500 },
    { notch: 1000 },
    { fx: 'tremolo', fxAmount: 1 },
  ];
  const dry = settings.map((filters, i) => ({ file, start: i, duration: 0.9, in: 3, filters }));
  const wet = ['hall', 'echo'].map((fx, i) => ({
    file,
    start: 6 + 3 * i,
    duration: 0.2,
    in: 3,
    filters: { fx },
  }));
  await mix([[...dry, ...wet]], 12);
  const peaks = await Promise.all(settings.map((_, i) => peakAt(i + 0.6, i + 0.8)));
  expect(peaks).toEqual([0.5, 0.02, 0.02, 0, 0, 0.5].map((peak) => expect.closeTo(peak, 1)));
  // Five times a second there is silence.
  expect(await peakAt(5.749, 5.751)).toBeLessThan(0.01);
  expect(await peakAt(5.95, 5.99)).toBe(0);
  expect(await peakAt(6.5)).toBeGreaterThan(0.01);
  expect(await peakAt(9.4)).toBeCloseTo(0.2);
});

test('a clip without noise plays its own file while that holds what is needed, else a new one', async () => {
  const [file, denoisePath] = [
    make('tone.wav', `${TONE}45`),
    make('clean.wav', '-f lavfi -i aevalsrc=t/20|t/20:s=48000:d=9 -c:a pcm_s16le'),
  ];
  const stored = { denoise: true, denoisePath, denoiseOff: 7, denoiseLen: 9 };
  const clip = { file, start: 0, duration: 3, in: 10, audio: stored };
  await mix(
    [
      [
        clip,
        { ...clip, start: 4, in: 14 },
        { ...clip, start: 8, audio: { ...stored, denoisePath: '/gone.wav' } },
      ],
    ],
    12,
  );
  expect((await heard(1, 1.001))[0]).toBeCloseTo(4 / 20);
  const [outside, gone] = [await heard(5, 5.1), await heard(9, 9.1)];
  for (const sound of [outside, gone]) expect(Math.min(...sound)).toBeLessThan(-0.2);
});

test('a clip sounds in the preview as in the film', async () => {
  const tones = [200, 1000, 2500];
  const sound = tones.map((tone) => `0.1*sin(${tone}*2*PI*t)`).join('+');
  const file = make('tones.wav', `-f lavfi -i aevalsrc=${sound}:s=48000:d=9`);
  const filters = { hp: 800, lp: 9000 };
  await mix([[{ file, start: 0, duration: 3, speed: 2, volume: 0.5, audio: { gain: 3 }, filters }]], 3);
  const heardAs = tones.map((tone) => 2 * tone);
  const difference = await callInPage<number[]>(editor.page, 'louderInPreview', heardAs);
  // Where a busy machine makes the player jump, its new beginning sounds in all tones a little.
  for (const decibels of difference) expect(Math.abs(decibels)).toBeLessThan(2);
});

test('a song is cut at the same place in the preview as in the film', async () => {
  // Its first half takes most of the bytes, and nothing in the file tells where a second lies.
  const sound = '0.3*sin(2*PI*t*(500+100*floor(t/5)))+lt(t\\,30)*0.3*random(0)';
  const song = make('song.mp3', `-f lavfi -i aevalsrc=${sound}:s=48000:d=60 -q:a 9 -write_xing 0`);
  await mix([[{ file: song, start: 0, duration: 1, in: 47 }]], 1);
  expect(waves(await heard(0.1, 0.9)) / 0.8).toBeCloseTo(1400, -1.5);
  expect(await callInPage<number>(editor.page, 'toneAt', song, 47)).toBeCloseTo(1400, -1.5);
});

test.each(['mkv', 'mp4'])('of several sound tracks in %s, preview and film play the same', async (ending) => {
  const tracks = [500, 1000, 2000].map((tone) => `-f lavfi -i aevalsrc=0.3*sin(${tone}*2*PI*t):s=48000:d=3`);
  const marks = '-map 0 -map 1 -map 2 -map 3 -disposition:a:0 0 -disposition:a:1 default';
  const film = make(`tracks.${ending}`, `${PICTURE} ${tracks.join(' ')} ${marks} -ac:a:2 2`);
  await mix([[{ file: film, start: 0, duration: 1, in: 1 }]], 1);
  const expected = waves(await heard(0.1, 0.9)) / 0.8;
  expect(await callInPage<number>(editor.page, 'toneAt', film, 1)).toBeCloseTo(expected, -1.5);
});

test('a film that no sound file can hold is refused at once', async () => {
  await expect(mix([], 4 * 3600)).rejects.toThrow(/3 (godzin|hours|horas)/);
});
