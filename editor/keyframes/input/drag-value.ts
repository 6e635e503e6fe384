// Dragging a property's name sideways changes its value at the playhead.
import type { Clip } from '../../model/types';
import { fmtVal } from '../figures';
import { writeValue } from '../operations/keys';
import { clampV, labelOf, meta, valueAt } from '../properties';
import { state } from '../state';
import { local } from '../time';
import { _status } from '../view/say';
import { drag } from './drag';

const PIXELS_PER_STEP = 4;

/** Of an arrow key, or of some pixels of the mouse, in the value's own unit. */
export function stepOf(p: string, { shiftKey, altKey }: MouseEvent | KeyboardEvent): number {
  const { step, k } = meta(p);
  return (step * (shiftKey ? 10 : altKey ? 0.1 : 1)) / k;
}

export function pressLabel(press: PointerEvent, clip: Clip, p: string): void {
  const t = local(clip);
  const start = valueAt(clip, p, t);
  drag(press, clip, {
    edits: true,
    isSideways: true,
    move(event) {
      const steps = (event.clientX - press.clientX) / PIXELS_PER_STEP;
      const v = clampV(p, start + steps * stepOf(p, event));
      writeValue(clip, p, t, v);
      _status(`${labelOf(p)}: ${fmtVal(p, v, clip)}`);
    },
    click: () => (state.focus = p),
  });
}
