// Shows the widget that is being made as its users will see it: a clip with a panel, on a timeline of its own.
import { sprawdzWidget } from '../../../common/plugins/checks/widget';
import { own } from '../../../common/records';
import type { WidgetDefinition } from '../../../common/bridge';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { newInstance } from '../clip/add';
import { type Plugin, Plugins } from '../plugins';
import { load, release } from '../registry/load';
import { tryOut } from '../registry/reload';
import { zbierz } from './collect';
import { type EditRecord, inTurn, state, targetPlugin } from './state';
import { openBefore, openInstead } from './switch';

const KEY = '__test__';

/** The widget as a plugin that only this window knows, with all files of the plugin that it belongs to. */
function testPlugin(): Plugin {
  const { widget, assets } = zbierz();
  const target = targetPlugin();
  const sciezki = { ...target?.sciezki, ...Object.fromEntries(assets.map(({ src, as }) => [as, src])) };
  const id = widget.id || 'test';
  const files = new Set(Object.keys(sciezki));
  const logika = target?.logika ?? {};
  // The form in which the program gets every widget; what is wrong with it is said when it's saved.
  const def = sprawdzWidget(
    { ...widget, id },
    { assets: files, logika: new Set(Object.keys(logika)) },
  ).widget!;
  for (const layer of def.layers) layer.clip = Plugins._uzupelnijKlip(layer.clip);
  return {
    klucz: KEY,
    zrodlo: 'test',
    folder: null,
    ok: true,
    bledy: [],
    ostrzezenia: [],
    manifest: {
      id: KEY,
      version: '0.0.0',
      name: { pl: 'Test' },
      widgets: [id],
      embeddable: false,
      logic: Boolean(def.logic),
    },
    widgets: { [id]: def },
    tlumaczenia: target?.tlumaczenia ?? {},
    logika: def.logic ? { [def.logic]: own(logika, def.logic) as string } : {},
    pusty: false,
    sciezki,
    podpis: { stan: 'brak' },
    wlaczony: true,
  };
}

/** With the films and pictures that were chosen while the widget was made. */
export function filledInstance(
  plugin: Plugin,
  def: WidgetDefinition,
  start: number,
  { slotMedia }: EditRecord,
): Clip {
  const clip = newInstance(plugin, def, start, def.time.dur);
  for (const { key } of def.params)
    if (Object.hasOwn(slotMedia, key)) clip.pw!.params[key] = deepClone(slotMedia[key]);
  return clip;
}

export const testOn = (): Promise<void> => inTurn(start);

async function start(): Promise<void> {
  const ed = state._ed;
  if (!ed || !state.active || state.testMode || state.isBusy()) return;
  const plugin = testPlugin();
  const loaded = await load(plugin);
  // The user may have closed the widget meanwhile, or begun an export.
  if (!state.active || state._ed !== ed || state.testMode || state.isBusy()) return release(loaded);
  const [def] = Object.values(plugin.widgets);
  const clip = filledInstance(plugin, def, 0, ed);
  tryOut({ plugin, loaded });
  openInstead(S.project.name, [{ ...S.makeTrack('text', I18N.t('pwe.testTrack')), clips: [clip] }]);
  state.testMode = true;
  S.select([clip.id]);
  openTab('pwidget');
  U.toast(`▶ ${I18N.t('pwe.testHint')}`);
}

/** Takes over the script that was saved in a text editor meanwhile. */
export async function renewLogic(): Promise<void> {
  const plugin = Plugins.get(KEY);
  const [file, code] = Object.entries(plugin?.logika ?? {})[0] ?? [];
  const now = file && targetPlugin()?.logika[file];
  if (!plugin || !now || now === code) return;
  const renewed = { ...plugin, logika: { [file]: now } };
  const loaded = await load(renewed);
  if (Plugins.get(KEY) === plugin) tryOut({ plugin: renewed, loaded });
  else release(loaded);
}

/** Films, and the frames of a character, would have to be chosen again for each test. */
const isKept = (value: unknown): boolean =>
  Array.isArray(value)
    ? value.some((item) => Object.values(item ?? {}).some(isKept))
    : !!own(value, 'mediaId');

export function testOff(): void {
  if (!state.testMode) return;
  const { slotMedia } = state._ed!;
  const clip = S.project.tracks.flatMap(({ clips }) => clips).find(({ pw }) => pw?.plugin === KEY);
  for (const [key, value] of Object.entries(clip?.pw?.params ?? {}))
    if (isKept(value)) slotMedia[key] = deepClone(value);
  openBefore();
  state.testMode = false;
  tryOut(null);
}
