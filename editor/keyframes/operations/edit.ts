// One undo step for each change in the keyframe editor.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { editedClip } from '../state';
import { type Chosen, chosenKeys } from './selection';

/** Nothing stays of a change that fails half way. */
export function edit(change: () => void): true {
  S.beginChange();
  const before = S._pending!;
  try {
    change();
  } catch (error) {
    S._pending = null;
    S.applySnapshot(before);
    throw error;
  }
  S.commitAfter();
  redraw('panel');
  return true;
}

/** Changes the selected keys; false when there are fewer than `fewest`. */
export function editChosen(fewest: number, change: (clip: Clip, chosen: Chosen) => void): boolean {
  const clip = editedClip();
  const chosen = chosenKeys(clip);
  return !!clip && chosen.size >= fewest && edit(() => change(clip, chosen));
}
