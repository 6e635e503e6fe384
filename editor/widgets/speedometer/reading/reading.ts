// What the rest of the speedometer asks of the reading of films.
import type { WidgetClip, WidgetSettings } from '../../core/types';

/** Reads the film under the speedometer, or only its dirty stretches; true when readings were stored. */
export const analyze = async (_clip: WidgetClip, _options: { partial?: boolean } = {}): Promise<boolean> =>
  // not built yet
  false;

/** The share of the film under the speedometer that was read, 0..1. */
export const coverage = (_clip: WidgetClip): number =>
  // not built yet
  0;

/** Reads the shown frame and tells the result. */
export function testNow(_clip: WidgetClip): void {
  // not built yet
}

/** Learns the digits of the shown frame from what the user has typed. */
export function teach(_clip: WidgetClip, _typed: string): void {
  // not built yet
}

/** Ascending. */
export const learnedDigits = (_w: WidgetSettings): number[] =>
  // not built yet
  [];
