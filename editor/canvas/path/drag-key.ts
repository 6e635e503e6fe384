// Moves a position key on the picture, wherever the playhead stands; a click brings the playhead to it.
import { hasLeft } from '../../base/window/pointer';
import { readProp, writeProp } from '../../model/prop-access';
import type { Clip } from '../../model/types';
import { drag } from '../drag';
import { state } from '../state';
import type { Press } from '../types';
import { _mousePos } from '../view';
import { seekToKey } from './key-bar';

/** `t` in the clip's own seconds. */
export function _kfDragPoint(press: Press, clip: Clip, t: number): void {
  const time = clip.start + t;
  const from = _mousePos(press);
  const [x, y] = [readProp(clip, 'x', time), readProp(clip, 'y', time)];
  state._kfHot = t;
  drag(press, clip, {
    begins: (event) => hasLeft(press, event),
    move(point, { shiftKey }) {
      let [dx, dy] = [point.x - from.x, point.y - from.y];
      if (shiftKey) {
        if (Math.abs(dx) > Math.abs(dy)) dy = 0;
        else dx = 0;
      }
      writeProp(clip, 'x', Math.round(x + dx), time);
      writeProp(clip, 'y', Math.round(y + dy), time);
    },
    click: () => seekToKey(clip, t),
    clear: () => (state._kfHot = null),
  });
}
