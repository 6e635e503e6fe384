// Puts widgets of plugins on the timeline.
import { own } from '../../../common/records';
import type { WidgetDefinition } from '../../../common/bridge';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { textTrackFor } from '../../timeline/placing/free-text-track';
import { addClip } from '../../timeline/placing/track-clips';
import { Widgets } from '../../widgets/widgets';
import { type Plugin, Plugins } from '../plugins';
import { name, resolve } from './resolve';
import { addSounds } from './sounds';

/** Seconds; just after the playhead, where one film ends the next is seen. */
const JUST_AFTER = 0.001;
/** A shorter rest of film sets no length. */
const LEAST = 1;

function lengthOf({ fitDuration, time }: WidgetDefinition, start: number): number {
  const film = fitDuration === 'video' ? Widgets._videoAt(start + JUST_AFTER) : null;
  const rest = film ? endOf(film) - start : 0;
  return rest >= LEAST ? rest : time.dur;
}

/** With the settings that it comes with. */
export function newInstance(plugin: Plugin, def: WidgetDefinition, start: number, duration: number): Clip {
  const { id, version } = plugin.manifest;
  return {
    ...S.makeClip(null, start, duration),
    type: 'pwidget',
    pw: {
      plugin: id!,
      version: version!,
      widget: def.id,
      params: Object.fromEntries(def.params.map((p) => [p.key, deepClone(p.default) ?? null])),
      ...(plugin.zrodlo === 'dev' && { dev: plugin.folder! }),
    },
  };
}

/** At the playhead. Null when there is no such widget. */
export function add(pluginKey: string, widgetId: string): Clip | null {
  const plugin = Plugins.get(pluginKey);
  const def = own(plugin?.widgets, widgetId) as WidgetDefinition | undefined;
  if (!plugin || !def) return null;
  const start = Playback.editTime();
  const clip = newInstance(plugin, def, start, lengthOf(def, start));
  S.edit(() => addClip(textTrackFor(clip), clip));
  S.select([clip.id]);
  openTab('pwidget');
  U.toast(`🧩 ${I18N.t('pwidget.added', { name: name(clip) })}`);
  // Those that belong to events come later, when the user has set these.
  const hasSounds = def.sounds.some(({ at }) => !/^(event|item):/.test(String(at)));
  const ready = hasSounds ? addSounds(clip.id, true) : Promise.resolve();
  const isCovered = plugin.zrodlo === 'dev' && resolve(clip)?.plugin.zrodlo === 'installed';
  // Last: a notice takes the place of the one before.
  if (isCovered) void ready.then(() => U.toast(I18N.t('pwidget.installedShown'), true));
  return clip;
}
