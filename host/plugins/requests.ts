// What the page can ask about plugins.
import { mkdir } from 'node:fs/promises';
import type { PluginApi } from '../../common/bridge';
import { turns } from '../../common/turns';
import { whileAnswering } from '../../desktop/silent-drives';
import { state } from '../state';
import { nowyRoboczy } from './creator/create';
import { usunRoboczy } from './creator/folder';
import { utworzLogike } from './creator/logic';
import { ustawManifest } from './creator/manifest';
import { PACKAGES, spakuj } from './creator/pack';
import { obserwuj } from './creator/watch';
import { usunWidzet, zapiszWidzet } from './creator/widgets';
import { osadz, plikDzwieku } from './embed';
import { cancelInstall, setEnabled, sprawdzPlik, usun, zainstaluj } from './install';
import { katalogiPluginow, lista } from './list';
import { creatorFolder, storeFolder } from './places';
import { changeState, czytajStan } from './store-state';

type Operations = { [K in keyof PluginApi as `plugins.${K}`]: PluginApi[K] };

/** Who changes files must not meet another one that reads or changes them. */
const inTurn = turns(1);

const alone =
  <A extends unknown[], R>(operation: (...args: A) => Promise<R>) =>
  (...args: A): Promise<R> =>
    inTurn(() => operation(...args));

/** The same with the plugins that the user makes. Where their drive falls silent it is given up: others wait for it. */
const made = <O, R>(operation: (o: O) => Promise<R>) =>
  alone((o: O) => whileAnswering(creatorFolder(), () => operation(o)));

async function setCreatorMode(on: boolean): Promise<true> {
  await changeState((remembered) => {
    remembered.dev = Boolean(on);
  });
  await obserwuj(Boolean(on));
  return true;
}

async function pick(): Promise<string | null> {
  const [path] = await state.dialogs!.open({ title: 'Tavelo', filters: [PACKAGES], multiple: false });
  return path ?? null;
}

async function openFolder(which: string): Promise<boolean> {
  const own = which === 'installed' ? storeFolder() : which === 'dev' ? creatorFolder() : null;
  if (own) await mkdir(own, { recursive: true });
  const folder = own ?? katalogiPluginow.get(which);
  return folder !== undefined && state.shell!.openFolder(folder);
}

export const pluginRequests: Operations = {
  'plugins.list': alone(lista),
  'plugins.pick': pick,
  'plugins.inspect': alone(sprawdzPlik),
  'plugins.install': alone(zainstaluj),
  'plugins.cancelInstall': async (token) => cancelInstall(token),
  'plugins.remove': alone(usun),
  'plugins.setEnabled': alone(setEnabled),
  'plugins.setCreatorMode': alone(setCreatorMode),
  'plugins.create': made(nowyRoboczy),
  'plugins.saveWidget': made(zapiszWidzet),
  'plugins.deleteWidget': made(usunWidzet),
  'plugins.removeCreated': made(usunRoboczy),
  'plugins.createLogic': made(utworzLogike),
  'plugins.setManifest': made(ustawManifest),
  // Waits for the user, and changes no plugin.
  'plugins.pack': spakuj,
  'plugins.openFolder': openFolder,
  'plugins.embed': alone(osadz),
  'plugins.soundFile': alone(plikDzwieku),
};

/** Goes on watching where the last run of the program did. Answers what ends it. */
export function startPlugins(): () => Promise<unknown> {
  const started = czytajStan().then(({ dev }) => {
    // Its drive may not answer, and the program must still end.
    if (dev) void obserwuj(true);
  });
  return () => started.then(() => obserwuj(false));
}
