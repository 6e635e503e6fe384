// The texts of a bar. They belong to the scene: farther away they are smaller.
import { clamp } from '../../../base/values/numbers';
import type { Ctx, Drawable } from '../../../preview/types';
import type { Point, Point3 } from '../../core/space/solid';
import { valueLook } from '../bar';
import { textScale } from '../kit/card';
import { G } from '../kit/g';
import { S0 } from '../kit/s0';
import type { TextLook } from '../kit/text';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';
import { thickness } from './body';
import { poz, type TourItem } from './plan';
import type { View } from './view';

/** The same for all bars. */
interface Texts {
  nameSize: number;
  /** How values are written. */
  value: ReturnType<typeof valueLook>;
}

interface Labelled {
  w: ChartSettings;
  d: Ready;
  item: TourItem;
  view: View;
  CH: number;
  picture: Drawable | null;
  /** How far the value is revealed, and how much of it is counted, 0 to 1. */
  reveal: number;
  count: number;
  texts: Texts;
  /** Units that the camera sees beside a bar when it stands before it. */
  beside: number;
}

/** The size of most texts, in units. */
const lettersOf = (w: ChartSettings): number => 0.26 * textScale(w);
/** Share of the card's height. */
const LARGEST = 0.12;
/** Values are larger. */
const VALUE = 1.15;

/** Texts are drawn in this size, and then fitted into the scene: so they grow smoothly. */
const sizeIn = (CH: number): number => Math.round(0.1 * CH);

interface Pen {
  size: number;
  /** px that they have at the bar. */
  px: number;
  /** A unit, measured in texts of that size. */
  unit: number;
  /** From a point on, with letters that many px large. */
  at(point: Point, draw: () => void, px?: number, angle?: number): void;
}

function penOf(g: Ctx, { w, item, view, CH }: Labelled): Pen {
  const size = sizeIn(CH);
  const scale = view.scale([item.x, item.h / 2, 0]);
  const letters = lettersOf(w);
  const px = Math.min(letters * scale, LARGEST * CH);
  return {
    size,
    px,
    unit: size / letters,
    at([x, y], draw, wanted = px, angle = 0) {
      g.save();
      g.translate(x, y);
      g.rotate(angle);
      g.scale(wanted / size, wanted / size);
      draw();
      g.restore();
    },
  };
}

/** Units that a name and a value may fill in width. */
const NAME = 0.88;
const LYING_VALUE = 2;

/** Numbers that would be smaller are shortened. */
const SHORTEST = 0.6;

export function textsOf(g: Ctx, w: ChartSettings, d: Ready, items: TourItem[], CH: number): Texts {
  const size = sizeIn(CH);
  const unit = size / lettersOf(w);
  const names = items.map(({ k }) => d.cats[k].name);
  const room = (poz(w) ? LYING_VALUE : NAME) * unit;
  const whole = valueLook(g, w, d, room, VALUE * size);
  const isLegible = whole.vpx >= SHORTEST * size;
  return {
    nameSize: G.sizeOfNames(g, w, names, NAME * unit, size),
    value: isLegible ? whole : valueLook(g, { ...w, compact: true }, d, room, VALUE * size),
  };
}

interface Value {
  text: string;
  vpx: number;
  place: string;
  placeColour: string;
  icon: Drawable | null;
  ring: string;
}

function valueOf({ w, d, item, picture, count, texts: { value } }: Labelled): Value {
  const colour = S0.color(d, item.k, w);
  return {
    text: S0.fmt(item.v * (w.countUp ? count : 1), value.written, d),
    vpx: value.vpx,
    place: w.showRank ? `#${item.rank}` : '',
    placeColour: G.light(colour, 0.35),
    icon: G.imgMode(w) === 'icon' ? picture : null,
    ring: G.light(colour, 0.3),
  };
}

/** Upwards from the origin. */
function drawAbove(g: Ctx, label: Labelled, { size }: Pen): void {
  const { w } = label;
  const value = valueOf(label);
  const look = { align: 'center', baseline: 'bottom' } as const;
  let y = 0;
  if (value.icon) {
    G.icon(g, w, value.icon, 0, y - 1.2 * size, 2.4 * size, value.ring);
    y -= 2.6 * size;
  }
  G.number(g, w, value.text, 0, y, value.vpx, look);
  y -= 1.1 * value.vpx;
  G.text(g, w, value.place, 0, y, 0.95 * size, { ...look, color: value.placeColour });
}

