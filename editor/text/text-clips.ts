// Texts: their records, and the painter that draws them into the frame, onto tiles and inside widgets.
import { redraw } from '../base/redraw';
import { registerClipTimes } from '../model/clips/clip-times';
import { painters, standing } from '../preview/kinds';
import { textTimes } from './cut-texts';
import { loadBundledFonts } from './fonts/bundled';
import { loadSystemFonts } from './fonts/installed';
import { box, draw, pixels, stands } from './painting/clip';
import { forgetPictures } from './painting/kept';
import { _tabInfo, _tabWidth } from './painting/layout';
import { anchorShift, paint } from './painting/paint';
import { _pairLayout, _pairPart } from './presets/pair-layout';
import { _presetById, presetName, presets } from './presets/presets';
import { BG_SHAPE_ICO, LIGHT_ICO, makeTextData, REVEAL_ICO } from './record';
import { state } from './state';
import { applyStyle } from './styles/apply';
import { _customText, customName, customStyles, removeCustom } from './styles/custom';
import { _styleJSON, _styleOf, canRestyle } from './styles/look';
import { migrateRemembered } from './styles/migrate';
import { rememberStyles } from './styles/remember';

/**
 * Only the drawing, the times and the font listener are wired here. Loading fonts, migrating old
 * styles and watching for changes by hand are separate calls, left to the caller.
 */
function init(): void {
  painters.set('text', { draw, pixels, box });
  standing.set('text', stands);
  registerClipTimes(textTimes);
  document.fonts.addEventListener('loadingdone', () => {
    // Texts may have been painted with a substitute face before the font came. The kept pictures
    // go first, or the redrawn frame could show them again.
    forgetPictures();
    redraw('frame');
  });
}

/**
 * Object.assign returns its first argument, so this is the state object itself: a field set here
 * is seen by the modules that import state, and the other way round. A member added below must not
 * bear the name of a state field, as it would overwrite it.
 */
export const TextClips = Object.assign(state, {
  init,

  makeTextData,
  REVEAL_ICO,
  LIGHT_ICO,
  BG_SHAPE_ICO,

  paint,
  anchorShift,
  _tabInfo,
  _tabWidth,

  presets,
  name: presetName,
  _presetById,
  _pairPart,
  _pairLayout,

  loadBundledFonts,
  loadSystemFonts,

  customStyles,
  customName,
  removeCustom,
  _customText,
  canRestyle,
  applyStyle,
  rememberStyles,
  migrateRemembered,
  _styleOf,
  _styleJSON,
});
