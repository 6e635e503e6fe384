// Selecting keys with a box drawn over the lanes.
import type { Clip } from '../../model/types';
import { isSame } from '../operations/selection';
import { keys } from '../properties';
import { type ChosenKey, state } from '../state';
import { part } from '../view/parts';
import { _tAt } from '../view/scale';
import { drag } from './drag';

type Box = Record<'left' | 'right' | 'top' | 'bottom', number>;

function boxBetween(press: PointerEvent, { clientX, clientY }: PointerEvent): Box {
  const [left, right] = [press.clientX, clientX].toSorted((a, b) => a - b);
  const [top, bottom] = [press.clientY, clientY].toSorted((a, b) => a - b);
  return { left, right, top, bottom };
}

/** Without what is scrolled out of sight: the user doesn't mean it. Of a key on the very edge half is seen. */
function inSight({ left, right, top, bottom }: Box): Box {
  const tracks = part('kfeTracks').getBoundingClientRect();
  return {
    left: Math.max(left, tracks.left - 1),
    right: Math.min(right, tracks.right + 1),
    top: Math.max(top, part('kfeRuler').getBoundingClientRect().bottom),
    bottom: Math.min(bottom, part('kfeGraph').getBoundingClientRect().top),
  };
}

function keysIn(clip: Clip, { left, right, top, bottom }: Box): ChosenKey[] {
  const [from, to] = [_tAt(left), _tAt(right)];
  const lanes = [...part('kfeLanes').querySelectorAll<HTMLElement>('[data-lane]')];
  return lanes.flatMap((lane) => {
    const place = lane.getBoundingClientRect();
    const middle = (place.top + place.bottom) / 2;
    if (middle < top || middle > bottom) return [];
    const p = lane.dataset.lane!;
    return keys(clip, p).flatMap(({ t }) => (from <= t && t <= to ? [{ p, t }] : []));
  });
}

/** A press beside the keys; `p` is the property of the lane there. */
export function pressLanes(press: PointerEvent, clip: Clip, p?: string): void {
  const isAdding = press.shiftKey || press.ctrlKey || press.metaKey;
  const before = isAdding ? state.sel : [];
  const band = part('kfeBand');
  drag(press, clip, {
    move(event) {
      const box = boxBetween(press, event);
      const { left, top } = part('kfeTracks').getBoundingClientRect();
      band.hidden = false;
      band.style.inset = `${box.top - top}px auto auto ${box.left - left}px`;
      band.style.width = `${box.right - box.left}px`;
      band.style.height = `${box.bottom - box.top}px`;
      const added = keysIn(clip, inSight(box)).filter((key) => !before.some((other) => isSame(key, other)));
      state.sel = [...before, ...added];
    },
    click() {
      state.sel = before;
      state.focus = p ?? state.focus;
    },
    clear: () => (band.hidden = true),
  });
}
