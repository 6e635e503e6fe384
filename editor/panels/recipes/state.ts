// What the window of recipes remembers.
import type { Recipe } from './types';

export const state = {
  list: [] as Recipe[],
  /** The recipe that is shown. */
  activeId: null as string | null,
  _running: false,
  _cancel: false,
};
