// Reads the shown frame as soon as the region has moved, so that the user sees whether it holds the digits.
import { redraw } from '../../../base/redraw';
import type { WidgetClip } from '../../core/types';
import { DigitOCR } from '../../digits/digit-ocr';
import type { DigitReadResult } from '../../digits/types';
import { _cropNow } from '../reading/shown-digits';
import { _templates } from '../reading/templates';
import { state } from '../state';

export async function _liveRead(clip: WidgetClip): Promise<DigitReadResult | null> {
  const shown = _cropNow(clip);
  if ('err' in shown) {
    state._live.delete(clip.id);
    return null;
  }
  const { data, w, h, wide } = shown.img;
  const result = DigitOCR.read(data, w, h, await _templates(clip.text.widget), wide);
  state._live.set(clip.id, { srcT: shown.srcT, v: result.ok ? result.value : null });
  redraw('frame');
  return result;
}
