// Texts: their records, and the painter that draws them into the frame, onto tiles and inside widgets.
import { redraw } from '../base/redraw';
import { registerClipTimes } from '../model/clips/clip-times';
import { _rnd } from '../preview/effects/random';
import { painters } from '../preview/kinds';
import { textTimes } from './cut-texts';
import { box, draw } from './painting/clip';
import { forgetPictures } from './painting/kept';
import { _mix } from './painting/layers';
import { _isDigit, _tabInfo, _tabWidth } from './painting/layout';
import { anchorShift, paint } from './painting/paint';
import { BG_SHAPE_ICO, LIGHT_ICO, LIGHTS, makeTextData, REVEAL_ICO, REVEALS, STYLE_KEYS } from './record';

function init(): void {
  painters.set('text', { draw, box });
  registerClipTimes(textTimes);
  document.fonts.addEventListener('loadingdone', () => {
    forgetPictures();
    redraw('frame');
  });
}

export const TextClips = {
  init,

  makeTextData,
  STYLE_KEYS,
  REVEALS,
  REVEAL_ICO,
  LIGHTS,
  LIGHT_ICO,
  BG_SHAPE_ICO,

  draw,
  paint,
  anchorShift,
  _tabInfo,
  _tabWidth,
  _isDigit,
  _mix,
  _rnd,
};
