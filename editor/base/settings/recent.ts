// The effects, transitions, stickers and so on that the user took last, kept over program starts.
import { settings } from './settings';
import { storedJson } from './stored-json';

const CATS = ['fx', 'trans', 'text', 'sticker', 'bg', 'sfx'] as const;
type RecentCategory = (typeof CATS)[number];

const MAX = 8;
const storeKey = (category: RecentCategory): string => `zx-recent-${category}`;

/** Newest first. */
function get(category: RecentCategory): string[] {
  const list = storedJson(storeKey(category));
  return Array.isArray(list) ? list.filter((key) => typeof key === 'string') : [];
}

function push(category: RecentCategory, key: string | null | undefined): void {
  if (!key) return;
  const list = [key, ...get(category).filter((other) => other !== key)].slice(0, MAX);
  settings.setItem(storeKey(category), JSON.stringify(list));
}

function clear(): void {
  for (const category of CATS) settings.removeItem(storeKey(category));
}

export const Recent = { get, push, clear };
