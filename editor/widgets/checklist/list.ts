// What stands on a checklist, and when it is ticked off.
import { isRecord } from '../../model/coerce';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

export interface Item {
  text: string;
  /** Seconds from the clip's start; null: not ticked. */
  t: number | null;
}

export const checklistDefaults = () => ({
  /** In the order in which they stand there. */
  items: [] as Item[],
  title: '',
  /** "square" or "circle". */
  box: 'square',
  accent: '#34c759',
  strike: true,
  dimDone: true,
  /** Each item comes when the one before it is ticked. */
  progressive: false,
  panel: true,
  panelColor: '#0b0f14',
  panelAlpha: 0.55,
});
export type Checklist = ReturnType<typeof checklistDefaults>;

/** The stored records themselves, which may be changed within an edit. */
export const itemsOf = ({ items }: WidgetSettings): Item[] =>
  (Array.isArray(items) ? items : []).filter((item): item is Item => isRecord(item));

export function readChecklist(w: WidgetSettings): Checklist {
  const read = readSettings(checklistDefaults(), w);
  return { ...read, items: itemsOf(w), title: read.title.trim() };
}

export const isTicked = ({ t }: Item, tl = Infinity): boolean =>
  typeof t === 'number' && Number.isFinite(t) && tl >= t - 1e-6;
