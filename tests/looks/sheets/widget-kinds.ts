// Sheets of all kinds of widgets, as they come into the film.
import type { Clip } from '../../../editor/model/types';
import { S } from '../../../editor/model/s';
import { KINDS } from '../../../editor/widgets/core/kinds';
import { _placeDefault } from '../../../editor/widgets/core/place';
import { makeTextData } from '../../../editor/widgets/core/record';
import type { WidgetClip } from '../../../editor/widgets/core/types';
import { LIST } from '../../../editor/widgets/list';
import { overFilms, SECONDS, type Sheet } from './film';

/** As it comes to the timeline, with these settings and this look. */
export function widget(kind: string, settings: object = {}, look: object = {}): Partial<Clip> {
  const text = { ...makeTextData(kind), ...look };
  const clip: WidgetClip = { ...S.makeClip(null, 0, SECONDS), type: 'text', text };
  KINDS[kind].onAdd?.(clip);
  Object.assign(text.widget, settings);
  _placeDefault(clip);
  return { type: 'text', text };
}

/** Over each film. */
const MOMENTS = [0.5, 3, SECONDS + 0.5, SECONDS + 3];

export const WIDGET_KINDS: Record<string, Sheet> = {
  widgets: overFilms(Object.keys(LIST), MOMENTS, (kind) => widget(kind)),
  'upright-widgets': overFilms(Object.keys(LIST), MOMENTS, (kind) => widget(kind), true),
};
