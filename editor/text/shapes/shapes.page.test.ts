/*
 * Draws shape and frame clips on real canvases and checks single pixels, so it needs a browser.
 * Most tests build a clip from the default record plus a few changes, then either draw it through
 * the preview and read colours in film coordinates, or ask for its cached picture directly. The
 * cache is shared by the whole module and is emptied before each test along with the project. The
 * last tests cover how frames keep their drawing time through cuts and compound clips, and how
 * clips are titled.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip, ShapeData } from '../../model/types';
import { Preview } from '../../preview/preview';
import { splitTimes } from '../../model/clips/clip-times';
import { toAbs } from '../../model/clips/compound';
import { Frames } from '../frames/frames';
import { rasters } from '../raster-cache';
import { raster, Shapes } from './shapes';

beforeAll(Shapes.init);
beforeEach(() => {
  S.newProject();
  rasters.clear();
});

const clipOf = (shape: ShapeData): Clip => ({ ...S.makeClip(null, 0, 4), type: 'shape', shape });

const shapeOf = (kind: string, changes: Partial<ShapeData> = {}): ShapeData => ({
  ...Shapes.defaults(kind),
  ...changes,
});

const GREEN = [0, 255, 0, 255];
const RED = [255, 0, 0, 255];
const NOTHING = [0, 0, 0, 0];

/** The film's colour at a point, in project pixels. */
function colourIn(clip: Clip): (x: number, y: number) => number[] {
  // The canvas starts out transparent, so NOTHING means that no clip painted there. A square box
  // fills the height of 1080 and therefore spans x from 420 to 1500.
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  const g = canvas.getContext('2d')!;
  Preview._drawClip(g, clip, S.project.tracks[0], 1, { getFrame: () => null }, 1920, 1080);
  return (x, y) => [...g.getImageData(x, y, 1, 1).data];
}

const colourAt = (shape: ShapeData) => colourIn(clipOf(shape));

test('figures are filled where they should be, and outlined around', () => {
  const plain = { fill: 'solid', c1: '#00ff00', stroke: '#ff0000', strokeW: 20 } as const;
  const [ring, star, bubble] = ['ring', 'star', 'bubble'].map((kind) => colourAt(shapeOf(kind, plain)));
  expect(ring(960, 540)).toEqual(NOTHING);
  // The point lies 440 from the middle, between the hole's radius of 346 (0.64 of 540) and the
  // outer 540.
  expect(ring(960, 100)).toEqual(GREEN);
  expect(star(960, 540)).toEqual(GREEN);
  // No line divides the body from its tail.
  expect(bubble(420 + 1080 * 0.3, 1080 * 0.78)).toEqual(GREEN);
  // The tail joins the body between 0.24 and 0.38 of the width, so at 0.3 the fill runs through,
  // while 0.6 lies on the outlined bottom edge.
  expect(bubble(420 + 1080 * 0.6, 1080 * 0.78)).toEqual(RED);
});

test('a frame reaches the edges of the film, however wide its glow, and an outline makes no shape smaller', () => {
  const frame = colourAt({ ...Frames.defaults('simple'), color: '#00ff00' });
  const edges = [frame(0, 540), frame(1919, 540), frame(960, 0), frame(960, 1079)];
  expect(edges).toEqual([GREEN, GREEN, GREEN, GREEN]);
  const glowing = colourAt({ ...Frames.defaults('neon'), inner: '#00ff00', glow: 120, color: '#00ff00' });
  expect(glowing(40, 540)).toEqual(GREEN);

  const rect = colourAt(shapeOf('rect', { fill: 'solid', c1: '#00ff00', stroke: '#ff0000', strokeW: 40 }));
  // A line of 40 in a box of 480 is 90 pixels wide in the film, 45 on either side of the edge at
  // 420. So 30 outside and 30 inside are red, and 60 inside is fill again.
  expect([rect(420 - 30, 540), rect(420 + 30, 540), rect(420 + 60, 540)]).toEqual([RED, RED, GREEN]);
});

