// The fonts that the font lists offer: those of the computer, once they have been read, and the program's own.
import { I18N } from '../../i18n/i18n';
import { state } from '../state';
import { BUNDLED_FONTS } from './files';

declare global {
  interface Window {
    /** The host allows it without a question; other browsers than Chromium lack it. */
    queryLocalFonts?(): Promise<{ family: string }[]>;
  }
}

/** Fonts of signs instead of letters. */
const SIGNS = /^(Marlett|Symbol|Webdings|Wingdings|MS Outlook|MT Extra|HoloLens)/i;

/** Until it ends, and where the fonts can't be read, the lists offer those of Windows. */
export async function loadSystemFonts(): Promise<void> {
  try {
    const installed = (await window.queryLocalFonts?.()) ?? [];
    const families = new Set(installed.map(({ family }) => family).filter((family) => !SIGNS.test(family)));
    if (families.size === 0) return;
    state.fonts = [...new Set([...BUNDLED_FONTS, ...families])].sort((a, b) => a.localeCompare(b, I18N.lang));
    console.log(`[czcionki] w systemie: ${families.size}`);
  } catch (error) {
    console.warn('queryLocalFonts:', error);
  }
}
