import { expect, test } from 'vitest';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { Preview } from './preview';
import type { Ctx, FrameProvider } from './types';

/** A project of 1920 × 1080, drawn with a tenth of its pixels. */
const surface = (width = 192, height = 108): Ctx =>
  Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;

/** Its media are plain pictures: the id is "COLOUR WIDTH HEIGHT". */
const plain: FrameProvider = {
  mediaFor: (clip) => ({ id: clip.mediaId!, type: 'image', width: 1, height: 1 }),
  getFrame(clip) {
    const [color, width, height] = clip.mediaId!.split(' ');
    const g = surface(Number(width ?? 16), Number(height ?? 9));
    g.fillStyle = color;
    g.fillRect(0, 0, 1000, 1000);
    return g.canvas;
  },
};

/** From the bottom track to the top one. */
function film(...rows: Clip[][]): TimelineTrack[] {
  S.newProject();
  S.project.tracks = rows.map((clips) => ({ ...S.makeTrack('video', ''), clips })).toReversed();
  return S.project.tracks.toReversed();
}

function clip(picture: string, changes: Partial<Clip> = {}): Clip {
  return { ...S.makeClip({ id: picture, type: 'image' }, 0, 2), ...changes };
}

const placed = (changes: Partial<Clip['transform']>): Pick<Clip, 'transform'> => ({
  transform: { ...clip('').transform, ...changes },
});

function colorAt(g: Ctx, x: number, y: number): string {
  const [r, green, b] = g.getImageData(x, y, 1, 1).data;
  return `${r} ${green} ${b}`;
}

function frame(time = 0, g = surface()): Ctx {
  Preview.renderFrame(time, plain, g);
  return g;
}

const BLACK = '0 0 0';
const RED = '255 0 0';
const BLUE = '0 0 255';

test('tracks cover each other from the top, and hidden ones and those of sound never show', () => {
  const [below, above] = film([clip('blue')], [clip('red', { duration: 1 })]);
  expect(colorAt(frame(), 96, 54)).toBe(RED);
  expect(colorAt(frame(1), 96, 54)).toBe(BLUE);
  expect(colorAt(frame(2), 96, 54)).toBe(BLACK);
  above.hidden = true;
  expect(colorAt(frame(), 96, 54)).toBe(BLUE);
  below.type = 'audio';
  expect(colorAt(frame(), 96, 54)).toBe(BLACK);
});

test('on a surface of other proportions the frame lies in the middle, and nothing shows beside it', () => {
  film([clip('blue', placed({ scale: 3 }))], [clip('red 10 10')]);
  const g = frame(0, surface(160, 160));
  expect([10, 40, 119, 150].map((y) => colorAt(g, 80, y))).toEqual([BLACK, RED, RED, BLACK]);
  // The square picture is fitted whole into the frame: 90 × 90 of 160 × 90.
  expect([33, 36, 123, 126].map((x) => colorAt(g, x, 80))).toEqual([BLUE, RED, RED, BLUE]);
});
