// Runs the logic files of plugins, which come from strangers: each plugin's in an interpreter and a thread of its own.
import { draw, forget, frame, prepare } from './calls';
import { _log } from './console';
import { BUDZET_EKSPORT, BUDZET_PODGLAD, BUDZET_PREPARE } from './limits';
import { init, load, unload } from './load';
import { state } from './state';

export type { PluginLogic } from './load';
export type { LogicEntry } from './state';

export const PLogic = Object.assign(state, {
  BUDZET_PODGLAD,
  BUDZET_EKSPORT,
  BUDZET_PREPARE,
  init,
  load,
  unload,
  prepare,
  forget,
  frame,
  draw,
  _log,
});
