// The bodies of the bars: blocks, cylinders, and flat columns that face the viewer.
import { clamp } from '../../../base/values/numbers';
import type { Ctx, Drawable } from '../../../preview/types';
import { noShadow } from '../../core/parts';
import type { TexturedQuad } from '../../core/space/perspective';
import {
  between,
  type Corners,
  gradientLine,
  lightOn,
  type Point,
  type Point3,
  polygon,
  seenSides,
  shadeOf,
  sidesOf,
} from '../../core/space/solid';
import { G } from '../kit/g';
import type { ChartSettings } from '../settings';
import { poz, type TourItem } from './plan';
import type { View } from './view';

/**
 * drawBody takes a form other than 'cyl' and 'flat' for a block.
 */
export const FORMS = ['box', 'cyl', 'flat'] as const;

/**
 * What it takes to draw one bar once. The same bar gets a second body with another view for its
 * reflection.
 */
export interface Body {
  w: ChartSettings;
  item: TourItem;
  view: View;
  /** px */
  CW: number;
  /** Where its colour begins, and where it ends. */
  colours: readonly [string, string];
  /**
   * Null unless the picture mode is 'fill'.
   */
  picture: Drawable | null;
  /** How much of the picture is seen, 0 to 1. */
  reveal: number;
}

/** How wide and how deep the bars are, in units. */
export function thickness(w: ChartSettings): { width: number; depth: number } {
  // Bars stand one unit apart, so a width of 0.95 at the most leaves a gap between neighbours.
  const width = clamp(w.barThick, 0.2, 0.95);
  if (w.tourForm === 'flat') return { width, depth: 0 };
  // A cylinder is as deep as it is wide. The depth of a block is a share of its width: 0.62 wide
  // with a depth of 0.5 gives 0.31 units.
  return { width, depth: w.tourForm === 'cyl' ? width : width * clamp(w.depth, 0.1, 2) };
}

/**
 * Spreads the colours evenly from one point to the other. It needs at least two, as a single one
 * would divide 0 by 0.
 */
function gradient(g: Ctx, [from, to]: readonly [Point, Point], colours: readonly string[]): CanvasGradient {
  const fill = g.createLinearGradient(...from, ...to);
  colours.forEach((colour, i) => fill.addColorStop(i / (colours.length - 1), colour));
  return fill;
}

/** The ends of a gradient on a face of that size, as it is seen. */
function lineOn(
  [a, b, c, d]: Corners<Point>,
  width: number,
  height: number,
  degrees: number,
): [Point, Point] {
  const [from, to] = gradientLine(width, height, degrees);
  // Finds the point at the same share of the upper and the lower edge, then goes down between the
  // two. On a face 2 wide and 4 high, (1, 1) lies a quarter of the way from the middle of a–b to
  // that of d–c.
  const seen = ([x, y]: Point): Point =>
    between(between(a, b, x / width), between(d, c, x / width), y / height);
  return [seen(from), seen(to)];
}

/** Darkens what lies below, or lightens it above 0. */
const tone = (shade: number): string =>
  shade < 0 ? `rgba(0,0,0,${(-shade).toFixed(3)})` : `rgba(255,255,255,${shade.toFixed(3)})`;

/** Darkens a face towards its edges; its outline is the present path. */
function darkenEdges(g: Ctx, w: ChartSettings, corners: readonly Point[]): void {
  if (w.edgeDark < 0.01) return;
  const sides = corners.map((corner, i) => {
    const next = corners[(i + 1) % corners.length];
    return Math.hypot(corner[0] - next[0], corner[1] - next[1]);
  });
  // A sixth or so of the shortest side as it is seen, so that the dark rims of a narrow face don't
  // meet.
  const reach = Math.max(1, 0.16 * Math.min(...sides));
  g.save();
  // The clip keeps only the inner half of each stroke, so a line twice as wide as the reach
  // darkens just the reach.
  g.clip();
  g.lineJoin = 'round';
  g.strokeStyle = `rgba(0,0,0,${(0.2 * Math.min(1, w.edgeDark)).toFixed(3)})`;
  // The strokes lie over each other, which makes the rim darker outwards: with a reach of 10 px
  // they go 10, 6 and 3 px inwards. The path outlives restore, so callers can stroke it
  // afterwards.
  for (const share of [2, 1.2, 0.6]) {
    g.lineWidth = share * reach;
    g.stroke();
  }
  g.restore();
}

