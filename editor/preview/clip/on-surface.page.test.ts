import { expect, test } from 'vitest';
import { largestDifference, pixels } from '../../../tests/page/pixels';
import { onSurface } from './on-surface';

const [W, H] = [32, 16];
/** Every pixel is as bright as its place says; the last plane is the alpha of films that have one. */
const PLANES = Uint8Array.from({ length: W * H * 2.5 }, (_, i) => 40 + (i % 170));

const frame = (changes: object = {}): VideoFrame =>
  new VideoFrame(PLANES, { format: 'I420', codedWidth: W, codedHeight: H, timestamp: 0, ...changes });

test('a film without a graphics card is copied', () => {
  expect(onSurface(frame())).toBeInstanceOf(HTMLCanvasElement);
});

test.each([
  ['plain', {}],
  ['turned', { rotation: 90 }],
  ['mirrored', { flip: true }],
  ['with long pixels', { displayWidth: 48, displayHeight: 16 }],
  ['cut', { visibleRect: { x: 8, y: 4, width: 16, height: 8 } }],
  ['transparent', { format: 'I420A' }],
])('a film that is %s looks as the browser draws it', (_, changes) => {
  const film = frame(changes);
  const { displayWidth: w, displayHeight: h } = film;
  expect(largestDifference(pixels(onSurface(film), w, h), pixels(film, w, h))).toBe(0);
});
