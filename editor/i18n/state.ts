// What the dictionary remembers.
import type { Lang } from '../../common/bridge';

export const state = {
  lang: 'pl' as Lang,
  /** Says what stands in place of a text that there isn't. Tests refuse it. */
  missing(key: string): string {
    reportError(new Error(`There is no text "${key}"`));
    return key;
  },
};