type Quad = Omit<TexturedQuad, 'texture'>;

/**
 * Needs a picture that isn't null, which callers check. A lying bar swaps the sides, as its height
 * runs across the picture: 3 high and 0.62 wide becomes 3 by 0.62. The longer side, at the scale
 * of the bar's middle, gives the pixels.
 */
function drawPicture(g: Ctx, { w, item, view, picture, reveal }: Body, quads: Quad[]): void {
  const { width } = thickness(w);
  const px = Math.max(width, item.h) * view.scale([item.x, item.h / 2, 0]);
  const size = poz(w) ? { width: item.h, height: width, px } : { width, height: item.h, px };
  const alpha = g.globalAlpha;
  g.globalAlpha = alpha * reveal;
  G.texQuads(g, w, picture!, size, quads, !poz(w));
  g.globalAlpha = alpha;
}

/**
 * One quad for a whole face, so all four of its edges are outer ones.
 */
const WHOLE = { across: [0, 1], down: [0, 1], smooth: [true, true, true, true] } as const;

/** A face of one colour is a little lighter at its upper end, and darker at its foot. */
const UPPER = 0.1;
const LOWER = -0.22;

function drawBlock(g: Ctx, body: Body): void {
  const { w, item, view, CW, colours, picture, reveal } = body;
  const { x, h } = item;
  const { width, depth } = thickness(w);
  // Bars stand on the floor at y 0, so their bottom is left out.
  const { bottom: _, ...sides } = sidesOf([x - width / 2, x + width / 2], [0, h], [-depth / 2, depth / 2]);
  const strength = clamp(w.shadeK, 0, 1);
  for (const seen of seenSides(sides, view.place, view.dist)) {
    const [a, b, c, d] = seen.corners.map(view.show);
    const corners = [a, b, c, d] as const;
    const isTop = seen.side === 'top';
    const shade = shadeOf(seen);
    // With a shade of -0.1, a side face gets 0 at its upper end and -0.32 at its foot; a shadeK of
    // 0.5 halves both. The top has one shade throughout.
    const shades = [shade + (isTop ? 0 : UPPER), shade + (isTop ? 0 : LOWER)].map((s) => s * strength);
    const [wide, high] = [
      isTop || seen.side === 'front' || seen.side === 'back' ? width : depth,
      isTop ? depth : h,
    ];
    // Without a gradient of their own both colours are the same, and the line only carries the
    // shades from the upper edge to the foot. With one, the whole face gets a single shade, so
    // that its gradient stays as chosen.
    const line = lineOn(corners, wide, high, w.grad ? w.gradAng : 180);
    g.fillStyle = gradient(
      g,
      line,
      colours.map((colour, i) => G.light(colour, w.grad ? shade * strength : shades[i])),
    );
    polygon(g, corners);
    g.fill();
    // A glow is cast by the first face alone; later ones would throw it onto faces already drawn.
    noShadow(g);
    if (seen.side === 'front' && picture && reveal > 0) {
      // On a lying bar the picture begins at the base, so that its upper edge runs along the bar.
      drawPicture(g, body, [{ ...WHOLE, corners: poz(w) ? [d, a, b, c] : corners }]);
      // The picture covers the shaded fill, so the shades are laid over it once more. It also
      // replaced the path, which darkenEdges and the stroke below need to be this face.
      g.fillStyle = gradient(g, line, shades.map(tone));
      polygon(g, corners);
      g.fill();
    }
    darkenEdges(g, w, corners);
    if (!w.edges) continue;
    g.strokeStyle = 'rgba(255,255,255,0.16)';
    g.lineWidth = Math.max(0.5, 0.0008 * CW);
    g.lineJoin = 'round';
    g.stroke();
  }
}

