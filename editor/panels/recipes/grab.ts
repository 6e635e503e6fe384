// Turns what was set on a clip by hand into steps of the recipe.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { getPath } from '../../model/paths';
import { readProp } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { AudioEng } from '../../sound/audio-eng';
import { keyedProperty } from './keyed';
import { OPS, valueFor } from './operations';
import { active, save } from './store';
import type { PropertyOp, StepValue } from './types';

/** As the frame that is shown has it. */
function valueIn(clip: Clip, { path }: PropertyOp): unknown {
  // A property with keys is read at the current key time, as its plain field isn't what the
  // picture shows: with a key of 1.5 on scale, the step gets 1.5.
  const keyed = keyedProperty(path);
  return keyed && KF.has(clip, keyed) ? readProp(clip, keyed, keyTime()) : getPath(clip, path);
}

/**
 * The tolerance absorbs rounding left by arithmetic, such as 0.1 + 0.2 against 0.3.
 */
const isDefault = (value: StepValue, { def }: PropertyOp): boolean =>
  typeof value === 'number' && typeof def === 'number' ? Math.abs(value - def) < 1e-9 : value === def;

export function grabFromClip(): void {
  const recipe = active();
  if (!recipe) return;
  const [entry] = S.selectedClips();
  if (!entry) return U.toast(I18N.t('recipes.selectOneClip'), true);
  // Reading leaves the clip as it is.
  const clip = deepClone(entry.clip);
  AudioEng.ensureFilters(clip);
  let n = 0;
  for (const op of OPS) {
    // Jobs have no field that could be read back.
    if (op.path === undefined) continue;
    const v = valueFor(op, valueIn(clip, op));
    // Most operations have no isSeen, so only an explicit false rules a value out; undefined lets
    // it pass.
    if (v === undefined || isDefault(v, op) || op.isSeen?.(clip) === false) continue;
    // A step that is already there keeps its place and takes the new value. Steps whose property
    // is at its default on the clip stay untouched.
    const step = recipe.steps.find((one) => one.op === op.id);
    if (step) step.v = v;
    else recipe.steps.push({ op: op.id, v });
    n++;
  }
  save();
  U.toast(n > 0 ? I18N.t('recipes.grabbed', { n }) : I18N.t('recipes.grabbedNothing'));
}
