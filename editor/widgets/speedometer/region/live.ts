// Reads the shown frame as soon as the region has moved, so that the user sees whether it holds the digits.
import type { WidgetClip } from '../../core/types';

export function _liveRead(_clip: WidgetClip): void {
  // not built yet
}
