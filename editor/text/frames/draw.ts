// Draws each style of frames and markers.
import { clamp } from '../../base/values/numbers';
import type { Random } from '../../base/values/random';
import { colorHex, mixColor, parseColor, rgba } from '../../base/values/colours';
import type { ShapeData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { lineIn, numberOf } from '../shapes/record';
import { handLine, noise, seeded, type Hand } from './hand';
import { lengthOf, roundedRect, trace, type Point, type Polyline } from './polylines';

const WHITE = '#ffffff';

/**
 * A missing or unreadable colour becomes white, so the styles can pass the result on without
 * checking it.
 */
const colourOf = (text: string | undefined): string => {
  const colour = parseColor(text);
  return colour ? colorHex(...colour) : WHITE;
};

/** All that a style draws with. */
interface Pen {
  g: Ctx;
  shape: ShapeData;
  w: number;
  h: number;
  thick: number;
  radius: number;
  color: string;
  color2: string;
  /**
   * The same generator as the one in `hand`. The order of calls decides what a seed looks like:
   * one more call early in a style changes everything random after it.
   */
  random: Random;
  hand: Hand;
  /** Seconds for which the dashes have marched. */
  march: number;
  /** Surface pixels in a unit of the box. */
  scale: number;
  /** Draws the lines one after the other, as far as the frame has drawn itself. */
  stroke(lines: readonly Polyline[]): void;
  /** The frame is whole. */
  isDone: boolean;
}

function setLine(g: Ctx, width: number, cap: CanvasLineCap = 'round', join: CanvasLineJoin = 'round'): void {
  Object.assign(g, { lineWidth: width, lineCap: cap, lineJoin: join });
}

/** The box, smaller by `inset` on every side. */
const border = ({ w, h }: Pen, inset: number, radius = 0): Polyline =>
  roundedRect(inset, inset, w - inset, h - inset, radius);

/**
 * Fills the whole inside at once, even while the lines are still being drawn, and does nothing
 * without a readable inner colour. The styles call it before they stroke, so that the lines lie on
 * top.
 */
function fillInside(pen: Pen, inset: number, radius = 0): void {
  const { g, shape } = pen;
  if (!parseColor(shape.inner)) return;
  g.fillStyle = rgba(shape.inner);
  trace(g, [border(pen, inset, radius)], 1);
  g.fill();
}

const joinOf = ({ radius }: Pen): CanvasLineJoin => (radius > 0 ? 'round' : 'miter');

/**
 * The line runs half its thickness inside the box, so its outer edge lies on the edge of the box:
 * at 10 thick, a box of 410 by 210 has a centre line of 400 by 200.
 */
function simple(pen: Pen): void {
  const { g, thick, radius } = pen;
  fillInside(pen, thick, Math.max(0, radius - thick / 2));
  setLine(g, thick, 'butt', joinOf(pen));
  pen.stroke([border(pen, thick / 2, radius)]);
}

function gradient(pen: Pen): void {
  const { g, w, h, color, color2 } = pen;
  const colours = g.createLinearGradient(0, 0, w, h);
  colours.addColorStop(0, color);
  colours.addColorStop(1, color2);
  // Replaces the plain colour that `draw` has set; it lasts because `simple` leaves the stroke
  // style alone.
  g.strokeStyle = colours;
  simple(pen);
}

function double(pen: Pen): void {
  const { g, w, h, shape, thick, radius } = pen;
  const gap = lineIn({ w, h }, shape.gap);
  const thin = Math.max(1, thick / 2);
  const innerRadius = Math.max(0, radius - thick - gap);
  fillInside(pen, 1.5 * thick + gap + thin, innerRadius);
  setLine(g, thick, 'butt', joinOf(pen));
  pen.stroke([border(pen, thick / 2, radius)]);
  g.lineWidth = thin;
  // With a thickness of 10 and a gap of 4 the outer line covers 0 to 10 and the inner one, 5
  // thick, 14 to 19, so its centre lies at 16.5.
  pen.stroke([border(pen, thick + gap + thin / 2, innerRadius)]);
}

/** Units of the box that dashes march in a second at speed 1. */
const MARCH = 60;

/** Stretches the pattern a little, so that the last dash doesn't run into the first. */
function closing(pattern: [dash: number, space: number], length: number): number[] {
  const period = pattern[0] + pattern[1];
  // A dash of 20 and a space of 10 on a length of 100: three periods of 30 fit best and are
  // stretched to 33.3 each. A line shorter than one period still gets one.
  const stretch = length / (period * Math.max(1, Math.round(length / period)));
  return pattern.map((part) => part * stretch);
}

const dashes =
  (isDotted: boolean) =>
  (pen: Pen): void => {
    const { g, w, h, shape, thick, radius, march } = pen;
    const dash = Math.max(2, lineIn({ w, h }, shape.dash, 30));
    fillInside(pen, thick, Math.max(0, radius - thick / 2));
    // A dot is the round cap of a dash without a length.
    if (isDotted) setLine(g, thick);
    else setLine(g, thick, 'butt', 'miter');
    const line = border(pen, thick / 2, radius);
    // The round cap reaches half a thickness beyond each end of a dot, so `thick` is added to keep
    // the visible space at `dash`.
    g.setLineDash(closing(isDotted ? [0.001, dash + thick] : [dash, 0.55 * dash], lengthOf(line)));
    // A negative offset moves the pattern forward along the line, here by 60 units after a second
    // at speed 1.
    g.lineDashOffset = -march * numberOf(shape.march, 0) * MARCH;
    pen.stroke([line]);
  };

function corners(pen: Pen): void {
  const { g, w, h, shape, thick } = pen;
  // Each arm is between 2% and 50% of the shorter side; at 50% the arms meet in the middle of that
  // side.
  const length = clamp(numberOf(shape.corner, 0.12), 0.02, 0.5) * Math.min(w, h);
  const i = thick / 2;
  const [right, bottom] = [w - i, h - i];
  setLine(g, thick, 'butt', 'miter');
  pen.stroke([
    [
      [i, i + length],
      [i, i],
      [i + length, i],
    ],
    [
      [right - length, i],
      [right, i],
      [right, i + length],
    ],
    [
      [right, bottom - length],
      [right, bottom],
      [right - length, bottom],
    ],
    [
      [i + length, bottom],
      [i, bottom],
      [i, bottom - length],
    ],
  ]);
}

function neon(pen: Pen): void {
  const { g, w, h, shape, thick, radius, color, scale } = pen;
  const glow = lineIn({ w, h }, shape.glow);
  const inset = thick / 2 + 0.15 * glow;
  fillInside(pen, inset + thick / 2, Math.max(0, radius - thick / 2));
  setLine(g, thick, 'butt', joinOf(pen));
  const tube = [border(pen, inset, radius)];
  g.shadowColor = color;
  // Canvas shadows ignore the transform of the surface, so the blur has to be turned into surface
  // pixels here.
  g.shadowBlur = glow * scale;
  pen.stroke(tube);
  // The second pass lays another shadow over the first and makes the glow stronger.
  pen.stroke(tube);
  // Without this the thin bright core would cast a glow of its own.
  g.shadowColor = 'transparent';
  g.lineWidth = Math.max(1, 0.38 * thick);
  g.strokeStyle = mixColor(color, WHITE, 0.7);
  pen.stroke(tube);
}

/**
 * `size` is the distance from the centre to each tip, so the whole sign is twice as wide. Filling
 * closes the open path.
 */
function diamond(g: Ctx, [x, y]: Point, size: number): void {
  g.beginPath();
  g.moveTo(x, y - size);
  g.lineTo(x + size, y);
  g.lineTo(x, y + size);
  g.lineTo(x - size, y);
  g.fill();
}

function ornate(pen: Pen): void {
  const { g, w, h, thick, color2 } = pen;
  const inset = 2.2 * thick;
  fillInside(pen, 2.4 * thick);
  setLine(g, thick, 'butt', 'miter');
  pen.stroke([border(pen, thick / 2)]);
  g.lineWidth = Math.max(1.5, 0.3 * thick);
  pen.stroke([border(pen, inset)]);
  // The ornaments sit at fixed places, also where the line has not arrived yet, so they wait for
  // the whole frame.
  if (!pen.isDone) return;
  g.fillStyle = color2;
  // The border ends at the corner where it began; leaving out the first point keeps each corner
  // once.
  for (const corner of border(pen, inset).slice(1)) diamond(g, corner, 1.5 * thick);
  const middles: Polyline = [
    [w / 2, inset],
    [w - inset, h / 2],
    [w / 2, h - inset],
    [inset, h / 2],
  ];
  for (const middle of middles) diamond(g, middle, 0.9 * thick);
}

function film({ g, w, h, thick, color, color2 }: Pen): void {
  // At most a third of the height, so that the two bands leave at least a third for the picture.
  const band = Math.min(thick, h / 3);
  const hole = { w: 0.42 * band, h: 0.5 * band };
  const pitch = 0.95 * band;
  const count = Math.max(1, Math.floor(w / pitch));
  // Centres the row. At w = 100 and band = 20 there are 5 holes, 8.4 wide and 19 apart; the first
  // starts at 7.8 and the last ends 7.8 before the right edge.
  const first = (w - count * pitch + pitch - hole.w) / 2;
  for (const top of [0, h - band]) {
    g.fillStyle = color;
    g.fillRect(0, top, w, band);
    g.fillStyle = color2;
    g.beginPath();
    for (let i = 0; i < count; i++)
      g.roundRect(first + i * pitch, top + (band - hole.h) / 2, hole.w, hole.h, 0.22 * hole.w);
    g.fill();
  }
}

function polaroid({ g, w, h, thick, color }: Pen): void {
  // The wide lower margin gives way in flat boxes: it takes no more than 40% of the height.
  const below = Math.min(3.2 * thick, 0.4 * h);
  const photo = [thick, thick, w - 2 * thick, h - thick - below] as const;
  g.fillStyle = color;
  g.beginPath();
  g.rect(0, 0, w, h);
  g.rect(...photo);
  // The even-odd rule leaves the inner rectangle open, so the picture shows through the paper.
  g.fill('evenodd');
  // A faint shade of the paper on the picture.
  g.strokeStyle = 'rgba(0,0,0,0.18)';
  setLine(g, Math.max(1, 0.06 * thick));
  g.strokeRect(...photo);
}

const CIRCLE_STEPS = 160;

/**
 * `stroke` can be taken out of the pen like this because it uses no `this`, only what `draw` has
 * enclosed.
 */
function markerCircle({ w, h, thick, hand, random, stroke }: Pen): void {
  const { rough } = hand;
  const wobble = noise(random);
  const cx = w / 2 + (random() - 0.5) * rough * thick;
  const cy = h / 2 + (random() - 0.5) * rough * thick;
  const rx = (w / 2 - thick) / (1 + 0.08 * rough);
  const ry = (h / 2 - thick) / (1 + 0.08 * rough);
  // In the upper left, where a hand begins; the ends pass each other.
  const from = -Math.PI * (0.62 + 0.2 * random());
  // More than a full turn, so the ends overlap: 1.11 turns at a roughness of 0.5.
  const turns = 1.06 + 0.1 * rough;
  const circle = Array.from({ length: CIRCLE_STEPS + 1 }, (_, i): Point => {
    const t = i / CIRCLE_STEPS;
    const angle = from + t * turns * 2 * Math.PI;
    // The radius grows along the way, at a roughness of 0.5 from 0.95 to 1.06 before the wobble.
    // So the end passes outside the beginning instead of running over it.
    const far = (0.95 + t * (0.06 + 0.1 * rough)) * (1 + 0.05 * rough * wobble(t));
    return [cx + Math.cos(angle) * rx * far, cy + Math.sin(angle) * ry * far];
  });
  stroke([circle]);
}

/** The sides of the box at this inset, clockwise from the top. */
function sides(pen: Pen, inset: number): [from: Point, to: Point][] {
  // The last point repeats the first, so pairing each point with the one before it also gives the
  // closing side.
  const corners = border(pen, inset);
  return corners.slice(1).map((to, i) => [corners[i], to]);
}

const handSides = (pen: Pen, inset: number, hand = pen.hand): Polyline[] =>
  sides(pen, inset).map(([from, to]) => handLine(from, to, hand));

const markerRect = (pen: Pen): void => pen.stroke(handSides(pen, 1.2 * pen.thick));

function underline({ w, h, shape, thick, hand, random, stroke }: Pen): void {
  const count = clamp(Math.round(numberOf(shape.lines, 1)), 1, 3);
  const s = 0.1 * h;
  const lines = Array.from({ length: count }, (_, j) => {
    const y = h * (0.3 + 0.26 * j);
    // For the first line `j &&` yields 0 without taking a random number: it has the full width,
    // and the lines after it don't change its shape.
    const left = thick + (j && 0.08 * w * random());
    const right = w - thick - (j && w * (0.1 + 0.15 * random()));
    const ends: [Point, Point] = [
      [left, y + s],
      [right, y - 0.2 * s],
    ];
    // The hand comes back from right to left.
    if (j % 2) ends.splice(0, 2, [right, y + 0.3 * s], [left, y + s]);
    return handLine(...ends, { ...hand, overshoot: 0.3 });
  });
  stroke(lines);
}

function highlighter({ g, w, h, thick, hand, stroke }: Pen): void {
  // Kept below the height of the box, so that a thick marker stays within a flat one.
  const width = Math.min(thick, 0.95 * h);
  const lean = 0.06 * width;
  setLine(g, width, 'butt');
  const line = handLine([0.2 * thick, h / 2 + lean], [w - 0.2 * thick, h / 2 - lean], {
    ...hand,
    thick: Math.min(14, 0.15 * thick),
    overshoot: 0.2,
  });
  stroke([line]);
}

function cross({ w, h, thick, hand, stroke }: Pen): void {
  const i = 1.4 * thick;
  const half = { ...hand, overshoot: 0.5 };
  stroke([handLine([i, i], [w - i, h - i], half), handLine([w - i, i], [i, h - i], half)]);
}

function pencil(pen: Pen): void {
  const { g, thick, hand } = pen;
  // Each pass is narrower and fainter than the last, with an opacity of 0.75, 0.6 and 0.45. The
  // generator runs on between them, so their lines differ, and since each is stroked on its own,
  // all three grow at the same time.
  for (const pass of [0, 1, 2]) {
    setLine(g, Math.max(1, thick * (0.55 - 0.12 * pass)));
    g.globalAlpha = 0.75 - 0.15 * pass;
    pen.stroke(handSides(pen, 3 * thick, { ...hand, thick: 3 * thick }));
  }
}

/**
 * Has to be at least 2, as the hairs are spread by dividing by `HAIRS - 1`.
 */
const HAIRS = 7;

function brush(pen: Pen): void {
  const { g, thick, hand, random } = pen;
  for (let hair = 0; hair < HAIRS; hair++) {
    // Hairs are wider than the distance between them, so they overlap: at 14 thick they are 3.6
    // wide and 2.33 apart.
    setLine(g, Math.max(1, (thick / HAIRS) * 1.8));
    g.globalAlpha = 0.55 + 0.45 * random();
    const offset = (hair / (HAIRS - 1) - 0.5) * thick;
    const lines = sides(pen, thick).map(([[ax, ay], [bx, by]]) => {
      const [dx, dy] = [bx - ax, by - ay];
      // A side without a length would otherwise divide by zero and give NaN for its points.
      const length = Math.hypot(dx, dy) || 1;
      // At a right angle to the side. As the sides run clockwise, a positive offset points into
      // the box on all four.
      const [nx, ny] = [(-dy / length) * offset, (dx / length) * offset];
      const from = 0.02 + 0.05 * random();
      const to = 0.93 + 0.07 * random();
      // A generator of its own for this hair and side, so that the wobble takes nothing from the
      // shared one, which goes on to the next side and hair.
      const own = seeded((pen.shape.seed || 1) * 31 + 7 * hair + Math.round(ax + ay));
      return handLine([ax + from * dx + nx, ay + from * dy + ny], [ax + to * dx + nx, ay + to * dy + ny], {
        ...hand,
        random: own,
        thick: 0.5 * thick,
        overshoot: 0.15,
      });
    });
    pen.stroke(lines);
  }
}

/**
 * The keys are the style names of the records. A map finds only these, whereas a bare object would
 * also answer to inherited names such as `constructor`.
 */
const STYLES = new Map<string | undefined, (pen: Pen) => void>(
  Object.entries({
    simple,
    rounded: simple,
    double,
    dashed: dashes(false),
    dots: dashes(true),
    corners,
    neon,
    gradient,
    ornate,
    film,
    polaroid,
    'marker-circle': markerCircle,
    'marker-rect': markerRect,
    underline,
    highlighter,
    cross,
    pencil,
    brush,
  }),
);

/**
 * For a missing or unknown style: the outline alone, without a filled inside.
 */
const plain = (pen: Pen): void => pen.stroke([border(pen, pen.thick / 2)]);

/**
 * Draws the frame with its box at the origin, as far as `p` (0..1) of its lines, its dashes after `march` seconds.
 * `scale` is the number of surface pixels in a unit of the box.
 */
export function draw(
  g: Ctx,
  shape: ShapeData,
  w: number,
  h: number,
  p: number,
  march: number,
  scale: number,
): void {
  const box = { w, h };
  // If this comes to 0, lines are drawn 1 thick but the hand counts with 10. A value of 0.2 is
  // raised to 0.5 for the lines and stays 0.2 for the hand.
  const thick = lineIn(box, shape.thick);
  // A seed of 0 counts as 1.
  const random = seeded(numberOf(shape.seed, 0) || 1);
  const pen: Pen = {
    g,
    shape,
    w,
    h,
    thick: Math.max(0.5, thick || 1),
    radius: lineIn(box, shape.radius),
    color: colourOf(shape.color),
    color2: colourOf(shape.color2),
    random,
    hand: { random, rough: clamp(numberOf(shape.rough, 0.5), 0, 1), thick: thick || 10 },
    march,
    scale,
    // Each call starts anew and goes as far as `p`. Lines in one call follow each other; those of
    // separate calls, as in `double`, grow side by side.
    stroke(lines) {
      trace(g, lines, p);
      g.stroke();
    },
    isDone: p >= 0.999,
  };
  // The styles change dashes, shadow and opacity without setting them back; restoring undoes all
  // of it for whoever draws next.
  g.save();
  // The circle, underline and cross set no line of their own and rely on these round ends and the
  // first colour.
  setLine(g, pen.thick);
  g.strokeStyle = pen.color;
  (STYLES.get(shape.style) ?? plain)(pen);
  g.restore();
}
