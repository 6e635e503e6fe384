// Background clips: colours, gradients and landscapes that fill the frame.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import { painters } from '../../preview/kinds';
import { _alpha, draw } from './draw';
import { PRESETS } from './presets';
import { _los, KSZTALTY, profil } from './profile';
import { splitSpec } from './spec';
import { _cache, _split, _splitZapas, _stracone } from './split';
import { _kafle, name, tileCss } from './tiles';

export type { BgPreset } from './presets';

function init(): void {
  painters.set('bg', { draw });
  S.on('project', () => _cache.clear());
  document.addEventListener('visibilitychange', () => {
    if (document.hidden || _cache.size === 0) return;
    // While the computer slept, the graphics device may have been reset unnoticed.
    _cache.clear();
    redraw('frame');
  });
}

export const Bg = {
  init,
  draw,
  PRESETS,
  name,
  tileCss,
  splitSpec,
  KSZTALTY,
  profil,
  _los,
  _alpha,
  _cache,
  _split,
  _splitZapas,
  _stracone,
  _kafle,
};