test('the shadow is that of the shape and colour in force, from frame to frame', () => {
  const box = { w: 1000, h: 1000 };
  const clip = clipOf(shapeOf('rect', box));
  clip.shadow = { enabled: true, color: '#00ff00', blur: 10, x: 800, y: 0 };
  // The shape ends at x 1500, so at 1760 only the shadow can be seen: its middle is 960 + 800. The
  // second call draws from the cached picture and must give the same shadow.
  const middle = () => colourIn(clip)(1760, 540);
  expect([middle(), middle()]).toEqual([GREEN, GREEN]);
  clip.shadow.color = '#ff0000';
  expect(middle()).toEqual(RED);
  // The shadow must take on the new figure's hole.
  clip.shape = shapeOf('ring', box);
  expect(middle()).toEqual(NOTHING);
});

test('a shape is drawn again only when its record has changed, and old pictures are dropped', () => {
  const clip = clipOf(shapeOf('star'));
  // Kept as a string, because a changed record is drawn onto the same canvas again: comparing the
  // canvases themselves would show no difference.
  const first = raster(clip)!.picture.toDataURL();
  const known = rasters.get(clip.id);
  raster(clip);
  expect(rasters.get(clip.id)).toBe(known);
  clip.shape!.c1 = '#ff0000';
  expect(raster(clip)!.picture.toDataURL()).not.toBe(first);

  // With the star these make 121 pictures, one more than MOST. The star was stored first and goes
  // first; redrawing it did not move it back in the map. The bars are so thin that the limit on
  // bytes plays no part.
  for (let i = 0; i < 120; i++) raster(clipOf(shapeOf('bar', { h: 8 })));
  expect(rasters.size).toBe(120);
  expect(rasters.has(clip.id)).toBe(false);
});

test('damaged records ask for no giant pictures', () => {
  const huge = { w: 1e6, h: 1e6, strokeW: 1e5, thick: 1e5, glow: 1e9, radius: Infinity };
  const odd = { w: 'wide', h: null, c1: 5, color: {}, seed: NaN, stroke: 'red' } as unknown as ShapeData;
  // The tiny circle is the hardest case: its box is held to 8 by 8 and its line to 8, which scales
  // to 1000 pixels. With a margin of 1002 on every side the picture is 3004 wide, still below the
  // bound.
  const shapes = [
    shapeOf('circle', huge),
    shapeOf('circle', { ...huge, w: 1, h: 1 }),
    shapeOf('circle', odd),
    { ...Frames.defaults('neon'), ...huge },
    { ...Frames.defaults('brush'), ...huge, w: 400, h: 9 },
    { ...Frames.defaults('dots'), ...odd },
  ];
  for (const shape of shapes) {
    const { width, height } = raster(clipOf(shape), 1)!.picture;
    expect(width * height).toBeGreaterThan(0);
    expect(width * height).toBeLessThan(6000 ** 2);
  }
});

test('after a cut the second piece of a frame is whole', () => {
  const [left, right] = [0, 1].map(() => clipOf(Frames.defaults('marker-circle')));
  splitTimes(left, right, 1);
  // The second piece must not draw itself once more at the cut, so its time is 0 while the first
  // keeps its 0.6 seconds.
  expect([left.shape!.draw, right.shape!.draw]).toEqual([0.6, 0]);
});

test('in a compound clip that runs faster a frame draws itself faster, and stays as it is', () => {
  const frame = clipOf(Frames.defaults('marker-circle'));
  const compound = { ...S.makeClip(null, 0, 2), speed: 2, children: [frame] };
  // At double speed 0.6 seconds become 0.3. The second round shows that the stored frame was not
  // altered, else it would give 0.15.
  for (let i = 0; i < 2; i++) expect(toAbs(compound, frame).shape!.draw).toBe(0.3);
});

test('clips are called by their figure or frame', () => {
  expect(Shapes.title(shapeOf('ring'))).toBe(Shapes.name(Shapes.byId('ring')!));
  expect(Shapes.title(Frames.defaults('neon'))).toBe(Frames.name(Frames.byId('neon')));
  // Every plain object inherits "constructor", so a careless lookup would find something; it has
  // to be titled like a missing shape.
  expect(Shapes.title({ kind: 'constructor' })).toBe(Shapes.title(undefined));
});
