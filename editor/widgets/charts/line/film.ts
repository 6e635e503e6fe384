// The lines of a line race, and how far their scale reaches at each moment.
import { leading } from '../kit/moment';
import { oncePerData } from '../kit/once';

export interface Series {
  /** Its category. */
  k: number;
  values: number[];
}

export type Range = readonly [low: number, high: number];

interface Film {
  series: Series[];
  /** How far all of them have come up to each period. */
  reached: Range[];
}

const widened = ([low, high]: Range, values: number[]): Range => [
  Math.min(low, ...values),
  Math.max(high, ...values),
];

/** Without periods there is a single line, across the categories. */
export const filmOf = oncePerData((d, count): Film => {
  const series =
    d.periods.length < 2
      ? [{ k: 0, values: d.V[0] }]
      : leading(d, count).map((k) => ({ k, values: d.V.map((row) => row[k]) }));
  let range: Range = [0, 1e-9];
  const reached = series[0].values.map((_, p) => {
    range = widened(
      range,
      series.map(({ values }) => values[p]),
    );
    return range;
  });
  return { series, reached };
});

export function valueAt({ values }: Series, x: number): number {
  const i = Math.floor(x);
  return values[i] + ((values[i + 1] ?? values[i]) - values[i]) * (x - i);
}

/** The scale grows with the lines, and never looks ahead. */
export function rangeAt({ series, reached }: Film, x: number): Range {
  const [low, high] = widened(
    reached[Math.floor(x)],
    series.map((line) => valueAt(line, x)),
  );
  return [1.1 * low, 1.1 * high];
}
