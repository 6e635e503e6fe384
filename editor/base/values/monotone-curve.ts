// A smooth curve through points that never runs beyond them.

interface CurvePoint {
  t: number;
  v: number;
}

/**
 * The value at `x`, by the monotone interpolation of Fritsch and Carlson: it comes to rest only where the points turn
 * or stay level. The points ascend by `t`.
 */
export function pchip(points: readonly CurvePoint[], x: number): number {
  const last = points.length - 1;
  if (last < 0) return 0;
  if (x <= points[0].t || last === 0) return points[0].v;
  if (x >= points[last].t) return points[last].v;
  let i = 0;
  while (i < last - 1 && x > points[i + 1].t) i++;

  const length = (j: number): number => Math.max(1e-6, points[j + 1].t - points[j].t);
  const rise = (j: number): number => (points[j + 1].v - points[j].v) / length(j);
  const slopeAt = (j: number): number => {
    if (j === 0) return rise(0);
    if (j === last) return rise(last - 1);
    const [before, after] = [rise(j - 1), rise(j)];
    if (before * after <= 0) return 0;
    const [w1, w2] = [2 * length(j) + length(j - 1), length(j) + 2 * length(j - 1)];
    return (w1 + w2) / (w1 / before + w2 / after);
  };
  const steepest = 3 * rise(i);
  const limited = (slope: number): number => {
    if (slope * steepest <= 0) return 0;
    return Math.abs(slope) > Math.abs(steepest) ? steepest : slope;
  };

  const H = length(i);
  const p = (x - points[i].t) / H;
  return (
    (2 * p ** 3 - 3 * p ** 2 + 1) * points[i].v +
    (p ** 3 - 2 * p ** 2 + p) * H * limited(slopeAt(i)) +
    (3 * p ** 2 - 2 * p ** 3) * points[i + 1].v +
    (p ** 3 - p ** 2) * H * limited(slopeAt(i + 1))
  );
}
