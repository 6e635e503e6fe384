// The emoji that the user keeps at hand in the sticker panel.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';

export const MY_KEY = 'zx-my-emoji';
const MY_MAX = 120;

/** Newest first. */
export function myEmoji(): string[] {
  const list = storedJson(MY_KEY);
  return Array.isArray(list) ? list.filter((emoji) => typeof emoji === 'string' && emoji !== '') : [];
}

export const isMyEmoji = (emoji: string): boolean => myEmoji().includes(emoji);

const save = (list: string[]): void => settings.setItem(MY_KEY, JSON.stringify(list.slice(0, MY_MAX)));

const graphemes = new Intl.Segmenter();

/** A family or a flag of several characters is one emoji. */
const _splitEmoji = (text: string): string[] =>
  Array.from(graphemes.segment(text), ({ segment }) => segment.trim()).filter(Boolean);

/** Answers how many are new. */
export function addMyEmoji(text: string): number {
  const known = myEmoji();
  const added = new Set(_splitEmoji(text).filter((emoji) => !known.includes(emoji)));
  if (added.size > 0) save([...[...added].reverse(), ...known]);
  return added.size;
}

export const removeMyEmoji = (emoji: string): void => save(myEmoji().filter((kept) => kept !== emoji));
