/*
 * Draws one clip with a motion effect through the preview and compares pixels of the result. The
 * picture has two plain halves, so a shifted band, a mirrored half or a colour ghost shows as a
 * wrong colour at a known place. Each drawing starts from a new project, and its time decides
 * whether the glitch is in a burst.
 */
import { expect, test } from 'vitest';
import { workBuffer } from '../../base/surface';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Preview } from '../preview';

const [WIDTH, HEIGHT] = [320, 180];
/** In a burst of the digital glitch, and between two. */
const [TORN, CALM] = [0.4, 0.2];

/** Left half dark red, right half grey. */
function picture(): HTMLCanvasElement {
  const g = workBuffer()(WIDTH, HEIGHT);
  g.fillStyle = '#a02020';
  g.fillRect(0, 0, WIDTH, HEIGHT);
  g.fillStyle = '#808080';
  g.fillRect(WIDTH / 2, 0, WIDTH, HEIGHT);
  return g.canvas;
}

/** The pixels of a clip at half its size on white. */
function draw(type: string, look: Partial<Clip> = {}, time = CALM): Uint8ClampedArray {
  S.newProject();
  S.media = [{ id: 'picture', type: 'image', path: 'a.png' } as MediaItem];
  const clip = {
    ...S.makeClip({ id: 'picture', type: 'image' }, 0, 9),
    fx: { type, intensity: 0.5 },
    ...look,
  };
  // Half size leaves a white rim: the picture covers x 80..240 and y 45..135, and its colours meet
  // at x 160.
  clip.transform = { ...clip.transform, scale: 0.5 };
  const g = workBuffer({ willReadFrequently: true })(WIDTH, HEIGHT);
  g.fillStyle = '#fff';
  g.fillRect(0, 0, WIDTH, HEIGHT);
  Preview._drawClip(g, clip, S.project.tracks[0], time, { getFrame: picture }, WIDTH, HEIGHT);
  return g.getImageData(0, 0, WIDTH, HEIGHT).data;
}

const pixel = (data: Uint8ClampedArray, x: number, y = HEIGHT / 2): number[] =>
  [0, 1, 2].map((channel) => data[(y * WIDTH + x) * 4 + channel]);

test('a mirrored picture has no seam, blurred and with a shadow neither', () => {
  const shadow = { enabled: true, blur: 10, x: -4, y: 4, color: '#000' };
  const effects = { ...S.makeClip(null, 0, 1).effects, blur: 3 };
  const data = draw('mirror', { shadow, effects });
  // The red half shows on both sides of the middle at 160; unmirrored, 161 and 200 would be grey.
  for (const x of [120, 158, 159, 160, 161, 200]) expect(pixel(data, x)).toEqual([160, 32, 32]);
});

test('a glitch tears the picture in its bursts only', () => {
  const plain = draw('none');
  expect(draw('glitch', {}, CALM).every((value, i) => value === plain[i])).toBe(true);
  // Counts the different colours down a column 10 pixels left of the seam, where a band moved far
  // enough to the left brings in grey.
  const rows = (data: Uint8ClampedArray) =>
    new Set(Array.from({ length: 60 }, (_, i) => String(pixel(data, 150, 60 + i)))).size;
  expect(rows(plain)).toBe(1);
  expect(rows(draw('glitch', { fx: { type: 'glitch', intensity: 1 } }, TORN))).toBeGreaterThan(1);
});

test('a blur moves no band of a glitch', () => {
  const torn = { fx: { type: 'glitch', intensity: 1 } };
  const effects = { ...S.makeClip(null, 0, 1).effects, blur: 2 };
  /** Rows in which the red half reaches into the grey one. */
  const shifted = (data: Uint8ClampedArray): number[] =>
    Array.from({ length: 80 }, (_, i) => 50 + i).filter((y) => pixel(data, 187, y)[1] < 80);
  // Green is 32 in the red half and 128 in the grey one, so less than 80 means red. Column 187 is
  // 27 pixels past the seam, away from where the blur softens it.
  const rows = shifted(draw('glitch', torn, TORN));
  // Two empty lists would be equal as well and prove nothing below.
  expect(rows.length).toBeGreaterThan(0);
  expect(shifted(draw('glitch', { ...torn, effects }, TORN))).toEqual(rows);
});

test.each(['rgb', 'vhslines', 'grain'])('a shadow does not darken a picture with %s', (type) => {
  const brightness = (data: Uint8ClampedArray) => {
    let sum = 0;
    for (let y = 60; y < 120; y++) sum += pixel(data, 220, y)[1];
    return sum / 60;
  };
  const shadow = { enabled: true, blur: 12, x: 6, y: 6, color: '#000' };
  const [plain, shaded] = [draw(type), draw(type, { shadow })];
  // Under ghosts the picture lets a little of what lies below through.
  expect(Math.abs(brightness(shaded) - brightness(plain))).toBeLessThan(10);
  // Column 244 is just right of the picture, which ends at 240: white until a shadow falls there.
  expect(pixel(plain, 244)).toEqual([255, 255, 255]);
  expect(pixel(shaded, 244)[0]).toBeLessThan(200);
});

test('colour ghosts stand beside the picture', () => {
  const data = draw('rgb', { fx: { type: 'rgb', intensity: 1 } });
  // Column 79 is the last one left of the picture. White has equal channels, so a spread above 40
  // must come from a ghost.
  const [r, g, b] = pixel(data, 79);
  expect(Math.max(r, g, b) - Math.min(r, g, b)).toBeGreaterThan(40);
});

test.each(['rgb', 'vhslines'])('"%s" pulls the colours apart inside the picture too', (type) => {
  // Grey, with the blue of the dark red beside it.
  const [, green, blue] = pixel(draw(type, { fx: { type, intensity: 1 } }), 160);
  // Plain grey has 128 in both channels; blue taken wholly from the red half would be 32, a
  // difference of 96.
  expect(green - blue).toBeGreaterThan(40);
});
