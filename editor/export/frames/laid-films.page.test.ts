import { afterAll, beforeEach, expect, test } from 'vitest';
import { CopiedPicture } from '../../media/seqdec/copied';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Ctx, Drawable } from '../../preview/types';
import { drawnFrames } from './send-frames';

const [width, height] = [192, 108];
const SIDE = 12;

/** Squares of all kinds of colours, also of some that no screen shows. */
function colourful(seed: number): VideoFrame {
  const planes = new Uint8Array((width * height * 3) / 2);
  const place = (x: number, y: number, side: number) =>
    Math.floor(y / side) * (width / SIDE) + Math.floor(x / side) + seed;
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) planes[y * width + x] = 16 + ((place(x, y, SIDE) * 37) % 240);
  for (let y = 0; y < height / 2; y++) {
    for (let x = 0; x < width / 2; x++) {
      const at = width * height + (y * width) / 2 + x;
      planes[at] = 60 + ((place(x, y, SIDE / 2) * 29) % 140);
      planes[at + (width * height) / 4] = 60 + ((place(x, y, SIDE / 2) * 53) % 140);
    }
  }
  const colorSpace = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: false } as const;
  return new VideoFrame(planes, {
    format: 'I420',
    codedWidth: width,
    codedHeight: height,
    timestamp: 0,
    colorSpace,
  });
}

const pictures = new Map([0, 5, 11].map((seed) => [`film ${seed}`, colourful(seed)]));
afterAll(() => pictures.forEach((picture) => picture.close()));
const getFrame = ({ mediaId }: Clip) => pictures.get(mediaId!)!;

/** In the colours that the page draws films with. */
async function drawable(frame: VideoFrame): Promise<Drawable> {
  const copied = new CopiedPicture();
  await copied.keep(frame);
  return copied.of(frame);
}

let below: Clip;
let first: Clip;
let second: Clip;
beforeEach(() => {
  S.newProject();
  S.media = [...pictures.keys()].map((id) => ({ id, type: 'video', path: '/film.mp4' })) as typeof S.media;
  below = S.makeClip(S.media[0], 0, 4);
  first = S.makeClip(S.media[1], 0, 2);
  second = S.makeClip(S.media[2], 2, 2);
  const tracks = [[first, second], [below]];
  S.project.tracks = tracks.map((clips) => ({ ...S.makeTrack('video', ''), clips }));
});

const addTrack = (type: Clip['type'], ...clips: Partial<Clip>[]) =>
  S.project.tracks.unshift({
    ...S.makeTrack('video', ''),
    clips: clips.map((clip) => ({ ...S.makeClip(null, 0, 1), type, ...clip })),
  });

const surface = (): Ctx =>
  Object.assign(document.createElement('canvas'), { width, height }).getContext('2d', {
    willReadFrequently: true,
  })!;

/** Made by the frame workers. */
async function laid(time: number): Promise<Ctx> {
  const g = surface();
  const { films } = Preview.renderOverFilm(time, { getFrame }, g)!;
  let made: VideoFrame;
  const frames = drawnFrames({ width, height }, (frame) => (made = frame));
  frames.add(0, { surface: g.canvas, films });
  await frames.finish();
  frames.stop();
  const shown = surface();
  shown.drawImage(await drawable(made!), 0, 0);
  made!.close();
  return shown;
}

/** The largest difference in the middle of the squares. */
async function difference(time: number): Promise<number> {
  const drawn = surface();
  const copies = new Map<VideoFrame, Drawable>();
  for (const picture of pictures.values()) copies.set(picture, await drawable(picture));
  Preview.renderFrame(time, { getFrame: (clip) => copies.get(getFrame(clip))! }, drawn);
  const made = await laid(time);
  const differences: number[] = [];
  for (let y = SIDE / 2; y < height; y += SIDE) {
    for (let x = SIDE / 2; x < width; x += SIDE) {
      const [a, b] = [drawn, made].map((g) => g.getImageData(x, y, 1, 1).data);
      differences.push(...a.map((value, i) => Math.abs(value - b[i])));
    }
  }
  return Math.max(...differences);
}

test.each<[string, number, () => unknown]>([
  [
    'brightness, contrast and saturation',
    1,
    () => Object.assign(first.effects, { brightness: 1.1, contrast: 1.1, saturate: 1.2 }),
  ],
  [
    'a strong preset that is changed further',
    1,
    () => Object.assign(first.effects, { preset: 'comic', saturate: 0.8 }),
  ],
  ['a pale preset', 1, () => Object.assign(first.effects, { contrast: 0.7, saturate: 0.3 })],
  ['a fade over another film', 0.5, () => (first.videoFade.in = 1)],
  ['a fade from black', 0.5, () => ((first.videoFade.in = 1), (S.project.tracks[1].clips = []))],
  [
    'a crossfade through which another film shines',
    2.5,
    () => Object.assign(first, { transition: { type: 'fade', duration: 1 } }),
  ],
  [
    'a crossfade of a film with a filter',
    2.3,
    () => {
      first.transition = { type: 'fade', duration: 1 };
      second.effects.saturate = 1.6;
      S.project.tracks[1].clips = [];
    },
  ],
])('the frame workers make %s like the preview', async (_, time, change) => {
  change();
  expect(await difference(time)).toBeLessThanOrEqual(4);
});

test.each<[string, () => unknown]>([
  ['in another way than by a crossfade', () => (first.transition.type = 'wipe')],
  ['with a blend mode', () => (second.blend = 'screen')],
  ['with a censor on it', () => addTrack('censor', { start: 0, duration: 2 })],
  [
    'below texts that do so too',
    () =>
      addTrack('text', { start: 0, duration: 2, transition: first.transition }, { start: 2, duration: 2 }),
  ],
])('the page draws a film that gives way to another %s', (_, change) => {
  first.transition = { type: 'fade', duration: 1 };
  const draw = () => Preview.renderOverFilm(2.5, { getFrame }, surface());
  expect(draw()).not.toBeNull();
  change();
  expect(draw()).toBeNull();
});
