// Selecting, moving, turning and sizing on the picture itself.
import { clamp } from '../../base/values/numbers';
import { followPointer, hasLeft } from '../../base/window/pointer';
import { changed } from '../changed';
import { panBg, setBgZoom } from '../document/crop';
import { _twins } from '../document/elements';
import { checkpoint, touch } from '../document/history';
import type { ThumbElement } from '../document/types';
import { _hit, isGround } from '../drawing/boxes';
import { state } from '../state';

interface Point {
  x: number;
  y: number;
}

/** In pixels of the picture, which is shown smaller or larger. */
function _pos({ clientX, clientY }: MouseEvent): Point {
  const shown = state.canvas.getBoundingClientRect();
  return {
    x: ((clientX - shown.left) * state.W) / shown.width,
    y: ((clientY - shown.top) * state.H) / shown.height,
  };
}

/** Once it is no mere click, until the button is released, wherever the pointer goes. */
function follow(press: PointerEvent, move: (dx: number, dy: number) => void, end = (): void => {}): void {
  let last = _pos(press);
  let isDrag = false;
  followPointer((event) => {
    isDrag ||= hasLeft(press, event);
    if (!isDrag) return;
    const now = _pos(event);
    move(now.x - last.x, now.y - last.y);
    last = now;
    changed();
  }, end);
}

function moveElement(press: PointerEvent, element: ThumbElement, key: string): void {
  const all = _twins(element);
  follow(press, (dx, dy) => {
    touch(key);
    for (const one of all) {
      one.x += dx;
      one.y += dy;
    }
  });
}

/** Also through what covers the whole picture, which a click selects. */
function moveBackground(press: PointerEvent, key: string): void {
  if (!state.bgSource) return;
  follow(
    press,
    (dx, dy) => {
      checkpoint(key);
      panBg(dx, dy);
      // Wheel and keys are then meant for the picture.
      if (state.sel < 0) return;
      state.sel = -1;
      changed('selection');
    },
    () => changed('crop'),
  );
}

export function onPress(press: PointerEvent): void {
  const { x, y } = _pos(press);
  state.sel = _hit(x, y);
  changed('selection');
  const key = `drag:${++state._gestures}`;
  const element = state.elements[state.sel];
  if (element && !isGround(element)) moveElement(press, element, key);
  else moveBackground(press, key);
}

/** Beside the picture. */
export function onPressBeside(press: PointerEvent): void {
  if (press.target !== press.currentTarget) return;
  state.sel = -1;
  changed('selection');
}

/** Degrees, and factors, of a step of the wheel. */
const TURN = 3;
const GROW = 1.06;
const ZOOM = 1.08;

export function onWheel(event: WheelEvent): void {
  // With Shift some systems turn the wheel sideways.
  const isUp = (event.deltaY || event.deltaX) < 0;
  const element = state.elements[state.sel];
  if (!element && !state.bgSource) return;
  event.preventDefault();
  if (!element || (state.bgSource && isGround(element))) {
    checkpoint('wheel:bg');
    setBgZoom(state.bgOff.zoom * (isUp ? ZOOM : 1 / ZOOM));
    changed('crop');
    return;
  }
  touch(`wheel:${state.sel}`);
  for (const one of _twins(element)) {
    if (event.shiftKey) one.rotate += isUp ? -TURN : TURN;
    else one.scale = clamp((one.scale || 1) * (isUp ? GROW : 1 / GROW), 0.1, 6);
  }
  changed('selection');
}