/** A cylinder is drawn in so many strips; lying ones are seen from nearer. */
const STRIPS = { v: 32, h: 56 };

interface Strip {
  /** Two corners at the end of the bar, then two at its base. */
  corners: Corners<Point>;
  /** Its middle across the bar, as it is seen. */
  at: number;
  shade: number;
}

/**
 * Keeps the strips that face the viewer, ordered across the bar, and fills their common outline in
 * one go, as strips filled one by one would show seams. Picture, light and the end of the bar
 * follow on top.
 */
function drawCylinder(g: Ctx, body: Body): void {
  const { w, item, view, colours, picture, reveal } = body;
  const { x, h } = item;
  const radius = thickness(w).width / 2;
  const isLying = poz(w);
  const count = STRIPS[isLying ? 'h' : 'v'];
  const strength = clamp(w.shadeK, 0, 1);
  // A point on the circle at height y. Halves are the middles of strips: of 32 strips each takes
  // 11.25 degrees, so 0.5 lies at 5.625.
  const rim = (i: number, y: number, r = radius): Point3 => {
    const angle = (i / count) * 2 * Math.PI;
    return [x + r * Math.cos(angle), y, r * Math.sin(angle)];
  };
  /** Null when it faces away. */
  const lightAt = (from: Point3, outside: Point3): number | null => {
    // Both points are placed before they are subtracted, so that the direction turns with the view
    // while its offset drops out.
    const [a, b] = [view.place(from), view.place(outside)];
    return lightOn(a, [b[0] - a[0], b[1] - a[1], b[2] - a[2]], view.dist);
  };
  const [foot, end] = [view.at([x, 0, 0]), view.at([x, h, 0])];
  // Seen straight from its end a bar has no length, and 1 avoids a division by zero.
  const bar = Math.hypot(end[0] - foot[0], end[1] - foot[1]) || 1;
  /** To the right of an upright bar, and down a lying one. */
  const sideways: Point = [(foot[1] - end[1]) / bar, (end[0] - foot[0]) / bar];
  // Signed distance from the bar's axis in pixels. With the foot at (0, 100) and the end at (0,
  // 0), sideways is (1, 0), and (30, 50) gives 30.
  const across = (point: Point): number =>
    (point[0] - foot[0]) * sideways[0] + (point[1] - foot[1]) * sideways[1];

  const strips = Array.from({ length: count }, (_, i): Strip | [] => {
    const light = lightAt(rim(i + 0.5, h / 2), rim(i + 0.5, h / 2, radius + 1));
    if (light === null) return [];
    const edges = [i, i + 1].map((j) => [view.at(rim(j, h)), view.at(rim(j, 0))] as const);
    // Which edge comes first depends on the view; sorted, each strip begins where the one before
    // it ends.
    edges.sort(([a], [b]) => across(a) - across(b));
    const [[topA, baseA], [topB, baseB]] = edges;
    const at = [topA, topB, baseA, baseB].reduce((sum, point) => sum + across(point) / 4, 0);
    return { corners: [topA, topB, baseB, baseA], at, shade: shadeOf({ side: 'front', light }) };
  })
    .flat()
    .sort((a, b) => a.at - b.at);
  const [first, last] = [strips[0], strips.at(-1)];
  if (!first || !last) return;

  const ends = [first.corners[0], ...strips.map(({ corners }) => corners[1])];
  const feet = [first.corners[3], ...strips.map(({ corners }) => corners[2])];
  // Along the end of the bar one way and back along its base, so that the outline doesn't cross
  // itself.
  const outline = [...ends, ...feet.reverse()];
  polygon(g, outline);
  g.fillStyle = gradient(g, [end, foot], colours);
  g.fill();
  noShadow(g);
  if (picture && reveal > 0) {
    const quads = strips.map(({ corners: [a, b, c, d] }, i): Quad => {
      // Strips get equal shares of the picture however narrow they look, which bends it around the
      // bar. Only edges on the outline are smooth, not the joints between strips.
      const part = [i / strips.length, (i + 1) / strips.length] as const;
      const [isFirst, isLast] = [i === 0, i === strips.length - 1];
      return isLying
        ? { corners: [d, a, b, c], across: [0, 1], down: part, smooth: [true, true, isFirst, isLast] }
        : { corners: [a, b, c, d], across: part, down: [0, 1], smooth: [isFirst, isLast, true, true] };
    });
    drawPicture(g, body, quads);
  }
  // A single strip has no extent; half a pixel keeps the division below from failing.
  const reach = Math.max(0.5, last.at - first.at);
  const point = (at: number): Point => [foot[0] + sideways[0] * at, foot[1] + sideways[1] * at];
  const light = g.createLinearGradient(...point(first.at), ...point(last.at));
  for (const { at, shade } of strips)
    light.addColorStop(clamp((at - first.at) / reach, 0, 1), tone(shade * strength));
  polygon(g, outline);
  g.fillStyle = light;
  g.fill();

  // The end of the bar is seen only when it faces the viewer.
  if (lightAt([x, h, 0], [x, h + 1, 0]) === null) return;
  polygon(
    g,
    Array.from({ length: count }, (_, i) => view.at(rim(i, h))),
  );
  g.fillStyle = G.light(colours[0], 0.25 * strength);
  g.fill();
}

