import { beforeEach, expect, test } from 'vitest';
import { S } from '../../../model/s';
import type { Clip, ClipTransform, MediaItem } from '../../../model/types';
import { canvasToSource, sourceToCanvas } from './place';

const film = { id: 'film', type: 'video', width: 1280, height: 720 } as MediaItem;
const digits = { x: 1030, y: 625, w: 60, h: 30 };

const near = (record: object) =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, expect.closeTo(value, 4)]));

function clipWith(transform: Partial<ClipTransform>): Clip {
  const clip = S.makeClip(film, 0, 5);
  Object.assign(clip.transform, transform);
  return clip;
}

beforeEach(() => S.newProject());

test('a rectangle on a small, turned film is found in the film, and back', () => {
  const clip = clipWith({ scale: 0.5, rotation: 90, x: 100 });
  const region = canvasToSource(digits, 90, clip, film, 1);
  expect(region).toEqual(near({ x: 0.572917, y: 0.472222, w: 0.0625, h: 0.055556, rot: 0 }));
  expect(sourceToCanvas(region, clip, film, 1)).toEqual(near({ cx: 1060, cy: 640, w: 60, h: 30, rot: 90 }));
});

test.for([
  ['mirrored', { flipH: true, x: 200 }],
  ['upside down', { flipV: true, rotation: 20 }],
  ['stretched and turned', { scaleX: 0.5, rotation: 30 }],
] as const)('also on one that is %s', ([, transform]) => {
  const clip = clipWith(transform);
  const region = canvasToSource(digits, 15, clip, film, 1);
  expect(sourceToCanvas(region, clip, film, 1)).toEqual(near({ cx: 1060, cy: 640, w: 60, h: 30, rot: 15 }));
});

test('digits stand upright in a film that is shown mirrored', () => {
  for (const flips of [{ flipH: true }, { flipV: true }])
    expect(canvasToSource(digits, 0, clipWith(flips), film, 1).rot).toBeCloseTo(0);
});

test('a compound clip and its motion take the film along', () => {
  const inner = clipWith({});
  const compound = {
    ...clipWith({ scale: 0.5 }),
    type: 'compound' as const,
    mediaId: null,
    children: [inner],
  };
  S.project.tracks = [{ ...S.makeTrack('video', ''), clips: [compound] }];
  const region = canvasToSource({ x: 1248, y: 540, w: 0, h: 0 }, 0, inner, film, 1);
  expect(region.x).toBeCloseTo(0.8);
  compound.animIn = { ...compound.animIn, type: 'slide-left', duration: 4 };
  expect(canvasToSource({ x: 1248, y: 540, w: 0, h: 0 }, 0, inner, film, 1).x).not.toBeCloseTo(0.8);
});
