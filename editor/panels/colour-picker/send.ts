// Hands the picked colour to its field, which tells everybody as if the browser's own dialog had been used.
import { colorHex } from '../../base/values/colours';
import { letGo } from '../../base/window/hand';
import { _hsv2rgb } from './conversions';
import { popup } from './popup';
import { _pushRecent } from './recent';
import { state, type Pick } from './state';

const raise = ({ field }: Pick, type: 'input' | 'change'): boolean =>
  field.dispatchEvent(new Event(type, { bubbles: true }));

/** The colour that is being picked, as a text. */
export const _hex = ({ h, s, v, a, noAlpha }: Pick): string =>
  colorHex(..._hsv2rgb(h, s, v), noAlpha ? 1 : a);

/** The keyboard goes back to the field only if it was opened from there. */
function leave({ field, byKeys }: Pick): void {
  const box = popup();
  const focused = document.activeElement;
  if (box.contains(focused)) (focused as HTMLElement).blur();
  box.hidden = true;
  if (byKeys && document.activeElement === document.body) field.focus({ preventScroll: true });
}

/** What ends the pick when something else begins. */
export const finish = (): void => close(true);

/** Without `commit` the field gets its old colour back. */
export function close(commit: boolean): void {
  const pick = state._pick;
  if (!pick) return;
  state._pick = null;
  leave(pick);
  if (pick.changed && pick.field.isConnected) tell(pick, commit);
  letGo(finish);
}

function tell(pick: Pick, commit: boolean): void {
  state.cancelled = !commit;
  try {
    if (commit) _pushRecent(pick.field.value);
    else {
      pick.field.value = pick.before;
      raise(pick, 'input');
    }
    raise(pick, 'change');
  } finally {
    state.cancelled = false;
  }
}

export function _emit(): void {
  const pick = state._pick;
  if (!pick) return;
  // Its panel was built anew.
  if (!pick.field.isConnected) return close(false);
  const colour = _hex(pick);
  if (colour === pick.field.value) return;
  pick.field.value = colour;
  pick.changed = true;
  raise(pick, 'input');
}

/** Enter: a colour that was switched off is taken as it is shown. */
export function take(): void {
  const pick = state._pick;
  if (pick && !pick.changed && pick.field.hasAttribute('data-off')) {
    pick.changed = true;
    raise(pick, 'input');
  }
  close(true);
}
