// Removes the background behind people, without a green screen.
import { stages } from '../../preview/kinds';
import { _load } from './ask-model';
import { _compose, _opts, DEFAULTS, SMOOTH_DT, WORK_W } from './compose';
import { _entry, getMasked, getMaskedSync, wytnijObraz } from './cut-out';
import { MODEL } from './model';
import { _boxBlur, _clean, _erode, _makeLut, refineAlpha, SMOOTH_PREV } from './refine';
import { state } from './state';

function init(): void {
  stages.people = (source, { clip, sw, sh, enough, time }) => {
    const part = state.uncut ? 1 : enough;
    return getMasked(clip, source, sw * part, sh * part, time);
  };
  stages.cutOut = getMaskedSync;
}

export const BgRemove = Object.assign(state, {
  init,
  getMasked,
  getMaskedSync,
  wytnijObraz,
  refineAlpha,

  MODEL,
  WORK_W,
  DEFAULTS,
  SMOOTH_DT,
  SMOOTH_PREV,

  _load,
  _compose,
  _opts,
  _entry,
  _makeLut,
  _erode,
  _boxBlur,
  _clean,
});