/**
 * Only two opposite corners are projected, and an upright rectangle is put between them: a turn of
 * the camera changes its size but never slants it. Which corner is left or upper depends on the
 * view, hence the minimums.
 */
function drawFlat(g: Ctx, { w, item, view, colours, picture, reveal }: Body): void {
  const { x, h } = item;
  const { width } = thickness(w);
  const [[ax, ay], [bx, by]] = [view.at([x - width / 2, h, 0]), view.at([x + width / 2, 0, 0])];
  const [left, top] = [Math.min(ax, bx), Math.min(ay, by)];
  const [wide, high] = [Math.abs(bx - ax), Math.abs(by - ay)];
  const radius = clamp(w.round, 0, 0.5) * Math.min(wide, high);
  const strength = clamp(w.shadeK, 0, 1);
  const corners: Corners<Point> = [
    [left, top],
    [left + wide, top],
    [left + wide, top + high],
    [left, top + high],
  ];
  const [end, foot] = [view.at([x, h, 0]), view.at([x, 0, 0])];
  const line = w.grad ? lineOn(corners, wide, high, w.gradAng) : ([end, foot] as const);
  const shades = w.grad ? [0.1, -0.1] : [0.22, -0.2];
  g.fillStyle = gradient(
    g,
    line,
    colours.map((colour, i) => G.light(colour, shades[i] * strength)),
  );
  G.rr(g, left, top, wide, high, radius);
  g.fill();
  noShadow(g);
  darkenEdges(g, w, corners);
  if (!picture || reveal <= 0) return;
  // Not set back here, as drawBody restores it.
  g.globalAlpha *= reveal;
  G.fillImg(g, w, picture, left, top, wide, high, radius, !poz(w));
}

/**
 * Saving around each bar keeps its alpha, styles and shadow from the next one.
 */
export function drawBody(g: Ctx, body: Body): void {
  g.save();
  const { tourForm } = body.w;
  (tourForm === 'cyl' ? drawCylinder : tourForm === 'flat' ? drawFlat : drawBlock)(g, body);
  g.restore();
}
