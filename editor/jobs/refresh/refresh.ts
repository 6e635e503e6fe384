// Refreshing old footage: less noise, no combs, a larger and sharper picture.
import { byId } from '../../base/window/elements';
import { open, wireDialog } from './dialog';
import { apply } from './run';
import { makeSample, playBoth, wirePlayers } from './sample';
import { wireSettings } from './settings';
import { state } from './state';

function wire(): void {
  wireDialog();
  wireSettings();
  wirePlayers();
  byId('rfSampleBtn').addEventListener('click', () => void makeSample());
  byId('rfPlayBoth').addEventListener('click', () => void playBoth());
  byId('rfApply').addEventListener('click', () => void apply());
}

export const Refresh = Object.assign(state, { open, wire });
