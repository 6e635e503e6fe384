// The colours of the bars.
import { mixColor, opaqueHex } from '../../../base/values/colours';
import { S0 } from '../kit/s0';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';

/** Of bars that the camera hasn't reached. */
export const GREY = '#3a3f4b';

/** Where the colour of a bar begins, and where it ends. */
export function kolory(w: ChartSettings, d: Ready, k: number): [string, string] {
  const isOwn = w.barColors === 'custom';
  const first = opaqueHex(isOwn ? w.c1 : S0.color(d, k, w), '#808080');
  if (!w.grad) return [first, first];
  return [first, isOwn ? opaqueHex(w.c2, first) : mixColor(first, '#000000', 0.45)];
}
