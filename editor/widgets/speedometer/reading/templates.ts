// The digits with which a speedometer's film is compared.
import { TextClips } from '../../../text/text-clips';
import type { WidgetSettings } from '../../core/types';
import { DigitOCR } from '../../digits/digit-ocr';
import type { DigitTemplate } from '../../digits/types';
import { settingsOf } from '../settings';
import { _renderDigit } from './font-digits';

/** Those of fonts are kept: the program's own must be there by then. */
export async function _templates(w: WidgetSettings): Promise<DigitTemplate[]> {
  await TextClips.loadBundledFonts();
  return DigitOCR.templates(settingsOf(w).learned, _renderDigit);
}

/** Ascending. */
export function learnedDigits(w: WidgetSettings): number[] {
  const digits = settingsOf(w).learned.flatMap((packed) => DigitOCR.unpack(packed)?.d ?? []);
  return [...new Set(digits)].sort((a, b) => a - b);
}
