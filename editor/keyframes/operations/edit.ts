// One undo step for each change in the keyframe editor.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { editedClip, editedEntry } from '../state';
import { say } from '../view/say';
import { type Chosen, chosenKeys } from './selection';

/** Clips on locked tracks can only be looked at. */
export function mayEdit(): boolean {
  if (!editedEntry()?.track.locked) return true;
  say(I18N.t('tl.trackLocked'));
  return false;
}

/** False when the clip may only be looked at. */
export function edit(change: () => void): boolean {
  if (!mayEdit()) return false;
  S.edit(change);
  redraw('panel');
  return true;
}

/** Changes the selected keys; false when there are fewer than `fewest`. */
export function editChosen(fewest: number, change: (clip: Clip, chosen: Chosen) => void): boolean {
  const clip = editedClip();
  const chosen = chosenKeys(clip);
  return !!clip && chosen.size >= fewest && edit(() => change(clip, chosen));
}
