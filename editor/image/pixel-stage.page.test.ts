import { beforeEach, describe, expect, test, vi } from 'vitest';
import { largestDifference, picture, pixels } from '../../tests/page/pixels';
import type { Drawable } from '../preview/types';
import { pixelStage } from './pixel-stage';

const machine = vi.hoisted(() => ({ hasCard: true }));
vi.mock('../base/graphics-card', () => ({ hasCard: () => machine.hasCard }));

/** The one in use. */
let card: WebGL2RenderingContext;
const { getContext } = HTMLCanvasElement.prototype;
vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockImplementation(function (
  this: HTMLCanvasElement,
  ...args
) {
  const context = getContext.apply(this, args);
  if (context instanceof WebGL2RenderingContext) card = context;
  return context;
});

const loseCard = (): void => card.getExtension('WEBGL_lose_context')!.loseContext();

const [W, H] = [12, 5];
/** Every pixel is another one. */
const SOURCE = picture(W, H, (x, y) => [x * 20, y * 40, 200, 255 - x * 15]);
/** Frames made of transparent canvases are drawn in two ways by the browser itself. */
const OPAQUE = picture(W, H, (x, y) => [x * 20, y * 40, 200, 255]);
const copied = pixelStage('void main() { result = pixelHere(); }', () => {});
const swapped = pixelStage('void main() { result = pixelHere().grba; }', ({ all }) =>
  all.forEach((pixel, i) => {
    all[i] = (pixel & 0xffff0000) | ((pixel & 0xff) << 8) | ((pixel >> 8) & 0xff);
  }),
);

const difference = (a: Drawable, b: Drawable, w = W, h = H): number =>
  largestDifference(pixels(a, w, h), pixels(b, w, h));

describe.each([true, false])('with a graphics card: %s', (hasCard) => {
  beforeEach(() => {
    machine.hasCard = hasCard;
  });

  test('every pixel stays in its place, whatever kind of picture it is', async () => {
    const sources = [SOURCE, await createImageBitmap(SOURCE), new VideoFrame(OPAQUE, { timestamp: 0 })];
    for (const source of sources) expect(difference(copied(source, W, H, {}), source)).toBeLessThanOrEqual(2);
  });

  test('one stage after the other changes the same picture, which is read once', () => {
    const upload = vi.spyOn(WebGL2RenderingContext.prototype, 'texImage2D');
    const read = vi.spyOn(VideoFrame.prototype, 'copyTo');
    const once = swapped(SOURCE, W, H, {});
    expect(difference(once, SOURCE)).toBeGreaterThan(100);
    expect(difference(swapped(once, W, H, {}), SOURCE)).toBeLessThanOrEqual(2);
    expect(upload.mock.calls.length + read.mock.calls.length).toBe(1);
    upload.mockRestore();
    read.mockRestore();
  });

  test('a picture too large for the card comes whole', () => {
    const width = 9000;
    const wide = picture(width, 30, (x, y) => [(x * 255) / width, y < 15 ? 0 : 255, 0, 255]);
    expect(difference(copied(wide, width, 30, {}), wide, 90, 2)).toBeLessThan(20);
  });
});

test('without a card a film that lies turned in its file is changed as it is seen', () => {
  machine.hasCard = false;
  const turned = new VideoFrame(OPAQUE, { timestamp: 0, rotation: 180 } as VideoFrameInit);
  expect(difference(turned, OPAQUE)).toBeGreaterThan(100);
  expect(difference(copied(turned, W, H, {}), turned)).toBeLessThanOrEqual(2);
});

describe('a card', () => {
  beforeEach(() => {
    machine.hasCard = true;
    copied(SOURCE, W, H, {});
  });

  test('that was reset draws as before', () => {
    const before = card;
    loseCard();
    expect(difference(copied(SOURCE, W, H, {}), SOURCE)).toBeLessThanOrEqual(2);
    expect(card).not.toBe(before);
  });

  test('that can draw nothing leaves the picture as it is', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect(pixelStage('nonsense', () => {})(SOURCE, W, H, {})).toBe(SOURCE);
    expect(warn).toHaveBeenCalled();
    loseCard();
    vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValueOnce(null);
    expect(copied(SOURCE, W, H, {})).toBe(SOURCE);
    expect(copied(SOURCE, W, H, {})).not.toBe(SOURCE);
  });
});
