// Who takes the mouse on the picture: pointing modes before handles, and these before the clips.
import { S } from '../model/s';
import { Properties } from '../panels/properties';
import { shownTime } from '../playback/shown-time';
import { overlays } from '../preview/kinds';
import { Preview } from '../preview/preview';
import { hitTest } from './boxes/hits';
import { rotateFrom, scaleFrom, stretchFrom } from './gizmo/drags';
import { _drawGizmo } from './gizmo/draw';
import { _cornerAt, _edgeAt, _rotateAt } from './gizmo/handles';
import { panFrom } from './gizmo/pan';
import { onWheel } from './gizmo/wheel';
import { pressObject } from './moving/move';
import type { Point, Press } from './types';
import { _mousePos } from './view';

const MIDDLE_BUTTON = 1;

/** What a press here would do. */
interface Handle {
  cursor: string;
  take(press: Press): void;
}

function handleUnder(point: Point, time: number): Handle | null {
  const knob = _rotateAt(point, time);
  if (knob) return { cursor: 'grab', take: (press) => rotateFrom(press, knob) };
  const corner = _cornerAt(point, time);
  if (corner) return { cursor: 'nwse-resize', take: (press) => scaleFrom(press, corner) };
  const edge = _edgeAt(point, time);
  if (edge)
    return {
      cursor: edge.axis === 'x' ? 'ew-resize' : 'ns-resize',
      take: (press) => stretchFrom(press, edge),
    };
  return null;
}

function onMove(event: PointerEvent): void {
  // not built yet: the pointers of picking a colour, the mask brush and picking a rectangle
  if (event.buttons !== 0) return;
  // not built yet: those of editing a mask, and of the reading area of a speedometer
  const point = _mousePos(event);
  const time = shownTime();
  Preview.canvas.style.cursor =
    handleUnder(point, time)?.cursor ?? (hitTest(time, point.x, point.y) ? 'move' : 'default');
}

export function onPress(press: Press): void {
  if (press.button === MIDDLE_BUTTON) return panFrom(press);
  // not built yet: picking a rectangle, the mask brush, editing a mask, picking a colour, the area of a speedometer
  const handle = handleUnder(_mousePos(press), shownTime());
  if (handle) handle.take(press);
  else pressObject(press);
}

function onDoubleClick(event: MouseEvent): void {
  // not built yet: nothing while a colour or a rectangle is picked, or the mask brush is on
  const { x, y } = _mousePos(event);
  const clip = hitTest(shownTime(), x, y)?.clip;
  if (clip?.type !== 'text') return;
  S.select([clip.id]);
  // not built yet: the words are typed where they stand
  Properties.editText(clip);
}

export function initGizmo(): void {
  const { canvas } = Preview;
  overlays.push(_drawGizmo);
  canvas.addEventListener('pointermove', onMove);
  canvas.addEventListener('pointerdown', (press) => {
    // The browser's own use of the middle button.
    if (press.button === MIDDLE_BUTTON) press.preventDefault();
    onPress(press);
  });
  canvas.addEventListener('dblclick', onDoubleClick);
  // not built yet: a right click leaves what is being picked
  canvas.addEventListener('wheel', onWheel, { passive: false });
}
