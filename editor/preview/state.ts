// What the preview remembers between frames.
export const state = {
  /** The drawing surface in the preview pane, bound by `init`. */
  canvas: undefined as unknown as HTMLCanvasElement,
  ctx: undefined as unknown as CanvasRenderingContext2D,
};
