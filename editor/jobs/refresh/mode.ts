// Which job of refreshing runs: while one does, no other can be started.
import { byId } from '../../base/window/elements';
import { state } from './state';

export function setMode(mode: typeof state._mode): void {
  state._mode = mode;
  for (const id of ['rfSampleBtn', 'rfApply']) byId<HTMLButtonElement>(id).disabled = mode !== null;
}
