// The colours that were picked last, kept over program starts.
import { parseColor } from '../../base/values/colours';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';

export const RECENT_KEY = 'zx-recent-colors';
const MAX = 16;

const isColour = (text: unknown): text is string => typeof text === 'string' && parseColor(text) !== null;

/** Newest first. */
export function _recent(): string[] {
  const list = storedJson(RECENT_KEY);
  return Array.isArray(list) ? list.filter(isColour) : [];
}

export function _pushRecent(colour: string): void {
  if (!isColour(colour)) return;
  const newest = colour.toLowerCase();
  const older = _recent().filter((other) => other.toLowerCase() !== newest);
  settings.setItem(RECENT_KEY, JSON.stringify([newest, ...older].slice(0, MAX)));
}
