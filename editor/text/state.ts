// What the module of texts remembers while the program runs.
import { WINDOWS_FAMILIES } from './fonts/drawn-family';
import { BUNDLED_FONTS } from './fonts/files';

export const state = {
  /** The families that font lists offer; read it when a list is built. */
  fonts: [...WINDOWS_FAMILIES, ...BUNDLED_FONTS],
  /** Until then texts may be drawn with other faces than theirs. */
  fontsReady: false,

  /** "Patterns": how the selected clips looked when they were selected, by their ids. */
  _wzorce: new Map<string, string>(),
  /** "Series": the clip that the user is changing, and the own style that follows it. */
  _seria: null as { clipId: string; entryId: string } | null,
};
