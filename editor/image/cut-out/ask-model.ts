// Loads the model on first use, and puts one question after the other to it.
import { inTime } from '../../base/in-time';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import type { Drawable } from '../../preview/types';
import { openModel } from './model';
import { state } from './state';

const LOAD_MS = 120_000;
const ANSWER_MS = 10_000;
/** Questions in a row without an answer after which the model has failed; each is put to a new one. */
const MOST_FAILURES = 2;

let failures = 0;
let hasTold = false;

const silence = (): Error => new Error('the model doesn’t answer');

function giveUp(error: unknown): void {
  console.warn('BgRemove:', error);
  state._failed = true;
  U.toast(I18N.t('bgremove.moduleLoadFailed'), true);
}

async function load(): Promise<void> {
  try {
    state._seg = await inTime(openModel(), LOAD_MS, silence);
    if (!hasTold) U.toast(I18N.t('bgremove.moduleReady'));
    hasTold = true;
  } catch (error) {
    giveUp(error);
  }
  state._loading = null;
  redraw('frame');
}

/** Resolves when `_seg` is there, or has failed; the user has been told. */
export async function _load(): Promise<void> {
  if (!state._seg && !state._failed) await (state._loading ??= load());
}

/** Who calls it has seen that the model is there and not busy. */
export async function ask(picture: ImageData): Promise<Drawable> {
  state._busy = true;
  try {
    const mask = await inTime(state._seg!(picture), ANSWER_MS, silence);
    failures = 0;
    return mask;
  } catch (error) {
    // A late answer must not be taken for that to the next question.
    state._seg = null;
    failures++;
    if (failures === MOST_FAILURES) giveUp(error);
    throw error;
  } finally {
    state._busy = false;
  }
}
