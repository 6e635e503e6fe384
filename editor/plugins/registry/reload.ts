// Asks the host for the plugins, and takes them over at once when everything of them is loaded.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { runAll } from '../../base/run-all';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import { forgetPictures } from '../../text/painting/kept';
import { opisBledow } from '../manager/errors';
import { PLogic } from '../sandbox/logic';
import { _uzupelnijKlip } from './complete-clip';
import { load, release } from './load';
import { unreadTargets } from './unread';
import { isUsable, type Loaded, type Plugin, state } from './state';

/** Resolves when they are there, or can't be had. */
export function reload(): Promise<void> {
  const turn = ++state._begun;
  state._gotowe = _reload(turn)
    .catch((error: unknown) => console.warn('pluginy:', error))
    .then(() => {
      state._ended = Math.max(state._ended, turn);
      tell();
    });
  return state._gotowe;
}

export const whenReady = (): Promise<void> => state._gotowe;

/** A plugin that seems to be missing may come at any moment. */
export const isComing = (): boolean => S._loading || state._ended < state._begun;

async function _reload(turn: number): Promise<void> {
  await PLogic.init();
  const { pluginy, dev } = await zx.plugins.list(S.projectPath);
  const usable = pluginy.filter(isUsable);
  for (const { widgets } of usable)
    for (const { layers } of Object.values(widgets))
      for (const layer of layers) layer.clip = _uzupelnijKlip(layer.clip);
  const loaded = new Map(
    await Promise.all(
      usable.map(async (plugin): Promise<[string, Loaded]> => [plugin.klucz, await load(plugin)]),
    ),
  );
  // A film shows the same plugins from its first frame to its last.
  await Media.exportEnded();
  if (turn === state._begun) return takeOver(pluginy, dev, loaded);
  for (const one of loaded.values()) release(one);
  // Who waits for this one needs what there is now.
  await state._gotowe;
}

const isTested = ({ zrodlo }: Plugin): boolean => zrodlo === 'test';

function takeOver(pluginy: Plugin[], dev: boolean, loaded: Map<string, Loaded>): void {
  // The host knows nothing of what is tried out.
  const tested = state.list.filter(isTested);
  for (const [key, before] of state._loaded) {
    if (tested.some(({ klucz }) => klucz === key)) loaded.set(key, before);
    else release(before);
  }
  use([...pluginy, ...tested], dev, loaded);
  for (const plugin of pluginy) if (plugin.zrodlo === 'dev') warnAuthor(plugin);
}

function warnAuthor(plugin: Plugin): void {
  const warnings = [...opisBledow(plugin.ostrzezenia), ...(isUsable(plugin) ? unreadTargets(plugin) : [])];
  for (const warning of warnings) PLogic._log(plugin.klucz, warning, true);
}

function use(list: Plugin[], dev: boolean, loaded: Map<string, Loaded>): void {
  for (const { fonts } of loaded.values()) for (const face of fonts.values()) document.fonts.add(face);
  forgetPictures();
  PLogic.creatorMode = dev;
  Object.assign(state, {
    list,
    _byKey: new Map(list.map((plugin) => [plugin.klucz, plugin])),
    _loaded: loaded,
    devMode: dev,
    rev: state.rev + 1,
  });
}

function tell(): void {
  runAll('plugins', state.onReload);
  redraw('timeline', 'panel', 'frame');
}

export interface Tested {
  plugin: Plugin;
  loaded: Loaded;
}

/** A plugin that only this window knows takes the place of the last one that was tried out. */
export function tryOut(tested: Tested | null): void {
  const loaded = new Map(state._loaded);
  for (const { klucz } of state.list.filter(isTested)) {
    release(loaded.get(klucz)!);
    loaded.delete(klucz);
  }
  const others = state.list.filter((plugin) => !isTested(plugin));
  if (tested) loaded.set(tested.plugin.klucz, tested.loaded);
  use(tested ? [...others, tested.plugin] : others, state.devMode, loaded);
  tell();
}
