// Asks the host for the plugins, and takes them over together once they are loaded; a late one follows by itself.
import { runAll } from '../../../desktop/page/run-all';
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import { forgetPictures } from '../../text/painting/kept';
import { opisBledow } from '../manager/errors';
import { PLogic } from '../sandbox/logic';
import { _uzupelnijKlip } from './complete-clip';
import { load, release } from './load';
import { unreadTargets } from './unread';
import { isUsable, type Loaded, type Plugin, state } from './state';

/** Milliseconds that the others wait for a plugin. */
const PATIENCE = 3000;

/** Resolves when they are there, or can't be had. */
export function reload(): Promise<void> {
  const turn = ++state._begun;
  let late: Promise<void> | undefined;
  const warn = (error: unknown): void => console.warn('pluginy:', error);
  state._listed = _reload(turn, (rest) => void (late = rest))
    .catch(warn)
    .then(() => {
      state._ended = Math.max(state._ended, turn);
      tell();
    });
  state._gotowe = state._listed.then(() => late).catch(warn);
  return state._listed;
}

/** Late ones too. */
export const whenReady = (): Promise<void> => state._gotowe;

export const whenListed = (): Promise<void> => state._listed;

/** A plugin that seems to be missing may come at any moment. */
export const isComing = (): boolean => S._loading || state._ended < state._begun;

async function _reload(turn: number, follow: (late: Promise<void>) => void): Promise<void> {
  await PLogic.init();
  const { pluginy, dev } = await zx.plugins.list(S.projectPath);
  const usable = pluginy.filter(isUsable);
  for (const { widgets } of usable)
    for (const { layers } of Object.values(widgets))
      for (const layer of layers) layer.clip = _uzupelnijKlip(layer.clip);
  const loaded = new Map<string, Loaded>();
  const all = Promise.all(usable.map(async (plugin) => void loaded.set(plugin.klucz, await load(plugin))));
  const taken = new Map<string, Loaded>();
  const takeLoaded = async (): Promise<void> => {
    // A film shows the same plugins from its first frame to its last.
    await Media.exportEnded();
    for (const [key, one] of loaded) {
      if (turn !== state._begun && !taken.has(key)) release(one);
      taken.set(key, one);
    }
    if (turn === state._begun) takeOver(pluginy, dev, new Map(taken));
  };
  await Promise.race([all, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  await takeLoaded();
  if (turn === state._begun) pluginy.filter(({ zrodlo }) => zrodlo === 'dev').forEach(warnAuthor);
  if (taken.size < usable.length) follow(all.then(takeLoaded).then(tell));
  // Who waits for this one needs what there is now.
  if (turn !== state._begun) await state._listed;
}

const isTested = ({ zrodlo }: Plugin): boolean => zrodlo === 'test';

function takeOver(pluginy: Plugin[], dev: boolean, loaded: Map<string, Loaded>): void {
  // The host knows nothing of what is tried out.
  const tested = state.list.filter(isTested);
  for (const [key, before] of state._loaded) {
    if (tested.some(({ klucz }) => klucz === key)) loaded.set(key, before);
    else if (loaded.get(key) !== before) release(before);
  }
  use([...pluginy, ...tested], dev, loaded);
}

/** Of what works, but not as the author of the plugin has thought. */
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

interface Tested {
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
