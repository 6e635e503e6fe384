// What a new widget consists of, and which of its settings make up its look.
import { deepClone } from '../../base/values/deep-clone';
import { TextClips } from '../../text/text-clips';
import { defaults, KINDS, kindOf, name } from './kinds';
import type { CustomLook, WidgetSettings, WidgetText } from './types';

/** The text of a new widget, in a look of the user's own when that belongs to the kind. */
export function makeTextData(id: string, look?: CustomLook): WidgetText {
  const t: WidgetText = {
    // It is never drawn, but a text without words isn't there for the frame.
    ...TextClips.makeTextData({ ...(KINDS[id]?.text as object), id: `widget.${id}`, text: name(id) }),
    widget: defaults(id),
  };
  if (look?.kind !== id) return t;
  const { style, widget } = deepClone(look);
  return { ...t, ...style, widget: { ...t.widget, ...widget, kind: id }, _styleId: look.id };
}

/** Settings that belong to one clip, whatever its kind. */
const CLIP_DATA = [
  'kind',
  'label',
  'startAt',
  'stopAt',
  'source',
  'manual',
  'read',
  'learned',
  'autoMaxBase',
];

/** The settings that make up a look. */
export function configOnly(w: WidgetSettings): Record<string, unknown> {
  const left = new Set([...CLIP_DATA, ...(KINDS[w.kind]?.perClip ?? [])]);
  return Object.fromEntries(Object.entries(w).filter(([setting]) => !left.has(setting)));
}

export const isGraphic = (t: Partial<WidgetText>): boolean =>
  Boolean(t.widget && kindOf(t as WidgetText)?.graphic?.(t as WidgetText));
