// The host's texts in the editor's language.
import type { Lang } from '../common/bridge';
import { hostText, MAIN_STRINGS, type HostText } from '../common/host-texts';
import { state } from './state';

export const M = (key: HostText): string => hostText(state.currentLang, key);

/** Anything but the code of one of the languages leaves the language as it was. */
export function setLang(lang: unknown): void {
  if (typeof lang === 'string' && Object.hasOwn(MAIN_STRINGS, lang)) state.currentLang = lang as Lang;
}
