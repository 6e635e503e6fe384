// The mouse wheel over the picture: it magnifies the preview, or scales and turns the selected clip.
import { redraw } from '../../base/redraw';
import { debounce } from '../../base/debounce';
import { clamp, toTenths } from '../../base/values/numbers';
import { readProp, SCALE_MAX, SCALE_MIN, writeProp } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { shownTime } from '../../playback/shown-time';
import { Preview } from '../../preview/preview';
import { handledAt } from '../boxes/hits';
import { modeAt } from '../picking/mode';
import { closeTextEdit } from '../typing/close';

/** For one notch of the wheel. */
const ZOOM = 1.15;
const SCALE = 1.05;
const DEGREES = 2;

/** A notch sends at least as much; touchpads send many smaller movements. */
const NOTCH = 50;
/** What comes sooner belongs to the same swipe. */
const PAUSE_MS = 300;

/** Notches away from the user. With Shift the browser turns the wheel to the side. */
export const notchesOf = ({ deltaX, deltaY }: WheelEvent): number =>
  clamp(-(deltaY || deltaX) / NOTCH, -1, 1);

/** One undo step, with the exact value: small movements would get lost in rounding. */
interface Swipe {
  clip: Clip;
  property: 'scale' | 'rotation';
  value: number;
  time: number;
  end: AbortController;
}

let swipe: Swipe | null = null;
const endLater = debounce(() => swipe?.end.abort(), PAUSE_MS);

function beginSwipe(clip: Clip, property: Swipe['property']): Swipe {
  swipe?.end.abort();
  const time = keyTime();
  const end = new AbortController();
  end.signal.addEventListener('abort', () => {
    swipe = null;
    S.endGesture([clip]);
    redraw('panel', 'timeline');
  });
  // Whatever comes next, like an undo, finds it finished. A key that is held down repeats itself.
  const finish = (next: Event): void => {
    if (!(next instanceof KeyboardEvent && next.repeat)) end.abort();
  };
  for (const type of ['pointerdown', 'keydown'])
    window.addEventListener(type, finish, { capture: true, signal: end.signal });
  S.beginGesture();
  return { clip, property, value: readProp(clip, property, time), time, end };
}

function changeClip(clip: Clip, property: Swipe['property'], notches: number): void {
  if (swipe?.clip !== clip || swipe.property !== property) swipe = beginSwipe(clip, property);
  if (property === 'rotation') swipe.value -= DEGREES * notches;
  else swipe.value = clamp(swipe.value * SCALE ** notches, SCALE_MIN, SCALE_MAX);
  writeProp(clip, property, property === 'rotation' ? toTenths(swipe.value) : swipe.value, swipe.time);
  redraw('frame');
  endLater();
}

export function onWheel(event: WheelEvent): void {
  closeTextEdit();
  const notches = notchesOf(event);
  const mode = modeAt(shownTime());
  if (mode?.wheel) {
    event.preventDefault();
    return mode.wheel(notches);
  }
  if (event.ctrlKey) {
    event.preventDefault();
    const { left, top, width, height } = Preview.canvas.getBoundingClientRect();
    const [x, y] = [event.clientX - left - width / 2, event.clientY - top - height / 2];
    return Preview.setZoom(Preview.zoom * ZOOM ** notches, x, y);
  }
  const hit = handledAt(shownTime());
  if (!hit || event.buttons !== 0) return;
  event.preventDefault();
  changeClip(hit.clip, event.shiftKey ? 'rotation' : 'scale', notches);
}
