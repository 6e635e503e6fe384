// The plugins that the user makes: a new one, what it says about itself, and the mode in which they are seen.
import type { ManifestFields } from '../../../common/bridge';
import { LANGUAGES } from '../../../common/plugins/format';
import { fits, RE_WERSJA } from '../../../common/plugins/patterns';
import { DEFAULT_NAMES } from '../../../common/plugins/texts';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { madePlugins } from '../maker/state';
import { type Plugin, Plugins } from '../plugins';
import { _uzyciaRoboczego } from './delete-created';
import { opisBledow, refused } from './errors';
import { _oknoTekstu } from './text-prompt';

/** So that the plugin is called by the usual name in every language. */
const usualNames = () => Object.fromEntries(LANGUAGES.map((language, i) => [language, DEFAULT_NAMES[i]]));

/** `then` gets the folder of the new plugin. */
export function newDevPlugin(then?: (folder: string) => unknown): void {
  const { t } = I18N;
  _oknoTekstu({
    title: t('plugins.newTitle'),
    hint: t('plugins.newHint'),
    fields: [
      { klucz: 'name', etykieta: t('plugins.fieldName'), wartosc: t('plugins.defaultName') },
      { klucz: 'author', etykieta: t('plugins.fieldAuthor'), wartosc: '' },
    ],
    async confirm({ name, author }) {
      const isUsual = Plugins._domyslneNazwy().has(name.trim());
      const made = await zx.plugins
        .create({ name, author, ...(isUsual && { names: usualNames() }) })
        .catch(refused);
      if (!made.ok) {
        U.toast(t('plugins.newFailed'), true);
        return false;
      }
      if (Plugins.devMode) await Plugins.reload();
      else await setDevMode(true);
      // Otherwise the user knows why it isn't seen. It is there: pressed again, OK would make a second one.
      if (Plugins.devMode) {
        U.toast(`🧩 ${t('plugins.newCreated', { name })}`);
        then?.(made.folder);
      }
      return true;
    },
  });
}

/** "1.1" means 1.1.0. */
function wholeVersion(typed: string): string {
  const parts = typed.trim().split('.');
  while (parts.length < 3) parts.push('0');
  return parts.join('.');
}

export function devSettingsDialog(plugin: Plugin): void {
  const { t } = I18N;
  const { folder, manifest } = plugin;
  const shown = {
    name: Plugins.name(plugin),
    author: manifest.author ?? '',
    version: manifest.version ?? '1.0.0',
    description: Plugins.t(plugin, manifest.description),
    license: manifest.license ?? '',
  };
  _oknoTekstu({
    title: `${t('plugins.devSettings')} — ${shown.name}`,
    hint: t('plugins.devSettingsHint'),
    fields: [
      { klucz: 'name', etykieta: t('plugins.fieldName'), wartosc: shown.name },
      { klucz: 'author', etykieta: t('plugins.fieldAuthor'), wartosc: shown.author },
      { klucz: 'version', etykieta: t('plugins.fieldVersion'), wartosc: shown.version },
      { klucz: 'description', etykieta: t('plugins.fieldDescription'), wartosc: shown.description },
      { klucz: 'license', etykieta: t('plugins.fieldLicense'), wartosc: shown.license },
    ],
    async confirm({ name, description, version: typed, ...others }) {
      const version = wholeVersion(typed);
      if (!fits(version, RE_WERSJA)) {
        U.toast(t('plugins.badVersion'), true);
        return false;
      }
      // Texts that weren't touched stay in all their languages.
      const dane: ManifestFields = {
        ...others,
        version,
        ...(name !== shown.name && { name }),
        ...(description !== shown.description && { description }),
        lang: I18N.lang,
      };
      const answer = await zx.plugins.setManifest({ folder: folder!, dane }).catch(refused);
      if (!answer.ok) {
        const errors = 'bledy' in answer ? opisBledow(answer.bledy ?? []) : [];
        U.toast(errors.slice(0, 2).join(' · ') || t('plugins.saveFailed'), true);
        return false;
      }
      await Plugins.reload();
      return true;
    },
  });
}

export async function setDevMode(on: boolean): Promise<void> {
  const { t } = I18N;
  const n = on ? 0 : madePlugins().reduce((clips, plugin) => clips + _uzyciaRoboczego(plugin), 0);
  if (n > 0 && !(await zx.confirmLoss(t('plugins.devOffQuestion', { n }), t('plugins.turnOff')))) return;
  await zx.plugins.setCreatorMode(on).catch(console.warn);
  await Plugins.reload();
  // The host remembers it in a file, which may not be writable.
  if (Plugins.devMode === on) U.toast(t(on ? 'plugins.devOn' : 'plugins.devOff'));
  else U.toast(t('plugins.saveFailed'), true);
}
