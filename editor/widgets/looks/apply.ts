// Gives widgets another look.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { TextClips } from '../../text/text-clips';
import { isWidget, kindOf } from '../core/kinds';
import { holdPlace } from '../core/place';
import { configOnly, makeTextData } from '../core/record';
import type { CustomLook, WidgetClip, WidgetText } from '../core/types';
import { settleLook } from './remember';
import { series } from './store';

function restyle(text: WidgetText, look: CustomLook | undefined): void {
  const { widget, ...pattern } = makeTextData(text.widget.kind, look);
  Object.assign(text, TextClips._styleOf(pattern), { _styleId: pattern._styleId });
  for (const setting of Object.keys(configOnly(text.widget))) delete text.widget[setting];
  Object.assign(text.widget, configOnly(widget));
}

/**
 * One undo step for all; the answer is how many are of that kind. Null is the look of new widgets. What belongs to
 * the clips themselves stays, like labels, times and readings.
 */
export function applyLook(clips: Clip[], kind: string, look: CustomLook | null): number {
  const widgets = clips.filter(
    (clip): clip is WidgetClip => isWidget(clip) && clip.text.widget.kind === kind,
  );
  if (widgets.length === 0) return 0;
  S.edit(() => {
    for (const clip of widgets) {
      const settle = holdPlace(clip);
      restyle(clip.text, look ?? undefined);
      kindOf(clip.text)?.onLook?.(clip);
      settle();
      settleLook(clip);
    }
    series._seria = null;
  });
  return widgets.length;
}
