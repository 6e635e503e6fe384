// The register of widget kinds.
import { I18N, type TextKey } from '../../i18n/i18n';
import { _coerce } from '../../model/coerce';
import type { Clip } from '../../model/types';
import type { WidgetClip, WidgetGroup, WidgetKind, WidgetSettings, WidgetText } from './types';

/** By their ids, in the order of their tiles. Ids also come from project files: hence no prototype. */
export const KINDS: Record<string, WidgetKind> = Object.create(null);

/** The icons of the groups, in the order of their tiles; their names are texts under `widget.group.`. */
export const GROUPS: Record<WidgetGroup, string> = {
  time: '⏱️',
  numbers: '📊',
  channel: '📣',
  vehicle: '🏍️',
  point: '🔍',
  objects: '🧊',
  charts: '📈',
};

export function register(id: string, kind: WidgetKind): void {
  KINDS[id] = kind;
}

export const available = (id: string): boolean => id in KINDS;

export const isWidget = (clip: Clip): clip is WidgetClip =>
  clip.type === 'text' && Boolean(clip.text?.widget);

/** A project may hold kinds that this version doesn't know: these keep their settings and draw nothing. */
export const kindOf = (t: WidgetText): WidgetKind | undefined => KINDS[t.widget.kind];

export const name = (id: string): string => (available(id) ? I18N.t(`widget.${id}` as TextKey) : id);
export const ico = (id: string): string => KINDS[id]?.ico ?? '🎛️';

export const defaults = (id: string): WidgetSettings => ({ kind: id, ...KINDS[id]?.defaults() });

/** The stored settings with the types of the kind's own: what is missing or damaged has its default. */
export const readSettings = <Settings extends object>(missing: Settings, w: WidgetSettings): Settings =>
  _coerce(missing, w);