/** To the right of the origin. */
function drawBeside(g: Ctx, label: Labelled, { size }: Pen, room: number): void {
  const { w } = label;
  const value = valueOf(label);
  const placeWidth = value.place ? G.measure(g, w, value.place, 0.95 * size) + 0.5 * size : 0;
  const whole = label.texts.value.width + 0.5 * size + placeWidth + (value.icon ? 2.4 * size : 0);
  const fitting = Math.min(1, room / whole);
  g.scale(fitting, fitting);
  G.number(g, w, value.text, 0, 0, value.vpx);
  const x = G.measureNumber(g, w, value.text, value.vpx) + 0.5 * size;
  G.text(g, w, value.place, x, 0, 0.95 * size, { color: value.placeColour });
  G.icon(g, w, value.icon, x + placeWidth + 1.2 * size, 0, 2.4 * size, value.ring);
}

/** The value, or a "?" until it may be known. */
function drawValue(g: Ctx, label: Labelled, pen: Pen, draw: () => void, align: 'left' | 'center'): void {
  const alpha = g.globalAlpha;
  const hidden = 1 - 3 * label.reveal;
  if (label.w.mystery && hidden > 0) {
    g.globalAlpha = 0.55 * alpha * hidden;
    const baseline = align === 'left' ? 'middle' : 'bottom';
    G.text(g, label.w, '?', 0, 0, 1.4 * pen.size, { align, baseline, color: '#ffffff' });
  }
  g.globalAlpha = alpha * label.reveal;
  if (label.reveal > 0.001) draw();
  g.globalAlpha = alpha;
}

/** How much smaller than the others a long name may become before it's cut. */
const SMALLEST_NAME = 0.6;

/** From the origin on, within so many units. */
function drawName(g: Ctx, label: Labelled, { unit }: Pen, name: string, units: number, look: TextLook): void {
  const { w } = label;
  const size = label.texts.nameSize;
  const measure = (text: string): number => G.measure(g, w, text, size);
  // It may stand on two lines, which are seldom equally long.
  const widest = Math.max(0.6 * measure(name), ...name.split(/\s+/).map(measure));
  const smaller = clamp((units * unit) / widest, SMALLEST_NAME, 1);
  g.scale(smaller, smaller);
  G.name(g, w, name, 0, 0, (units * unit) / smaller, size, look);
}

/** Where the front of the bar stands. */
const frontOf = (w: ChartSettings): number => thickness(w).depth / 2;

function nameLook({ w, picture, reveal }: Labelled): { outline: boolean } {
  return { outline: G.imgMode(w) === 'fill' && reveal > 0 && picture !== null };
}

/** It comes with the value when it's to be hidden until then. */
function nameOf(g: Ctx, { w, d, item, reveal }: Labelled): string {
  if (w.hideNames) g.globalAlpha *= reveal;
  return w.hideNames && reveal === 0 ? '' : d.cats[item.k].name;
}

function drawLying(g: Ctx, label: Labelled, pen: Pen): void {
  const { w, item, view, beside } = label;
  const { x, h } = item;
  const front = frontOf(w);
  const [[tipX, tipY], [backX, backY]] = [view.at([x, h, front]), view.at([x, h, 0])];
  const room = Math.max(1, 0.85 * beside) * pen.unit - pen.size;
  pen.at([Math.max(tipX, backX) + 0.5 * pen.px, (tipY + backY) / 2], () =>
    drawValue(g, label, pen, () => drawBeside(g, label, pen, room), 'left'),
  );
  const name = nameOf(g, label);
  if (!name) return;
  const letters = Math.min(lettersOf(w), 0.62 * thickness(w).width);
  const width = (G.measure(g, w, name, pen.size) / pen.size) * letters;
  const [baseX, baseY] = view.at([x, 0, front]);
  if (width + 0.25 < h) {
    const y = (baseY + view.at([x, 0, 0])[1]) / 2;
    const px = letters * view.scale([x, h / 2, 0]);
    const draw = (): void => G.text(g, w, name, 0, 0, pen.size, nameLook(label));
    pen.at([baseX + 0.35 * pen.px, y], draw, px);
    return;
  }
  const [startX, startY] = view.at([x, -0.08, front]);
  const before = Math.max(0.8, beside);
  pen.at([startX - 0.3 * pen.px, startY], () => drawName(g, label, pen, name, before, { align: 'right' }));
}

