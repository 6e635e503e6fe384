import { afterEach, expect, test, vi } from 'vitest';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { painters, stages } from './kinds';
import { Preview } from './preview';
import type { Ctx, FrameProvider, ImageStage } from './types';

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

test.each<[string, Partial<Clip>, number, string]>([
  ['opacity', placed({ opacity: 0.5 }), 1, '128 0 127'],
  ['a fade in', { videoFade: { in: 1, out: 0 } }, 0.25, '64 0 191'],
  ['a fade out', { videoFade: { in: 0, out: 1 } }, 1.75, '64 0 191'],
  ['only sound', { audioOnly: true }, 1, BLUE],
  ['a blend mode', { blend: 'lighter' }, 1, '255 0 255'],
])('%s lets the track below show', (_, changes, time, color) => {
  film([clip('blue')], [clip('red', changes)]);
  expect(colorAt(frame(time), 96, 54)).toBe(color);
});

test('a compound clip is composed first, then faded, blended and moved as one picture', () => {
  const compound = clip('', {
    type: 'compound',
    mediaId: null,
    start: 1,
    in: 1,
    children: [clip('red', { duration: 9 }), clip('lime', { start: 1, duration: 1 }), clip('red')],
    ...placed({ opacity: 0.5, x: 480 }),
  });
  film([clip('blue', { duration: 9 })], [compound]);
  compound.children![2].transform.x = 960;
  const colors = (time: number) => [40, 120, 180].map((x) => colorAt(frame(time), x, 54));
  expect(colors(1)).toEqual([BLUE, '0 128 127', '128 0 127']);
  expect(colors(2)).toEqual([BLUE, '128 0 127', '128 0 127']);
  // In a film of more pixels than the project has it stays as sharp as other clips.
  frame(2, surface(2560, 1440));
  expect(Preview._compCanvases.get(compound.id)).toMatchObject({ width: 2560, height: 1440 });
});

test('a layer of several drawings meets the picture below once, and a failed one does no harm', () => {
  const shadow = { enabled: true, blur: 0, x: 0, y: 0, color: '#808080' };
  film(
    [clip('#808080')],
    [clip('#808080', { blend: 'multiply', shadow, ...placed({ scale: 0.5 }) })],
    [clip('', { type: 'text', blend: 'multiply' })],
    [clip('red', placed({ scale: 0.1 }))],
  );
  painters.set('text', {
    draw(g) {
      g.save();
      g.rect(0, 0, 0, 0);
      g.clip();
      throw new Error('no text');
    },
  });
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  for (let i = 0; i < 9; i++) expect(colorAt(frame(), 70, 54)).toBe('64 64 64');
  expect(colorAt(frame(), 96, 54)).toBe(RED);
  expect(warn).toHaveBeenCalledOnce();
});

const { people } = stages;
const toRed: ImageStage = {
  actsOn: ({ bgRemove }) => bgRemove,
  change: (_, { sw, sh }) => plain.getFrame(clip(`red ${sw} ${sh}`), null!, 0),
};

test('costly stages rest in fast preview only, which copies and films never are', () => {
  film([clip('blue', { bgRemove: true })]);
  stages.people = toRed;
  const preview = surface();
  Object.assign(Preview, { canvas: preview.canvas, ctx: preview, fast: true });
  Preview.renderFrame(0, plain);
  expect(colorAt(preview, 96, 54)).toBe(BLUE);
  expect(colorAt(frame(), 96, 54)).toBe(RED);
  Preview.fast = false;
  Preview.renderFrame(0, plain);
  expect(colorAt(preview, 96, 54)).toBe(RED);
});

afterEach(() => {
  painters.clear();
  stages.people = people;
  vi.restoreAllMocks();
});

