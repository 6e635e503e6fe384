// The looks of widgets that the user made by hand, kept over program starts.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { debounce } from '../../base/debounce';
import { deepClone } from '../../base/values/deep-clone';
import { uid } from '../../base/values/numbers';
import { isRecord } from '../../model/coerce';
import { newSeries } from '../../text/styles/series';
import { TextClips } from '../../text/text-clips';
import { configOnly } from '../core/record';
import type { CustomLook, WidgetText } from '../core/types';

const KEY = 'zx-widget-custom-styles';
const MOST = 16;

/**
 * Shared state: the watcher of changes by hand works on it, applyLook ends the running series, and
 * removeLook ends it if its look is the one that goes.
 */
export const series = newSeries();

/**
 * Checks the shape alone. A kind that no longer exists passes, so whoever draws or applies a look
 * has to check that.
 */
const isLook = (entry: unknown): entry is CustomLook =>
  isRecord(entry) &&
  typeof entry.id === 'string' &&
  typeof entry.kind === 'string' &&
  isRecord(entry.style) &&
  isRecord(entry.widget);

/** Newest first; of one kind, or of all. */
export function customLooks(kind?: string): CustomLook[] {
  const list = storedJson(KEY);
  if (!Array.isArray(list)) return [];
  return list.filter(isLook).filter((look) => kind === undefined || look.kind === kind);
}

const SHOW_DELAY_MS = 400;

/** Called a moment after the list has changed. */
export const onLooks: (() => void)[] = [];
const showSoon = debounce(() => onLooks.forEach((show) => show()), SHOW_DELAY_MS);

/**
 * Cuts from the end, so callers must put the newest look first: of 17 entries the last one is
 * lost.
 */
export function saveLooks(list: CustomLook[]): void {
  settings.setItem(KEY, JSON.stringify(list.slice(0, MOST)));
  showSoon();
}

/**
 * Passing the id of a running look replaces that look instead of adding one. The settings are
 * cloned, so later changes to the widget don't reach the stored look.
 */
export const newLook = (t: WidgetText, id = `w${uid()}`): CustomLook => ({
  id,
  kind: t.widget.kind,
  style: TextClips._styleOf(t),
  widget: deepClone(configOnly(t.widget)),
});

export function removeLook(id: string): void {
  saveLooks(customLooks().filter((look) => look.id !== id));
  // Otherwise the next change by hand would go on under the id of a look that is gone.
  if (series._seria?.entryId === id) series._seria = null;
}
