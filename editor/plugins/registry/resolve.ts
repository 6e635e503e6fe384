// Finds the plugin that draws a widget clip: the same one may be installed, being made, and carried by the project.
import type { WidgetDefinition } from '../../../common/bridge';
import { isSameMajor, porownajWersje } from '../../../common/plugins/format';
import { own } from '../../../common/records';
import type { PluginWidgetData } from '../../model/types';
import { isUsable, type Plugin, state } from './state';

export interface Resolved {
  plugin: Plugin;
  def: WidgetDefinition;
}

/** Null when the widget is missing. Projects may hold anything here. */
export function resolve(pw: Partial<PluginWidgetData> | undefined): Resolved | null {
  const { plugin: id, widget, version, dev } = pw ?? {};
  if (typeof id !== 'string' || typeof widget !== 'string') return null;
  const candidates = state.list.filter(
    (plugin) => isUsable(plugin) && plugin.manifest.id === id && own(plugin.widgets, widget),
  );
  const fits = ({ manifest }: Plugin): boolean => isSameMajor(manifest.version, version);
  const from = (source: Plugin['zrodlo']): Plugin[] => candidates.filter(({ zrodlo }) => zrodlo === source);
  // Other computers then show the same as the one on which the plugin was updated last.
  const embedded = from('embedded')
    .filter(fits)
    .sort((a, b) => porownajWersje(b.manifest.version, a.manifest.version));
  const plugin =
    from('installed').find(fits) ??
    from('dev').find(({ folder }) => folder === dev) ??
    from('dev')[0] ??
    embedded[0] ??
    from('installed')[0] ??
    candidates[0];
  return plugin ? { plugin, def: plugin.widgets[widget] } : null;
}
