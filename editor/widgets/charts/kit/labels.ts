// Names with their values below, as they stand beside lines and slices.
import type { Ctx } from '../../../preview/types';
import type { ChartSettings } from '../settings';
import { G } from './g';
import type { Align } from './text';

interface Label {
  name: string;
  value: string;
  /** Where it begins, or ends if it's aligned to the right. */
  x: number;
  /** Its middle. */
  y: number;
  align?: Align;
  nameColour?: string;
  valueColour?: string;
}

interface Labels {
  /** Of the highest, with the space around it. */
  height: number;
  draw(label: Label): void;
}

/** `values` are as long as any can become. */
export function labelsIn(
  g: Ctx,
  w: ChartSettings,
  names: string[],
  values: string[],
  width: number,
  size: number,
): Labels {
  const npx = G.sizeOfNames(g, w, names, width, size);
  const widest = Math.max(...values.map((value) => G.measureNumber(g, w, value, size)));
  const vpx = size * Math.min(1, width / widest);
  const heightOf = (name: string): number => G.nameHeight(g, w, name, width, npx);
  return {
    height: Math.max(...names.map(heightOf)) + vpx + 0.3 * size,
    draw({ name, value, x, y, align, nameColour, valueColour }) {
      G.name(g, w, name, x, y - vpx / 2, width, npx, { align, color: nameColour });
      G.number(g, w, value, x, y + heightOf(name) / 2, vpx, { align, color: valueColour });
    },
  };
}
