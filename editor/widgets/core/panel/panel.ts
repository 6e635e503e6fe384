// What the timeline and the properties panel show of a widget.
import type { PanelKind, WidgetKind } from '../../../panels/kinds';
import type { BlockKind } from '../../../timeline/kinds';
import type { Clip } from '../../../model/types';
import { _lookSection } from '../../looks/section';
import { eventMarkers, removeEventAtLocal } from '../events';
import { ico, kindOf, name } from '../kinds';
import { isGraphic } from '../record';
import type { WidgetClip } from '../types';

/**
 * Needs a clip whose text has a widget, as the cast checks nothing. For a kind that isn't
 * registered the name is its bare id and the icon the general one.
 */
const info = (clip: Clip): ReturnType<PanelKind['info']> => {
  const { kind } = (clip as WidgetClip).text.widget;
  return { name: name(kind), icon: ico(kind) };
};

/**
 * The look comes first, then the kind's own controls; an unknown kind gets the look alone.
 */
function renderProps(box: HTMLElement, clip: WidgetClip): void {
  _lookSection(box, clip);
  kindOf(clip.text)?.props(box, clip, clip.text.widget);
}

export const widgetPanel: WidgetKind = {
  info,
  build: (box, clip) => renderProps(box, clip as WidgetClip),
  isGraphic: ({ text }) => isGraphic(text!),
  // An unknown kind counts as having text, since only a registered one can set `noText`.
  hasText: (clip) => !kindOf((clip as WidgetClip).text)?.noText,
};

export const widgetBlock: BlockKind = {
  label(clip) {
    const { icon, name: title } = info(clip);
    return `${icon} ${title}`;
  },
  fault: () => null,
  moments: (clip) =>
    eventMarkers(clip as WidgetClip).map((marker) => ({
      ...marker,
      // The event is found by the marker's time, not by its position in the list.
      remove: () => void removeEventAtLocal(clip as WidgetClip, marker.t),
    })),
  tab: 'text',
};
