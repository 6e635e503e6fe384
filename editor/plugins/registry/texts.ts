// The texts that plugins bring, in the language of the interface.
import type { LocalText } from '../../../common/bridge';
import { LANGUAGES } from '../../../common/plugins/format';
import { own } from '../../../common/records';
import { I18N, ZX_LOCALES } from '../../i18n/i18n';
import type { Plugin } from './state';

type Text = string | LocalText | null | undefined;

/** What is asked for first, first. */
const wanted = () => [I18N.lang, ...LANGUAGES];

/** A text that begins with "@" is a key of the plugin's own translations. */
export function t(plugin: Pick<Plugin, 'tlumaczenia'> | null, given: Text, missing = ''): string {
  const languages = wanted();
  const text =
    typeof given === 'string' ? given : languages.map((language) => given?.[language]).find(Boolean);
  if (!plugin || !text?.startsWith('@')) return text || missing;
  const key = text.slice(1);
  const found = languages.map((language) => own(plugin.tlumaczenia[language], key)).find(Boolean);
  return typeof found === 'string' ? found : key;
}

export const _domyslneNazwy = (): Set<string> =>
  new Set(LANGUAGES.map((language) => ZX_LOCALES[language]['plugins.defaultName']!));

/** One that still has the name that new plugins get is called so in every language. */
export function name(plugin: Pick<Plugin, 'manifest' | 'tlumaczenia'> | null): string {
  if (!plugin) return '';
  const { name: own, id } = plugin.manifest;
  const names = Object.values(own ?? {});
  const usual = _domyslneNazwy();
  if (names.length > 0 && names.every((one) => usual.has(one.trim()))) return I18N.t('plugins.defaultName');
  return t(plugin, own, id);
}
