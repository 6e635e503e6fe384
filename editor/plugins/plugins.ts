// The plugins that the program can use, with their widgets, pictures, fonts and logic.
import { zx } from '../base/bridge';
import { _uzupelnijKlip } from './registry/complete-clip';
import { isComing, reload, whenListed, whenReady } from './registry/reload';
import { resolve } from './registry/resolve';
import { fontFamily, get, image, logic, state } from './registry/state';
import { _domyslneNazwy, name, t } from './registry/texts';

export type { Plugin } from './registry/state';
export type { Resolved } from './registry/resolve';

function init(): void {
  zx.on('pluginsChanged', () => void reload());
  void reload();
}

export const Plugins = Object.assign(state, {
  init,
  reload,
  whenReady,
  whenListed,
  isComing,
  get,
  image,
  fontFamily,
  logic,
  resolve,
  t,
  name,
  _domyslneNazwy,
  _uzupelnijKlip,
});
