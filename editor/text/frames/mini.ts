// The small drawing of a frame style, for its tile.
import type { ShapeData } from '../../model/types';
import { draw } from './draw';
import { defaults, type FrameStyle } from './list';

/** Lines that can be seen on a tile are thicker than those of a film. */
const THICK = new Map(
  Object.entries({
    simple: 50,
    rounded: 50,
    double: 42,
    dashed: 40,
    dots: 50,
    corners: 50,
    neon: 34,
    gradient: 60,
    ornate: 40,
    film: 190,
    polaroid: 90,
    pencil: 20,
    brush: 80,
  }),
);
const MARKER_THICKER = 2.4;
const CHANGES = new Map<string, Partial<ShapeData>>(
  Object.entries({
    neon: { glow: 70 },
    dashed: { dash: 120 },
    dots: { dash: 70 },
    rounded: { radius: 180 },
    double: { gap: 40 },
  }),
);

type MiniSpec = ReturnType<typeof defaults>;

export function _miniSpec({ id, isFull }: FrameStyle): MiniSpec {
  const shape = defaults(id);
  if (!isFull) return { ...shape, thick: shape.thick * MARKER_THICKER };
  return { ...shape, w: 1600, h: 1000, thick: THICK.get(id) ?? shape.thick, ...CHANGES.get(id) };
}

const WIDTH = 120;
const HEIGHT = 66;
const BORDER = 4;
/** Screens show more pixels than the page counts. */
const SHARPNESS = 2;

/** Draws the frame as far as `p` (0..1) of its lines. */
export function _mini(canvas: HTMLCanvasElement, shape: MiniSpec, p: number): void {
  Object.assign(canvas, { width: WIDTH * SHARPNESS, height: HEIGHT * SHARPNESS });
  const { w, h } = shape;
  const scale = SHARPNESS * Math.min((WIDTH - 2 * BORDER) / w, (HEIGHT - 2 * BORDER) / h);
  const g = canvas.getContext('2d')!;
  g.translate((canvas.width - w * scale) / 2, (canvas.height - h * scale) / 2);
  g.scale(scale, scale);
  draw(g, shape, w, h, p, 0, scale);
}
