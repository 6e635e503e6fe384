// Refreshing old footage: less noise, no combs, a larger and sharper picture.
import { byId } from '../../base/window/elements';
import { close, open, wireDialog } from './dialog';
import { apply } from './run';
import { makeSample, playBoth, wirePlayers } from './sample';
import { params, wireSettings } from './settings';
import { state } from './state';
import { _przesun } from './swap';
import { usedRange } from './used-range';

function wire(): void {
  wireDialog();
  wireSettings();
  wirePlayers();
  byId('rfSampleBtn').addEventListener('click', () => void makeSample());
  byId('rfPlayBoth').addEventListener('click', () => void playBoth());
  byId('rfApply').addEventListener('click', () => void apply());
}

export const Refresh = Object.assign(state, {
  open,
  close,
  wire,
  params,
  usedRange,
  makeSample,
  playBoth,
  apply,
  _przesun,
});
