// Values between two others: numbers and colours glide, everything else changes half way.
import type { WidgetCurve } from '../../../common/bridge';
import { isColour } from '../../../common/plugins/patterns';
import { clamp } from '../../base/values/numbers';
import { mixColor } from '../../base/values/colours';
import { KRZYWE } from '../curves';

export const ease = (p: number, curve: WidgetCurve = 'linear'): number =>
  (Object.hasOwn(KRZYWE, curve) ? KRZYWE[curve] : KRZYWE.linear)(clamp(p, 0, 1));

/** `k` beyond 0 and 1 leads numbers beyond the two. */
export function mix(a: unknown, b: unknown, k: number): unknown {
  if (typeof a === 'number' && typeof b === 'number') return a + (b - a) * k;
  if (isColour(a) && isColour(b)) return mixColor(a, b, k);
  return k < 0.5 ? a : b;
}
