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

/** Pixels. */
const STEP = 64;

/** Room for a picture whose size changes from frame to frame: a surface of that length serves a while. */
export const stepped = (length: number): number => Math.ceil(length / STEP) * STEP;

/** Pictures of several sizes take turns in every frame, and fresh memory costs more than drawing. */
const KEPT_SIZES = 4;

/**
 * A surface for one kind of intermediate picture, made on first use and again only for a size that wasn't asked for
 * lately. Every call hands it out empty, with all drawing settings fresh, and ends the picture before.
 */
export function workBuffer(
  settings?: CanvasRenderingContext2DSettings,
): (width: number, height: number) => CanvasRenderingContext2D {
  /** The one used last comes first. */
  const kept: CanvasRenderingContext2D[] = [];
  return (width, height) => {
    const w = Math.max(1, Math.ceil(width));
    const h = Math.max(1, Math.ceil(height));
    const i = kept.findIndex(({ canvas }) => canvas.width === w && canvas.height === h);
    let ctx: CanvasRenderingContext2D;
    if (i >= 0) {
      [ctx] = kept.splice(i, 1) as [CanvasRenderingContext2D];
      ctx.reset();
    } else {
      // Not an OffscreenCanvas: that ignores filters named by url(#…).
      ctx =
        (kept.length === KEPT_SIZES && kept.pop()) ||
        document.createElement('canvas').getContext('2d', settings)!;
      Object.assign(ctx.canvas, { width: w, height: h });
    }
    kept.unshift(ctx);
    return ctx;
  };
}

/** More are made in turn. */
const MOST_AT_ONCE = 4;

/**
 * Like `workBuffer`, for pictures of which a frame may hold several: until it is shown it keeps what was drawn into
 * it, and a surface that is drawn anew before then needs fresh memory.
 */
export function workBuffers(): ReturnType<typeof workBuffer> {
  const buffers: ReturnType<typeof workBuffer>[] = [];
  let used = 0;
  return (width, height) => {
    // A frame is drawn without a break.
    if (used === 0) queueMicrotask(() => (used = 0));
    const buffer = (buffers[used % MOST_AT_ONCE] ??= workBuffer());
    used++;
    return buffer(width, height);
  };
}
