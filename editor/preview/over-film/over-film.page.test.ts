import { afterAll, beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../preview';
import type { Ctx, FrameProvider } from '../types';

const [width, height] = [192, 108];
const frameIn = (matrix: VideoMatrixCoefficients, codedWidth = width): VideoFrame =>
  new VideoFrame(new Uint8Array((codedWidth * height * 3) / 2), {
    format: 'I420',
    codedWidth,
    codedHeight: height,
    displayWidth: width,
    displayHeight: height,
    timestamp: 0,
    colorSpace: { matrix, primaries: 'bt709', transfer: 'bt709', fullRange: false },
  });
const frames = { hd: frameIn('bt709'), old: frameIn('smpte170m'), narrow: frameIn('bt709', 144) };
afterAll(() => Object.values(frames).forEach((frame) => frame.close()));

const red = new Image();
red.src = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"><rect width="16" height="9" fill="red"/></svg>`;

let film: Clip;
let title: Clip;
let g: Ctx;
let picture: VideoFrame;
const provider: FrameProvider = { getFrame: (clip) => (clip === film ? picture : red) };

beforeEach(async () => {
  await red.decode();
  S.newProject();
  S.media = [
    { id: 'film', type: 'video', path: '/film.mp4' },
    { id: 'title', type: 'image', path: '/title.png' },
  ] as typeof S.media;
  film = S.makeClip(S.media[0], 0, 2);
  title = S.makeClip(S.media[1], 0, 1);
  title.transform.scale = 0.5;
  S.project.tracks = [title, film].map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
  g = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
  picture = frames.hd;
});

const alphaAt = (x: number, y: number): number => g.getImageData(x, y, 1, 1).data[3];

test('a film that is shown as it is stays apart from what lies over it, which is drawn when it changes', () => {
  const first = Preview.renderOverFilm(0.2, provider, g)!;
  expect(first.films).toEqual([{ picture: frames.hd, opacity: 1, tones: [] }]);
  expect([alphaAt(5, 5), alphaAt(96, 54)]).toEqual([0, 255]);

  g.reset();
  expect(Preview.renderOverFilm(0.4, provider, g, first.look)).toEqual(first);
  expect(alphaAt(96, 54)).toBe(0);
  title.transform.x = 480;
  Preview.renderOverFilm(0.4, provider, g, first.look);
  expect([alphaAt(60, 54), alphaAt(130, 54)]).toEqual([0, 255]);
  expect(Preview.renderOverFilm(1.5, provider, g, first.look)!.look).not.toBe(first.look);
  expect(alphaAt(130, 54)).toBe(0);
});

test.each<[string, () => unknown]>([
  ['is moved', () => (film.transform.x = 1)],
  ['is mirrored', () => (film.transform.flipH = true)],
  ['has a filter that only surfaces know', () => (film.effects.hue = 20)],
  ['is changed pixel by pixel', () => (film.mask.type = 'rect')],
  ['has the colours of old television', () => (picture = frames.old)],
  ['has pixels that are not square', () => (picture = frames.narrow)],
  ['is larger than the frame that is made', () => (g.canvas.width = 96)],
  ['is mixed with what lies over it', () => (title.blend = 'multiply')],
  ['is hidden by a censor', () => (title.type = 'censor')],
])('a film that %s is drawn', (_, change) => {
  change();
  expect(Preview.renderOverFilm(0.2, provider, g)).toBeNull();
});
