// Background clips: colours, gradients and landscapes that fill the frame.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import { painters } from '../../preview/kinds';
import { draw } from './draw';
import { PRESETS } from './presets';
import { KSZTALTY } from './profile';
import { splitSpec } from './spec';
import { _cache } from './split';
import { name, tileCss } from './tiles';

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

export const Bg = { init, PRESETS, name, tileCss, splitSpec, KSZTALTY };
