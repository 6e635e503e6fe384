// Moves and sizes the frame around the digits on the picture.
import { isInside } from '../../../canvas/boxes/geometry';
import { drag } from '../../../canvas/drag';
import type { Grip, OwnHandles } from '../../../canvas/kinds';
import type { Point, Press } from '../../../canvas/types';
import { _mousePos, screenPx } from '../../../canvas/view';
import { S } from '../../../model/s';
import { _clipBox } from '../../../canvas/boxes/clip-box';
import { readingOf } from '../settings';
import { state } from '../state';
import { _regionCtx, type RegionContext } from './context';
import { _dragBox, _regionHitBox, cursorOf, type RegionHit } from './handles';
import { _liveRead } from './live';
import { drawOverlay } from './overlay';
import { canvasToSource } from './place';
import { _applyRegion, markDirtyAround } from './region';
import { _scheduleReread } from './reread';

// Project pixels.
const LEAST_SIDE = 12;
/**
 * Taken on the larger of the two axes; a shorter move stays a click and changes nothing.
 */
const LEAST_MOVE = 2;

/**
 * `context` and `hit` are those of the press. Each move works out the whole frame from the first
 * box and the first point, so no rounding or clamping adds up, and one source second is edited
 * throughout.
 */
function dragRegion(press: Press, context: RegionContext, hit: RegionHit, time: number): void {
  const { clip, target, media, srcT, box } = context;
  const from = _mousePos(press);
  let isMoved = false;
  drag(press, clip, {
    begins(event) {
      const { x, y } = _mousePos(event);
      return Math.max(Math.abs(x - from.x), Math.abs(y - from.y)) >= LEAST_MOVE;
    },
    begin() {
      isMoved = true;
      state._drag = true;
      // What it reads is out of date.
      if (state._busy === clip.id) state._cancel = true;
    },
    move(point) {
      // Asked for at each move instead of using `context.read`, so the change goes to the reading
      // the widget holds now.
      const read = readingOf(clip.text.widget);
      if (!read) return;
      const { cx, cy, w, h, rot } = _dragBox(box, hit, from, point, LEAST_SIDE);
      // Upright about the same middle; the turn goes to `canvasToSource` separately.
      const rect = { x: cx - w / 2, y: cy - h / 2, w, h };
      _applyRegion(read, srcT, canvasToSource(rect, rot, target, media, time));
      markDirtyAround(read, srcT);
    },
    clear() {
      // Put back before the early return, so the flag can't outlast a drag.
      state._drag = false;
      if (!isMoved) return;
      // The shown frame is read at once for the label, while the dirty stretch waits for the
      // scheduled reading.
      void _liveRead(clip);
      _scheduleReread(clip);
    },
  });
}

/** Where the dial lies over the digits, it's the dial that is moved. */
function isUnderDial({ clip }: RegionContext, point: Point, time: number): boolean {
  const { w, h } = S.canvasSize();
  const dial = _clipBox(clip, time, w, h);
  // Without a box the dial takes nothing, and the region keeps the press.
  return dial !== null && isInside(dial, point);
}

function gripAt(point: Point, time: number): Grip | null {
  const context = _regionCtx(time);
  const hit = context && _regionHitBox(context.box, point, screenPx());
  if (!hit || S.findClip(context.clip.id)?.track.locked) return null;
  // Only the inside gives way to the dial; sides and corners still take the region where the dial
  // covers them.
  if (hit.sx === 0 && hit.sy === 0 && isUnderDial(context, point, time)) return null;
  return {
    cursor: cursorOf(hit, context.box),
    take(press) {
      // Other buttons start no drag, though the cursor is the same.
      if (press.button === 0) dragRegion(press, context, hit, time);
    },
  };
}

export const regionHandles: OwnHandles = { gripAt, draw: drawOverlay };
