// Texts: their records, and the painter that draws them into the frame, onto tiles and inside widgets.
import { redraw } from '../base/redraw';
import { registerClipTimes } from '../model/clips/clip-times';
import { _rnd } from '../preview/effects/random';
import { painters, standing } from '../preview/kinds';
import { textTimes } from './cut-texts';
import { loadBundledFonts } from './fonts/bundled';
import { BUNDLED_FONTS } from './fonts/files';
import { loadSystemFonts } from './fonts/installed';
import { box, draw, pixels, stands } from './painting/clip';
import { forgetPictures } from './painting/kept';
import { _mix } from './painting/layers';
import { _isDigit, _tabInfo, _tabWidth } from './painting/layout';
import { anchorShift, paint } from './painting/paint';
import { _pairLayout, _pairPart } from './presets/pair-layout';
import { _presetById, presetName, presets } from './presets/presets';
import { BG_SHAPE_ICO, LIGHT_ICO, LIGHTS, makeTextData, REVEAL_ICO, REVEALS, STYLE_KEYS } from './record';
import { state } from './state';
import { applyStyle } from './styles/apply';
import { _customText, customName, customStyles, removeCustom } from './styles/custom';
import { _styleJSON, _styleOf, canRestyle } from './styles/look';
import { migrateRemembered } from './styles/migrate';
import { onSelection, remember, rememberStyles } from './styles/remember';

function init(): void {
  painters.set('text', { draw, pixels, box });
  standing.set('text', stands);
  registerClipTimes(textTimes);
  document.fonts.addEventListener('loadingdone', () => {
    forgetPictures();
    redraw('frame');
  });
}

export const TextClips = Object.assign(state, {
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

  presets,
  name: presetName,
  _presetById,
  _pairPart,
  _pairLayout,

  BUNDLED_FONTS,
  loadBundledFonts,
  loadSystemFonts,

  customStyles,
  customName,
  removeCustom,
  _customText,
  canRestyle,
  applyStyle,
  remember,
  rememberStyles,
  onSelection,
  migrateRemembered,
  _styleOf,
  _styleJSON,
});
