// Looks every visible text up by its key, in the language of the interface.
import type { Lang } from '../../common/bridge';

export const I18N = {
  DEFAULT: 'pl' as Lang,
  SUPPORTED: ['pl', 'en', 'es'] as readonly Lang[],
  lang: 'pl' as Lang,
  t: (key: string, _vars?: Record<string, string | number>): string => key,
  onChange: (_f: (lang: Lang) => void): void => {},
};

/** The texts of each language by their keys. */
export const ZX_LOCALES: Record<Lang, Record<string, string>> = { pl: {}, en: {}, es: {} };
