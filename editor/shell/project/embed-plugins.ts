// Lets a project carry the plugins that it uses, so that it opens on other computers too.
import { zx } from '../../base/bridge';
import { Plugins } from '../../plugins/plugins';
import { PWidget } from '../../plugins/pwidget';

/** After the project was written to its place. What can't be copied doesn't stop the saving. */
export async function _embedPlugins(projectPath: string): Promise<void> {
  const clips = PWidget.wszystkie();
  if (clips.length === 0) return;
  await Plugins.whenListed();
  const used = new Set(clips.map((clip) => PWidget.resolve(clip)?.plugin));
  const lista = [...used].flatMap((plugin) => {
    const isFinished = plugin?.zrodlo === 'installed' || plugin?.zrodlo === 'embedded';
    return isFinished && plugin.manifest.embeddable !== false ? [{ klucz: plugin.klucz }] : [];
  });
  if (lista.length === 0) return;
  const answer = await zx.plugins
    .embed({ projectPath, lista })
    .catch((error: unknown) => ({ ok: false, error }));
  if (!answer.ok) console.warn('osadzanie pluginów:', answer);
}

/** Names of the widgets in the film that it can't carry: their plugin is still being made. */
export const widgetsLeftBehind = (): string[] => {
  const clips = PWidget.wszystkie().filter((clip) => PWidget.resolve(clip)?.plugin.zrodlo === 'dev');
  return [...new Set(clips.map(PWidget.name))];
};
