// The "◆" beside a slider: sets a key at the playhead, or takes it out again.
import { redraw } from '../../base/redraw';
import { el, nameAfter } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { localTime } from '../../model/prop-access';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { step } from './gesture';
import { isShownClipThere } from './subject';

export interface KeyTarget {
  clip: Clip;
  prop: string;
}

/** Keys belong to the shown clip alone. */
export function keyframeButton(
  { clip, prop }: KeyTarget,
  label: string,
  get: () => number,
): [HTMLElement, show: () => void] {
  const button = el('button', 'kf-btn');
  // Worked out at each call, so neither the marks nor a click rely on a time from when the button
  // was built.
  const time = (): number => localTime(clip, keyTime());
  const show = (): void => {
    const isHere = KF.at(clip, prop, time()) !== null;
    button.classList.toggle('on', isHere);
    button.classList.toggle('animated', KF.has(clip, prop));
    button.title = I18N.t(isHere ? 'prop.kfRemoveHere' : 'prop.kfAddHere');
    nameAfter(label, [button]);
    button.ariaPressed = String(isHere);
  };
  button.addEventListener('click', () => {
    // After an undo `clip` may be a record that the project no longer holds, and a key set in it
    // would be lost.
    if (!isShownClipThere()) return;
    step(() => {
      // Looked up inside `step`, which calls `finishHand` before the change, so the choice between
      // removing and setting rests on the state after that call.
      if (KF.at(clip, prop, time())) KF.removeAt(clip, prop, time());
      else KF.set(clip, prop, time(), get());
    });
    show();
    redraw('timeline', 'frame');
  });
  show();
  return [button, show];
}