test('what a clip hides is not drawn, and what can see through it is', () => {
  const idle = { ...toRed, change: () => null };
  stages.people = idle;
  film([clip('blue')], [clip('red')]);
  S.media = [{ ...plain.mediaFor!(clip('red'))!, path: '/red.mp4' } as (typeof S.media)[0]];
  const top = S.project.tracks[0].clips[0];
  const getFrame = vi.spyOn(plain, 'getFrame');
  const asked = () => {
    getFrame.mockClear();
    frame(1);
    return new Set(getFrame.mock.calls.map(([{ mediaId }]) => mediaId)).size;
  };
  expect(asked()).toBe(1);
  const looks: Partial<Clip>[] = [
    placed({ scale: 0.99 }),
    placed({ x: 1 }),
    placed({ rotation: 1 }),
    placed({ opacity: 0.99 }),
    { blend: 'multiply' },
    { mask: { ...top.mask, type: 'circle' } },
    { bgRemove: true },
    { videoFade: { in: 1.5, out: 0 } },
  ];
  for (const look of looks) {
    S.project.tracks[0].clips = [{ ...top, ...look }];
    expect(asked(), JSON.stringify(look)).toBe(2);
  }
  S.project.tracks[0].clips = [{ ...top, ...placed({ scale: 1.2, x: 100 }) }];
  expect(asked()).toBe(1);
  stages.people = { ...idle, actsOn: () => true, keepsOpaque: true };
  expect(asked()).toBe(1);
  S.media[0].path = '/red.png';
  expect(asked()).toBe(2);
});

test('the clips of a frame are told with what they belong to', () => {
  const compound = clip('', { start: 1, duration: 1, children: [clip('red'), clip('lime', { start: 9 })] });
  const [below] = film([clip('blue', { duration: 1 }), compound], [clip('white', { start: 1 })]);
  below.clips[0].id = 'first';
  const told = (time: number) => {
    const list: [string | null, boolean][] = [];
    Preview.forEachVisual(time, (clip, _, parent) => list.push([clip.mediaId, parent === compound]));
    return list;
  };
  expect(told(0.5)).toEqual([['blue', false]]);
  expect(told(1)).toEqual([
    ['red', true],
    ['white', false],
  ]);
});

test('a clip that ends stays until the next one has taken over, and is drawn only with that one', () => {
  const ending = clip('red', { transition: { type: 'fade', duration: 1 } });
  const [below] = film([ending], [clip('blue', { start: 2.25 })]);
  const colors = (...times: number[]) => times.map((time) => colorAt(frame(time), 96, 54));
  expect(colors(1.9, 2.1, 2.25, 2.75, 3.25)).toEqual([RED, RED, RED, '64 0 128', BLUE]);
  const told = (time: number) => {
    const seen: (string | null)[] = [];
    Preview.forEachVisual(time, ({ mediaId }) => seen.push(mediaId));
    return seen;
  };
  expect([2.1, 3.2, 3.3].map(told)).toEqual([['red'], ['red', 'blue'], ['blue']]);
  below.hidden = true;
  expect(colors(2.1, 2.75)).toEqual([BLACK, BLUE]);
});

test('a transition waits through a gap, then covers both clips on the second one’s track', () => {
  const a = clip('red', { transition: { type: 'wipe', duration: 1 } });
  const b = clip('blue', { start: 2.5 });
  film([b], [clip('lime 4 9', { duration: 5 })], [a]);
  const row = (time: number) => {
    const g = frame(time);
    return [20, 96, 170].map((x) => colorAt(g, x, 54));
  };
  const GREEN = '0 255 0';
  expect(row(1.9)).toEqual([RED, RED, RED]);
  expect(row(2.2)).toEqual([RED, RED, RED]);
  // Below the green picture now, where the second clip lies.
  expect(row(3)).toEqual([BLUE, GREEN, RED]);
  expect(row(3.5)).toEqual([BLUE, GREEN, BLUE]);
  const seen: string[] = [];
  Preview.forEachVisual(3, ({ mediaId }) => seen.push(mediaId!));
  expect(seen).toEqual(['blue', 'lime 4 9', 'red']);
});
