/*
 * Runs the finding of frames and the clearing of a ground on real canvas pixels, which is why it
 * needs a page. Each sheet is drawn, read back as RGBA bytes and given to `analizuj`, whose mask
 * then feeds `wykryjAuto` or, with the ground's colour and mask, `bezTla`. The results are
 * compared with what the drawing helpers say they drew, or with the same figure drawn on no
 * ground.
 */
import { expect, test } from 'vitest';
import { drawFigure, HABITS } from '../../../tests/page/sprites';
import { bezTla } from './clear-ground';
import { wykryjAuto } from './find-frames';
import { analizuj } from './mask';

const pixelsOf = (canvas: HTMLCanvasElement): Uint8ClampedArray =>
  canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height).data;

test('frames are found on sheets of all habits', () => {
  const found = Object.entries(HABITS).map(([habit, draw]) => {
    const { canvas } = draw();
    const { width, height } = canvas;
    const rows = wykryjAuto(analizuj(pixelsOf(canvas), width, height).m, width, height);
    // Only the number of frames in each row is compared, not their boxes; the habit's name stays
    // beside it, so that a failure tells which sheet it was.
    return [habit, rows.map(({ klatki }) => klatki.length)];
  });
  expect(found).toEqual(Object.entries(HABITS).map(([habit, draw]) => [habit, draw().rows]));
});

test('a figure on white loses its ground, and neither its eyes nor its soft edge', () => {
  const [W, H] = [120, 120];
  const make = (ground: boolean): Uint8ClampedArray => {
    const g = Object.assign(document.createElement('canvas'), { width: W, height: H }).getContext('2d')!;
    if (ground) {
      g.fillStyle = '#fff';
      g.fillRect(0, 0, W, H);
    }
    drawFigure(g, { x: 60, y: 110, height: 100, step: 0.2 });
    return pixelsOf(g.canvas);
  };
  const onWhite = make(true);
  const { m, bg, tlo } = analizuj(onWhite, W, H);
  const cleared = bezTla(onWhite, W, H, { m, bg: bg!, tlo: tlo! });
  // The first byte of the pixel at x 66, y 27: 4 * (27 * 120 + 66) = 13224. It is as white as the
  // ground but enclosed by the figure, so it must stay opaque.
  const eye = 4 * (27 * W + 66);
  expect([...cleared.subarray(eye, eye + 4)]).toEqual([255, 255, 255, 255]);
  // Against black, a rim of the ground would shine.
  const bright = (d: Uint8ClampedArray, i: number): number => (d[i] * d[i + 3]) / 255;
  const wanted = make(false);
  const off = Array.from({ length: W * H }, (_, i) =>
    Math.abs(bright(cleared, 4 * i) - bright(wanted, 4 * i)),
  );
  // The mean catches a change all over the picture, the maximum a single bright pixel on the rim
  // that the mean would hide.
  expect(off.reduce((sum, one) => sum + one, 0) / off.length).toBeLessThan(0.1);
  expect(Math.max(...off)).toBeLessThan(40);
});
