import { beforeEach, describe, expect, test, vi } from 'vitest';
import { largestDifference, picture, pixels } from '../../tests/page/pixels';
import type { Drawable } from '../preview/types';
import { gpuStage } from './gpu-stage';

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

const { getExtension } = WebGL2RenderingContext.prototype;
const extension = vi.spyOn(WebGL2RenderingContext.prototype, 'getExtension');

const loseCard = (): void =>
  (getExtension.call(card, 'WEBGL_lose_context' as never) as unknown as WEBGL_lose_context).loseContext();

const [W, H] = [12, 5];
/** Every pixel is another one. */
const SOURCE = picture(W, H, (x, y) => [x * 20, y * 40, 200, 255 - x * 15]);
/** Frames made of transparent canvases are drawn in two ways by the browser itself. */
const OPAQUE = picture(W, H, (x, y) => [x * 20, y * 40, 200, 255]);
const copied = gpuStage('void main() { result = pixelHere(); }');
const swapped = gpuStage('void main() { result = pixelHere().grba; }');

const difference = (a: Drawable, b: Drawable, w = W, h = H): number =>
  largestDifference(pixels(a, w, h), pixels(b, w, h));

// Machines without a graphics card have another way.
describe.each(['a graphics card', 'the processor'])('with %s', (kind) => {
  beforeEach(() => {
    extension.mockImplementation(function (this: WebGL2RenderingContext, name: string) {
      const isHidden = kind === 'a graphics card' && name === 'WEBGL_debug_renderer_info';
      return isHidden ? null : getExtension.call(this, name as never);
    } as typeof getExtension);
    copied(SOURCE, W, H, {});
    loseCard();
  });

  test('every pixel stays in its place, whatever kind of picture it is', async () => {
    const sources = [SOURCE, await createImageBitmap(SOURCE), new VideoFrame(OPAQUE, { timestamp: 0 })];
    for (const source of sources) expect(difference(copied(source, W, H, {}), source)).toBeLessThanOrEqual(2);
  });

  test('one stage after the other changes the same picture, which is uploaded once', () => {
    const upload = vi.spyOn(WebGL2RenderingContext.prototype, 'texImage2D');
    const once = swapped(SOURCE, W, H, {});
    expect(difference(once, SOURCE)).toBeGreaterThan(100);
    expect(difference(swapped(once, W, H, {}), SOURCE)).toBeLessThanOrEqual(2);
    expect(upload).toHaveBeenCalledTimes(1);
    upload.mockRestore();
  });

  test('a picture too large for the card comes whole', () => {
    const width = 9000;
    const wide = picture(width, 30, (x, y) => [(x * 255) / width, y < 15 ? 0 : 255, 0, 255]);
    expect(difference(copied(wide, width, 30, {}), wide, 90, 2)).toBeLessThan(20);
  });

  test('after the card was reset all is as before', () => {
    copied(SOURCE, W, H, {});
    const before = card;
    loseCard();
    expect(difference(copied(SOURCE, W, H, {}), SOURCE)).toBeLessThanOrEqual(2);
    expect(card).not.toBe(before);
  });
});

test('where nothing can be drawn, the picture comes back as it is', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(gpuStage('nonsense')(SOURCE, W, H, {})).toBe(SOURCE);
  expect(warn).toHaveBeenCalled();
  loseCard();
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValueOnce(null);
  expect(copied(SOURCE, W, H, {})).toBe(SOURCE);
  expect(copied(SOURCE, W, H, {})).not.toBe(SOURCE);
});
