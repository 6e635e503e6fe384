// The time curves of plugin widgets: progress in, eased progress out.
import type { WidgetCurve } from '../../common/bridge';
import { EASINGS } from '../preview/animations/curves';

/** Made for 0 to 1; "back" and "elastic" rise above 1 before they settle. */
export const KRZYWE: Readonly<Record<WidgetCurve, (p: number) => number>> = {
  ...EASINGS,
  smooth: (p) => p ** 2 * (3 - 2 * p),
  step: (p) => (p < 1 ? 0 : 1),
};
