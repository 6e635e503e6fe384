// Undo and redo of the thumbnail, apart from the project's.
import { deepClone } from '../../base/values/deep-clone';
import { changed } from '../changed';
import { state } from '../state';
import { templateById } from '../templates/list';
import { _recropBg } from './crop';
import { _takeFormat } from './format';
import type { ThumbElement, ThumbSnapshot } from './types';

const HIST_MAX = 80;
const SAME_GESTURE_MS = 1500;

/** Pictures are shared: they never change. */
export function _cloneEl<E extends ThumbElement>(element: E): E {
  const copy = { ...element };
  if (copy.type === 'styled') copy.t = deepClone(copy.t);
  if (copy.type === 'glitch') copy.colors = [...copy.colors];
  return copy;
}

export function _snap(): ThumbSnapshot {
  const { elements, sel, _byHand, bgSource, bgOff, filter, vignette, format, tpl, _tplColors } = state;
  return {
    elements: elements.map(_cloneEl),
    sel,
    byHand: _byHand,
    bgSource,
    bgOff: { ...bgOff },
    filter,
    vignette,
    format,
    tplId: tpl?.id ?? null,
    tplColors: new Map(_tplColors),
  };
}

/**
 * To be called before every change. Calls with the same key, each within 1.5 s of the one before, are one gesture
 * and one step.
 */
export function checkpoint(key?: string): void {
  const now = Date.now();
  const goesOn = key !== undefined && key === state._histKey && now - state._histT < SAME_GESTURE_MS;
  state._histT = now;
  if (goesOn) return;
  state._histKey = key;
  state._hist.push(_snap());
  if (state._hist.length > HIST_MAX) state._hist.shift();
  state._redo = [];
  changed('history');
}

/** Before elements are changed by hand: their template then no longer lays them out by itself. */
export function touch(key?: string): void {
  checkpoint(key);
  if (state._byHand) return;
  state._byHand = true;
  changed('settings');
}

export function _restore(snapshot: ThumbSnapshot): void {
  const { elements, sel, byHand, bgSource, bgOff, filter, vignette, format, tplId, tplColors } = snapshot;
  if (format !== state.format) _takeFormat(format);
  Object.assign(state, {
    elements: elements.map(_cloneEl),
    sel: sel < elements.length ? sel : -1,
    _byHand: byHand,
    bgSource,
    bgOff: { ...bgOff },
    filter,
    vignette,
    tpl: templateById(tplId),
    _tplColors: new Map(tplColors),
  });
  _recropBg();
  changed('crop', 'settings', 'colours', 'templates', 'selection');
}

function step(from: ThumbSnapshot[], to: ThumbSnapshot[]): boolean {
  const snapshot = from.pop();
  if (!snapshot) return false;
  to.push(_snap());
  _restore(snapshot);
  state._histKey = undefined;
  changed('history');
  return true;
}

/** False when there is nothing to take back. */
export const undo = (): boolean => step(state._hist, state._redo);
export const redo = (): boolean => step(state._redo, state._hist);
