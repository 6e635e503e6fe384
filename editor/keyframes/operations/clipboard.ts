// Copying keys, also from one clip to another.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { propsFor } from '../properties';
import { editedClip, state } from '../state';
import { local, snapT } from '../time';
import { say } from '../view/say';
import { edit } from './edit';
import { setKeyEase } from './keys';
import { type Chosen, chosenKeys, select } from './selection';

/** Answers how many. */
export function copySel(): number {
  // Times are stored relative to the earliest chosen key: keys at 1 and 2 s become 0 and 1.
  // Nothing in the clip changes, so this also works on a locked track.
  const chosen = [...chosenKeys(editedClip())];
  // An empty selection leaves the former clipboard as it is.
  if (chosen.length === 0) return 0;
  const first = Math.min(...chosen.map(([{ t }]) => t));
  state.clipboard = chosen.map(([{ t, v, e }, p]) => ({ p, dt: t - first, v, e }));
  say(I18N.t('kfe.toastCopied', { n: chosen.length }));
  redraw('keyframes');
  return chosen.length;
}

/** At the playhead; what the clip has no property for is left out. */
export function paste(): boolean {
  const clip = editedClip();
  if (!clip) return false;
  if (state.clipboard.length === 0) {
    say(I18N.t('kfe.toastNothing'));
    return false;
  }
  const offered = propsFor(clip);
  const fitting = state.clipboard.filter(({ p }) => offered.includes(p));
  if (fitting.length === 0) return false;
  const start = local(clip);
  const isDone = edit(() => {
    const pasted: Chosen = new Map();
    for (const { p, dt, v, e } of fitting) {
      // Each key is put onto a frame by itself, and not past the end: in a clip of 10 s, 9.5 + 1
      // becomes 10.
      const t = snapT(clip, start + dt);
      KF.set(clip, p, t, v);
      const key = KF.at(clip, p, t)!;
      // Also needed when the copied key names no movement: a key already at that time would
      // otherwise keep its own.
      setKeyEase(key, e);
      pasted.set(key, p);
    }
    select(pasted);
  });
  if (isDone) say(I18N.t('kfe.toastPasted', { n: fitting.length }));
  return isDone;
}
