// Turns the value of a source into that of a field, along points that the widget's maker has set.
import type { MapValue, ValueMap } from '../../../common/bridge';
import { _coerce } from '../../model/coerce';
import { ease, mix } from './mix';
import { format } from './texts';
import type { Scope } from './types';

/**
 * Finds the first segment that ends at or after x. At a doubled point the earlier segment
 * therefore wins: with points 0, 10, 10, 20, x = 10 gives out[1], and anything above it starts
 * from out[2].
 */
function along({ in: points = [], curve, clamp }: ValueMap, out: MapValue[], x: number): unknown {
  const share = (i: number): number => (x - points[i]) / (points[i + 1] - points[i] || 1);
  const last = points.length - 1;
  const isBefore = x <= points[0];
  if (!isBefore && x < points[last]) {
    const next = points.findIndex((point, i) => i > 0 && x <= point);
    const i = (next > 0 ? next : last) - 1;
    return mix(out[i], out[i + 1], ease(share(i), curve));
  }
  const edge = isBefore ? out[0] : out[last];
  // Beyond the ends, only numbers with `clamp: false` go on in a straight line, without the curve;
  // colours and words stop at the edge.
  if (clamp !== false || typeof edge !== 'number') return edge;
  const i = isBefore ? 0 : last - 1;
  return mix(out[i], out[i + 1], share(i));
}

export function mapValue(raw: unknown, map: ValueMap | undefined, sc: Scope): unknown {
  if (!map) return raw;
  const { in: points, out, format: template } = map;
  let value = raw;
  // A single output holds for any input, so the raw value isn't even read.
  if (out?.length === 1) [value] = out;
  else if (points && out) value = along(map, out, _coerce(0, raw));
  return template === undefined ? value : format(template, value, sc);
}
