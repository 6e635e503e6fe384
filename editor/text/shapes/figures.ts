// The outlines of the figures, each in a box from the origin to (w, h).

type Figure = (path: Path2D, w: number, h: number) => void;

type Point = readonly [x: number, y: number];

export function polygon(path: CanvasPath, corners: readonly Point[]): void {
  corners.forEach(([x, y], i) => (i ? path.lineTo(x, y) : path.moveTo(x, y)));
  path.closePath();
}

/** Corners around the box's middle, the first at the top; `reach` is a share of the way to the box's edge. */
const around = (w: number, h: number, count: number, reach: (i: number) => number = () => 1): Point[] =>
  Array.from({ length: count }, (_, i) => {
    const angle = (i / count) * 2 * Math.PI - Math.PI / 2;
    const far = reach(i) / 2;
    return [w * (0.5 + far * Math.cos(angle)), h * (0.5 + far * Math.sin(angle))];
  });

function ellipse(path: Path2D, w: number, h: number, share = 1): void {
  const [rx, ry] = [(w / 2) * share, (h / 2) * share];
  path.moveTo(w / 2 + rx, h / 2);
  path.ellipse(w / 2, h / 2, rx, ry, 0, 0, 2 * Math.PI);
  path.closePath();
}

const FIGURES = new Map<string, Figure>(
  Object.entries({
    roundrect: (path, w, h) => path.roundRect(0, 0, w, h, 0.14 * Math.min(w, h)),
    circle: ellipse,
    // The inner one is a hole.
    ring(path, w, h) {
      ellipse(path, w, h);
      ellipse(path, w, h, 0.64);
    },
    triangle: (path, w, h) =>
      polygon(path, [
        [w / 2, 0],
        [w, h],
        [0, h],
      ]),
    star: (path, w, h) =>
      polygon(
        path,
        around(w, h, 10, (i) => (i % 2 ? 0.42 : 1)),
      ),
    heart(path, w, h) {
      const cx = w / 2;
      path.moveTo(cx, 0.32 * h);
      path.bezierCurveTo(cx, 0.08 * h, 0.05 * w, 0.02 * h, 0.05 * w, 0.32 * h);
      path.bezierCurveTo(0.05 * w, 0.56 * h, cx, 0.72 * h, cx, 0.96 * h);
      path.bezierCurveTo(cx, 0.72 * h, 0.95 * w, 0.56 * h, 0.95 * w, 0.32 * h);
      path.bezierCurveTo(0.95 * w, 0.02 * h, cx, 0.08 * h, cx, 0.32 * h);
      path.closePath();
    },
    hex: (path, w, h) => polygon(path, around(w, h, 6)),
    arrow(path, w, h) {
      const [neck, top, bottom] = [0.62 * w, 0.16 * h, 0.84 * h];
      polygon(path, [
        [0, top],
        [neck, top],
        [neck, 0],
        [w, h / 2],
        [neck, h],
        [neck, bottom],
        [0, bottom],
      ]);
    },
    // One line around body and tail: an outline must not run between them.
    bubble(path, w, h) {
      const [r, bottom] = [0.18 * Math.min(w, h), 0.78 * h];
      path.moveTo(0.38 * w, bottom);
      path.lineTo(0.22 * w, h);
      path.lineTo(0.24 * w, bottom);
      path.arcTo(0, bottom, 0, 0, r);
      path.arcTo(0, 0, w, 0, r);
      path.arcTo(w, 0, w, bottom, r);
      path.arcTo(w, bottom, 0, bottom, r);
      path.closePath();
    },
    cross(path, w, h) {
      const arm = 0.18 * Math.min(w, h);
      const [left, right] = [w / 2 - arm, w / 2 + arm];
      const [top, bottom] = [h / 2 - arm, h / 2 + arm];
      polygon(path, [
        [left, 0],
        [right, 0],
        [right, top],
        [w, top],
        [w, bottom],
        [right, bottom],
        [right, h],
        [left, h],
        [left, bottom],
        [0, bottom],
        [0, top],
        [left, top],
      ]);
    },
  } satisfies Record<string, Figure>),
);

/** To be filled by the even-odd rule. Bars and unknown kinds are rectangles. */
export function outlineOf(kind: string, w: number, h: number): Path2D {
  const path = new Path2D();
  const figure = FIGURES.get(kind);
  if (figure) figure(path, w, h);
  else path.rect(0, 0, w, h);
  return path;
}
