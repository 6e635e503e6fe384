// Refreshing old footage: less noise, no combs, a larger and sharper picture.
import { zx } from '../../base/bridge';
import { byId } from '../../base/window/elements';
import { U } from '../../base/u';
import { close, open, wireDialog } from './dialog';
import { apply } from './run';
import { loopBoth, makeSample, playBoth, tellPercent } from './sample';
import { params, wireSettings } from './settings';
import { state } from './state';
import { _przesun } from './swap';
import { usedRange } from './used-range';

function showPercent(pct: number): void {
  if (state._mode === 'sample') tellPercent(pct);
  if (state._mode !== 'full') return;
  // Another job may have taken the bar, and be done with it.
  if (!U.progress._shown) state._showBar();
  U.progress.set(pct);
}

function wire(): void {
  wireDialog();
  wireSettings();
  loopBoth();
  byId('rfSampleBtn').addEventListener('click', () => void makeSample());
  byId('rfPlayBoth').addEventListener('click', () => void playBoth());
  byId('rfApply').addEventListener('click', () => void apply());
  zx.on('refreshProgress', ({ pct }) => showPercent(pct));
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
