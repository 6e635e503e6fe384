// The names and values of a donut's slices: on both sides of the ring, or in a list below it.
import { TURN } from '../../../base/values/numbers';
import type { Ctx, Drawable } from '../../../preview/types';
import { _mix } from '../../core/parts';
import { G } from '../kit/g';
import { labelsIn } from '../kit/labels';
import { spread } from '../kit/spread';
import type { ChartSettings } from '../settings';
import type { ChartArea } from '../types';
import type { Circle } from './ring';

export interface Slice {
  name: string;
  value: string;
  colour: string;
  picture: Drawable | null;
  /** Of the whole, 0 to 1. */
  share: number;
  /** Where its middle lies, in turns from the top. */
  middle: number;
  /** How much of its label is seen beside the ring, 0 to 1. */
  clarity: number;
}

interface Texts {
  /** Size of the letters. */
  fpx: number;
  /** Values as long as any can become. */
  longest: string[];
}

/** Dark colours can't be read on the card. */
const legible = (w: ChartSettings, colour: string): string => _mix(colour, w.textColor, 0.45);

/** Labels that can stand on one side: smaller slices have none. */
const MOST_BESIDE = 16;

export const isRight = (middle: number): boolean => middle <= 0.5;

export function drawBeside(
  g: Ctx,
  w: ChartSettings,
  area: ChartArea,
  { x, y, outer }: Circle,
  slices: Slice[],
  { fpx, longest }: Texts,
): void {
  const iconRoom = slices.some(({ picture }) => picture) ? 2.2 * fpx : 0;
  const elbow = 1.14 * outer;
  const textX = elbow + 1.1 * fpx;
  const names = slices.map(({ name }) => name);
  const labelsOf = (size: number) => labelsIn(g, w, names, longest, area.w / 2 - textX - iconRoom, size);
  let labels = labelsOf(fpx);
  const most = Math.min(slices.length, MOST_BESIDE) * labels.height;
  if (most > area.h) labels = labelsOf((fpx * area.h) / most);

  function drawLabel({ name, value, colour, picture, middle }: Slice, side: number, labelY: number): void {
    const [dx, dy] = [Math.sin(middle * TURN), -Math.cos(middle * TURN)];
    g.strokeStyle = colour;
    g.lineWidth = Math.max(1, 0.08 * fpx);
    g.lineJoin = 'round';
    g.beginPath();
    g.moveTo(x + 1.02 * outer * dx, y + 1.02 * outer * dy);
    g.lineTo(x + 1.08 * outer * dx, y + 1.08 * outer * dy);
    g.lineTo(x + side * (elbow + 0.2 * fpx), labelY);
    g.lineTo(x + side * (elbow + 0.8 * fpx), labelY);
    g.stroke();
    G.icon(g, w, picture, x + side * (textX + 0.9 * fpx), labelY, 1.8 * fpx, colour);
    labels.draw({
      name,
      value,
      x: x + side * (textX + (picture ? iconRoom : 0)),
      y: labelY,
      align: side > 0 ? 'left' : 'right',
      valueColour: legible(w, colour),
    });
  }

  const alpha = g.globalAlpha;
  for (const side of [1, -1]) {
    const down = slices
      .filter(({ clarity, middle }) => clarity > 0 && isRight(middle) === side > 0)
      .sort((a, b) => side * (a.middle - b.middle));
    const wishes = down.map(({ middle }) => y - elbow * Math.cos(middle * TURN));
    // Others make room before a label is seen.
    const heights = down.map(({ clarity }) => labels.height * Math.min(1, 2 * clarity));
    const places = spread(wishes, heights, area.y, area.y + area.h);
    for (const [i, slice] of down.entries()) {
      g.globalAlpha = alpha * Math.max(0, 2 * slice.clarity - 1);
      drawLabel(slice, side, places[i]);
    }
  }
  g.globalAlpha = alpha;
}

/** More stand in several columns. */
const MOST_ROWS = 14;

export function drawList(
  g: Ctx,
  w: ChartSettings,
  area: ChartArea,
  top: number,
  slices: Slice[],
  { fpx, longest }: Texts,
): void {
  const columns = Math.ceil(slices.length / MOST_ROWS);
  const rows = Math.ceil(slices.length / columns);
  const pitch = Math.min(2.4 * fpx, (area.y + area.h - top) / rows);
  const column = area.w / columns;
  const size = Math.min(fpx, 0.65 * pitch, column / 12);
  const width = column - (columns > 1 ? 1.5 * size : 0);
  const valueWidth = Math.max(...longest.map((value) => G.measureNumber(g, w, value, size)));
  const nameX = 1.9 * size;
  const nameWidth = width - nameX - valueWidth - 0.6 * size;
  const names = slices.map(({ name }) => name);
  const npx = G.sizeOfNames(g, w, names, nameWidth, size);
  for (const [i, { name, value, colour, picture }] of slices.entries()) {
    const x = area.x + Math.floor(i / rows) * column;
    const y = top + ((i % rows) + 0.5) * pitch;
    if (picture) G.icon(g, w, picture, x + 0.7 * size, y, 1.5 * size, colour);
    else {
      G.rr(g, x + 0.2 * size, y - 0.45 * size, 0.9 * size, 0.9 * size, 0.25 * size);
      g.fillStyle = colour;
      g.fill();
    }
    G.name(g, w, name, x + nameX, y, nameWidth, npx);
    G.number(g, w, value, x + width, y, size, { align: 'right', color: legible(w, colour) });
  }
}