function drawUpright(g: Ctx, label: Labelled, pen: Pen): void {
  const { w, item, view } = label;
  const { x, h } = item;
  const [topX, topY] = view.at([x, h, 0]);
  const highest = Math.min(topY, view.at([x, h, -frontOf(w)])[1]);
  pen.at([topX, highest - 0.3 * pen.px], () =>
    drawValue(g, label, pen, () => drawAbove(g, label, pen), 'center'),
  );
  const name = nameOf(g, label);
  if (!name) return;
  const [footX, footY] = view.at([x, 0, frontOf(w) && frontOf(w) + 0.05]);
  const look = { align: 'center', baseline: 'top' } as const;
  pen.at([footX, footY + 0.35 * pen.px], () => drawName(g, label, pen, name, NAME, look));
}

/** Letters of a turned name that are smaller stand below the floor instead. */
const SMALLEST = 0.45;

/** With texts that run up the bar. */
function drawTurned(g: Ctx, label: Labelled, pen: Pen): void {
  const { w, item, view } = label;
  const { x, h } = item;
  const front = frontOf(w);
  const [foot, end] = [view.at([x, 0, front]), view.at([x, h, front])];
  const length = Math.hypot(end[0] - foot[0], end[1] - foot[1]);
  const isAlong = w.vertAlong && length > 1 && end[1] < foot[1];
  const up: Point = isAlong ? [(end[0] - foot[0]) / length, (end[1] - foot[1]) / length] : [0, -1];
  const angle = Math.atan2(up[1], up[0]);
  const further = ([px, py]: Point, way: number): Point => [px + up[0] * way, py + up[1] * way];
  const height = ([px, py]: Point): number => (px - foot[0]) * up[0] + (py - foot[1]) * up[1];

  const tops = [front, 0, -front].map((z): Point3 => [x, h, z]).map(view.at);
  const highest = Math.max(...tops.map(height));
  const middle = isAlong ? foot : ([tops[1][0], foot[1]] as const);
  const start = further(middle, highest + 0.4 * pen.px);
  const isValueTurned = w.vertValues === 'vertical' && label.reveal > 0;
  pen.at(
    start,
    () => {
      if (isValueTurned) drawValue(g, label, pen, () => drawBeside(g, label, pen, Infinity), 'left');
      else drawValue(g, label, pen, () => drawAbove(g, label, pen), 'center');
    },
    pen.px,
    isValueTurned ? angle : 0,
  );
  const name = nameOf(g, label);
  if (!name) return;
  const scale = view.scale([x, h / 2, 0]);
  const letters = Math.min(lettersOf(w), 0.62 * thickness(w).width);
  const width = G.measure(g, w, name, pen.size) / pen.size;
  const fitting = Math.min(letters, Math.max(0, h - 0.13 * textScale(w)) / width);
  if (fitting >= SMALLEST * letters) {
    const draw = (): void => G.text(g, w, name, 0, 0, pen.size, nameLook(label));
    pen.at(further(foot, 0.25 * pen.px), draw, fitting * scale, angle);
    return;
  }
  const below = further(view.at([x, 0, front && front + 0.05]), -0.35 * pen.px);
  pen.at(below, () => G.text(g, w, name, 0, 0, pen.size, { align: 'right' }), letters * scale, angle);
}

/** Share of the card's height: from twice that size on texts fade, and smaller ones aren't drawn. */
const FAINTEST = 0.008;

/** `focus` tells how much of them is seen, 0 to 1. */
export function drawLabels(g: Ctx, label: Labelled, focus: number): void {
  const { w } = label;
  const pen = penOf(g, label);
  const legible = clamp((pen.px / label.CH - FAINTEST) / FAINTEST, 0, 1);
  const seen = legible * (w.onlyCurrent ? focus : 1);
  if (seen <= 0.001) return;
  g.save();
  g.globalAlpha *= seen;
  (poz(w) ? drawLying : w.vertText ? drawTurned : drawUpright)(g, label, pen);
  g.restore();
}
