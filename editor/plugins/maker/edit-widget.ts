// Opens a widget that the user has made before.
import type { WidgetDefinition } from '../../../common/bridge';
import { own } from '../../../common/records';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { I18N } from '../../i18n/i18n';
import { ColorGrade } from '../../image/grading/color-grade';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { resolve } from '../clip/resolve';
import { type Plugin, Plugins } from '../plugins';
import { _enter, mayEnter } from './enter';
import { _tmpObraz } from './package-pictures';
import { type LayerMarker, state } from './state';

const MOST_FAULTS = 5;

/** The program knows only the parts that it understands, and would save no others. */
async function mayLoseFaults({ bledy }: Plugin, widgetId: string): Promise<boolean> {
  const faults = bledy.filter((fault) => fault.startsWith(`widgets/${widgetId}.json: `));
  const list = faults.slice(0, MOST_FAULTS).join('\n');
  return faults.length === 0 || U.confirm(I18N.t('pwe.openFaulty', { list }));
}

/** `instance` is a clip that shows it, with the films that were chosen there. */
export async function editWidget(plugin: Plugin, widgetId: string, instance?: Clip): Promise<void> {
  const found = own(plugin.widgets, widgetId) as WidgetDefinition | undefined;
  if (!found || !(await mayLoseFaults(plugin, widgetId)) || !(await mayEnter())) return;
  const { layers, ...def } = deepClone(found);
  const chosen = def.params.flatMap(({ key, type }) => {
    const value = type === 'media' ? own(instance?.pw?.params, key) : null;
    return S.mediaById((own(value, 'mediaId') as string) ?? null) ? [[key, deepClone(value)]] : [];
  });
  const slotMedia = Object.fromEntries(chosen) as Record<string, unknown>;
  const markers = new Map<string, LayerMarker>();
  const clips = layers.map((layer): Clip => {
    const { id, name, slot = null, repeat = null, behaviors = [], hidden = false } = layer;
    markers.set(id, { name, slot, repeat, behaviors, hidden });
    // Those of a plugin with a fault elsewhere aren't complete yet.
    const clip = Plugins._uzupelnijKlip(layer.clip) as unknown as Clip;
    ColorGrade.keepLut(clip);
    // A layer whose picture the user chooses shows what comes with it.
    const param = def.params.find(({ key, type }) => type === 'image' && key === slot);
    const asset = layer.asset ?? (param?.default as string | undefined);
    const path = asset && own(plugin.sciezki, asset);
    const film = clip.type === 'video' && slot ? own(slotMedia, slot) : null;
    return {
      ...clip,
      id,
      duration: clip.duration > 0 ? clip.duration : def.time.dur - clip.start,
      mediaId: typeof path === 'string' ? _tmpObraz(path, asset!, plugin.klucz) : null,
      ...(film as Pick<Clip, 'mediaId' | 'in'> | null),
    };
  });
  const sounds = def.sounds.map((sound) => ({ ...sound, _name: sound.asset.replace(/^assets\//, '') }));
  const target = { folder: plugin.folder!, widgetId };
  _enter({ def: { ...def, sounds }, target, wymiana: null, slotMedia, clips, markers });
}

export async function editInstance(clip: Clip): Promise<void> {
  const resolved = resolve(clip);
  if (resolved?.plugin.zrodlo === 'dev') return editWidget(resolved.plugin, resolved.def.id, clip);
  U.toast(I18N.t(state.active ? 'pwe.alreadyEditing' : 'pwe.onlyDev'), true);
}
