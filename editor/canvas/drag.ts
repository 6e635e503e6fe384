// A drag on the picture: one undo step, from its first real movement to the release.
import { redraw } from '../base/redraw';
import { followPointer, holdKeys } from '../base/window/pointer';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Preview } from '../preview/preview';
import { onDrag } from './kinds';
import type { Point, Press } from './types';
import { _mousePos } from './view';

/** The panel's values follow more slowly than the picture, which they would hold up. */
const PANEL_MS = 100;

export interface Drag {
  /** The press itself is a change, like a dab of the brush. */
  isAtOnce?: boolean;
  /** Whether the mouse has gone far enough; else it begins with the first pixel. */
  begins?(event: PointerEvent): boolean;
  begin?(): void;
  move(point: Point, event: PointerEvent): void;
  /** A release without a drag. */
  click?(event: PointerEvent): void;
  /** However it has ended. */
  clear?(): void;
}

export function drag(press: Press, clip: Clip, { isAtOnce, begins, begin, move, click, clear }: Drag): void {
  let begun = false;
  let shownAt = 0;
  let freeKeys = (): void => {};
  /** Undo and a new project put other records in the clips' places. */
  const isGone = (): boolean => S.findClip(clip.id)?.clip !== clip;
  // Browsers report movements of a mouse that stands still.
  const hasMoved = (event: PointerEvent): boolean =>
    event.clientX !== press.clientX || event.clientY !== press.clientY;

  function stop(): void {
    letGo();
    freeKeys();
    clear?.();
    redraw('frame');
  }

  function start(): void {
    begun = true;
    S.beginGesture();
    freeKeys = holdKeys(() => {
      stop();
      S.cancelGesture();
    });
    begin?.();
    redraw('frame');
  }

  // The mouse keeps its shape wherever it goes.
  if (press.pointerId) Preview.canvas.setPointerCapture(press.pointerId);
  const letGo = followPointer(
    (event) => {
      if (isGone()) return stop();
      if (!begun) {
        if (!hasMoved(event) || begins?.(event) === false) return;
        start();
      }
      move(_mousePos(event), event);
      if (event.timeStamp - shownAt > PANEL_MS) {
        shownAt = event.timeStamp;
        for (const listener of onDrag) listener();
      }
      redraw('frame');
    },
    (event) => {
      stop();
      if (isGone()) return;
      if (!begun) return click?.(event);
      S.endGesture([clip]);
      redraw('panel', 'timeline');
    },
  );
  if (isAtOnce) start();
}
