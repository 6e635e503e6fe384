// What drawing on canvases needs everywhere: lengths in surface pixels, and surfaces for intermediate pictures.

/**
 * Surface pixels per unit of the surface's current transform. Blur and shadow lengths count surface pixels
 * whatever the transform, so without this factor a 4K export has half the blur of the preview.
 * Ask before a clip's own scale is applied when the length shall not grow with the clip.
 */
export function surfScale(ctx: Pick<CanvasRenderingContext2D, 'getTransform'>): number {
  const { a, b, c, d } = ctx.getTransform();
  return Math.sqrt(Math.abs(a * d - b * c));
}

/** A blur radius or shadow length for `filter`, `shadowBlur`, `shadowOffsetX` and `shadowOffsetY`. */
export const surfPx = (ctx: Pick<CanvasRenderingContext2D, 'getTransform'>, length: number): number =>
  length * surfScale(ctx);

/**
 * A surface for one kind of intermediate picture. It is made on first use and resized only when the size
 * changes; every call hands it out empty, with all drawing settings fresh, and ends the picture before.
 */
export function workBuffer(
  settings?: CanvasRenderingContext2DSettings,
): (width: number, height: number) => CanvasRenderingContext2D {
  let ctx: CanvasRenderingContext2D | undefined;
  return (width, height) => {
    // Not an OffscreenCanvas: that ignores filters named by url(#…).
    ctx ??= document.createElement('canvas').getContext('2d', settings)!;
    const { canvas } = ctx;
    const w = Math.max(1, Math.ceil(width));
    const h = Math.max(1, Math.ceil(height));
    if (canvas.width === w && canvas.height === h) {
      ctx.reset();
    } else {
      canvas.width = w;
      canvas.height = h;
    }
    return ctx;
  };
}
