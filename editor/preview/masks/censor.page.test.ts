import { afterEach, beforeEach, expect, test } from 'vitest';
import { workBuffer } from '../../base/surface';
import { makeClip } from '../../model/clips/clips';
import { _drawCensor, censorBox } from './censor';
import { state } from '../state';
import type { Ctx, PlacedAt } from '../types';

const W = 1920;
const H = 1080;
const PLACE: PlacedAt = { x: 0, y: 0, scale: 1, scaleX: 1, scaleY: 1, rotation: 0, opacity: 1 };
const SHAPES = ['pixel-rect', 'pixel-circle', 'blur-rect', 'blur-circle', 'black-rect', 'black-circle'];

/** Half the project's size, with a pattern of black and white squares too fine to survive any censoring. */
let film: Ctx;

beforeEach(() => {
  const tile = workBuffer()(4, 4);
  tile.fillStyle = '#fff';
  tile.fillRect(0, 0, 4, 4);
  tile.fillStyle = '#000';
  tile.fillRect(0, 0, 2, 2);
  tile.fillRect(2, 2, 2, 2);
  film = workBuffer({ willReadFrequently: true })(W / 2, H / 2);
  film.fillStyle = film.createPattern(tile.canvas, 'repeat')!;
  film.fillRect(0, 0, W / 2, H / 2);
  film.scale(0.5, 0.5);
});

afterEach(() => {
  state._under = null;
});

const censorClip = (shape: string) => ({ ...makeClip(null, 0, 1), censor: { shape } });

/** Whether the pattern can be made out at a point of the field; ±0.5 are its borders. */
function isSeen(shape: string, place: PlacedAt, toFilm: DOMMatrix, [u, v]: number[]): boolean | undefined {
  const { w, h } = censorBox(censorClip(shape), place, W, H);
  const point = toFilm
    .translate(W / 2 + place.x, H / 2 + place.y)
    .rotate(place.rotation)
    .transformPoint({ x: u * w, y: v * h });
  const [x, y] = [Math.floor(point.x), Math.floor(point.y)];
  if (x < 0 || y < 0 || x > W / 2 - 4 || y > H / 2 - 4) return undefined;
  const { data } = film.getImageData(x, y, 4, 4);
  const greys = data.filter((_, i) => i % 4 === 0);
  return Math.max(...greys) - Math.min(...greys) > 100;
}

const INSIDE = [
  [0, 0],
  [-0.4, 0],
  [0.4, 0],
  [0, -0.4],
  [0, 0.4],
  [0.2, -0.2],
];
const OUTSIDE = [
  [-0.55, 0],
  [0.55, 0],
  [0, -0.57],
  [0, 0.57],
];

test.each<[string, Partial<PlacedAt>]>([
  ['in the middle', {}],
  ['turned', { rotation: 30, x: 100 }],
  ['half outside the frame', { x: 940, y: 500 }],
  ['as a bar', { scaleX: 2, scaleY: 0.4, rotation: -60 }],
])('a field %s hides all that lies in it and nothing else', (_, change) => {
  const place = { ...PLACE, ...change };
  const clean = film.getImageData(0, 0, W / 2, H / 2);
  for (const shape of SHAPES) {
    film.putImageData(clean, 0, 0);
    _drawCensor(film, censorClip(shape), place, 1, W, H);
    const seen = (points: number[][]) =>
      points.map((point) => isSeen(shape, place, film.getTransform(), point)).filter((x) => x !== undefined);
    expect(new Set(seen(INSIDE)), shape).toEqual(new Set([false]));
    expect(new Set(seen(OUTSIDE)), shape).toEqual(new Set([true]));
  }
});

test('alone in a compound clip that was moved it hides what lies below the compound', () => {
  const toFilm = film.getTransform().translate(300, 100).rotate(20).scale(0.8);
  const clean = film.getImageData(0, 0, W / 2, H / 2);
  for (const shape of SHAPES) {
    film.putImageData(clean, 0, 0);
    const layer = workBuffer()(W, H);
    state._under = { surface: film.canvas, toSurface: toFilm };
    _drawCensor(layer, censorClip(shape), PLACE, 1, W, H);
    film.save();
    film.setTransform(toFilm);
    film.drawImage(layer.canvas, 0, 0);
    film.restore();
    expect(
      INSIDE.map((point) => isSeen(shape, PLACE, toFilm, point)),
      shape,
    ).not.toContain(true);
    // Black alone would hide it too.
    const grey = film.getImageData(...middle(toFilm), 1, 1).data[0];
    expect(Math.abs(grey - (shape.startsWith('black') ? 0 : 127)), shape).toBeLessThan(20);
  }
});

const middle = (toFilm: DOMMatrix): [number, number] => {
  const { x, y } = toFilm.transformPoint({ x: W / 2, y: H / 2 });
  return [Math.floor(x), Math.floor(y)];
};

test('what cannot be read is black', () => {
  const unreadable = document.createElement('canvas');
  unreadable.width = 0;
  state._under = { surface: unreadable, toSurface: new DOMMatrix() };
  for (const shape of ['pixel-rect', 'blur-rect']) {
    _drawCensor(film, censorClip(shape), PLACE, 1, W, H);
    expect([...film.getImageData(W / 4, H / 4, 1, 1).data], shape).toEqual([0, 0, 0, 255]);
  }
});
