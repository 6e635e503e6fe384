// The speedometer's own sections of the properties panel.
import type { WidgetClip } from '../../core/types';
import { dialSection } from './dial-section';
import { readingSection } from './reading-section';

export function _propsSpeedo(box: HTMLElement, clip: WidgetClip): void {
  readingSection(box, clip);
  dialSection(box, clip);
}
