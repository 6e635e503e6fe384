// What the module of texts remembers while the program runs.
import { WINDOWS_FAMILIES } from './fonts/drawn-family';
import { BUNDLED_FONTS } from './fonts/files';
import { newSeries } from './styles/series';

export const state = {
  /** The families that font lists offer; read it when a list is built. */
  fonts: [...WINDOWS_FAMILIES, ...BUNDLED_FONTS],
  /** Until then texts may be drawn with other faces than theirs. */
  fontsReady: false,

  ...newSeries(),
};
