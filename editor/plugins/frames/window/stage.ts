// The surface on which an animation is tried out.

interface Stage {
  g: CanvasRenderingContext2D;
  /** px of the screen, in which `g` counts. */
  W: number;
  H: number;
}

/** Empty, and as fine as the screen. */
export function stageOn(canvas: HTMLCanvasElement): Stage {
  const [W, H] = [canvas.clientWidth || 240, canvas.clientHeight || 300];
  const [width, height] = [W, H].map((length) => Math.round(length * devicePixelRatio));
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  const g = canvas.getContext('2d')!;
  g.reset();
  g.scale(devicePixelRatio, devicePixelRatio);
  return { g, W, H };
}
