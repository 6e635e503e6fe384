// The mouse on the ruler, the lanes, the graph and the names of the properties.
import { redraw } from '../../base/redraw';
import { hasLeft } from '../../base/window/pointer';
import { notchesOf } from '../../canvas/gizmo/wheel';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { addKey } from '../operations/keys';
import { pan, seekLocal, zoom } from '../operations/navigate';
import { clearSel, selectProp } from '../operations/selection';
import { keys } from '../properties';
import { editedClip, state } from '../state';
import { snapT, spanOf } from '../time';
import { rangeOf, valueOf } from '../view/graph';
import { part, propertyOf } from '../view/parts';
import { _tAt, secondsOf } from '../view/scale';
import { pressLanes } from './band';
import { drag } from './drag';
import { pressKey } from './drag-keys';
import { pressLabel } from './drag-value';
import { leaveField } from './keys';

/**
 * The press itself counts as the first move, so a plain click on the ruler seeks as well.
 */
function scrub(press: PointerEvent, clip: Clip): void {
  const move = ({ clientX, altKey }: PointerEvent): void => {
    // Running playback would carry the playhead away from the pointer.
    if (Playback.playing) Playback.pause();
    // With Alt held the time is taken as it is, without being moved onto a frame.
    seekLocal(snapT(clip, _tAt(clientX), altKey));
  };
  move(press);
  drag(press, clip, { move });
}

let latest: PointerEvent;

function onPress(press: PointerEvent): void {
  // Set before any return, so that the release is compared with the last press whatever its button
  // was.
  latest = press;
  // Must come before anything below changes the selection or the playhead: a value still being
  // typed belongs to the keys and the moment chosen until now.
  leaveField();
  const clip = editedClip();
  const pressed = press.target as HTMLElement;
  if (press.button !== 0 || !clip) return;
  const isPoint = part('kfeGraph').contains(pressed);
  const { p, t } = pressed.dataset;
  // The order decides: a key also lies in a lane or in the graph, so it is asked for before them.
  // What is left at the end is the empty graph, where a press clears the selection unless Shift or
  // Ctrl is held.
  if (part('kfeRuler').contains(pressed)) scrub(press, clip);
  else if (p !== undefined) pressKey(press, clip, { p, t: Number(t) }, isPoint);
  else if (!isPoint) pressLanes(press, clip, pressed.closest<HTMLElement>('[data-lane]')?.dataset.lane);
  else if (!press.shiftKey && !press.ctrlKey) clearSel();
  redraw('keyframes');
}

/**
 * The second release of a double click. The browser's own event doesn't come, as each press draws anew what lies
 * under the mouse.
 */
function onRelease(event: MouseEvent): void {
  const { clientX, clientY, button, detail } = event;
  if (detail !== 2 || hasLeft(latest, event)) return;
  const clip = editedClip();
  // Looked up by position, since the pressed element may have been replaced by the redraw. The
  // box's own document is asked, as the editor can lie in a window of its own.
  const under = state._box.ownerDocument.elementFromPoint(clientX, clientY) as HTMLElement | null;
  if (!clip || !under || button !== 0) return;
  const graph = part('kfeGraph');
  const lane = under.closest<HTMLElement>('[data-lane]')?.dataset.lane;
  if (under.dataset.p !== undefined) part<HTMLInputElement>('kfeValue').focus();
  else if (lane !== undefined) addKey(lane, _tAt(clientX));
  else if (graph.contains(under) && state.focus !== null) {
    const y = clientY - graph.getBoundingClientRect().top;
    const isAnimated = keys(clip, state.focus).length > 0;
    // Without keys no value is passed, and `addKey` keeps the one that the property has there,
    // wherever in the graph the click was.
    addKey(state.focus, _tAt(clientX), isAnimated ? valueOf(y, rangeOf(clip, state.focus)) : undefined);
  }
}

/** For one notch. */
const ZOOM = 1.25;

function onWheel(event: WheelEvent): void {
  const clip = editedClip();
  if (!clip) return;
  if (event.ctrlKey) {
    // Otherwise the browser would zoom the page.
    event.preventDefault();
    // As a power, small movements multiply up to the same factor as one large one. A `deltaY` of
    // -120 gives 1.25 ** -1 = 0.8, so a view of 4 s shrinks to 3.2 s around the pointer.
    return zoom(ZOOM ** -notchesOf(event), _tAt(event.clientX));
  }
  // The whole clip is in sight: the wheel scrolls the lanes.
  if (spanOf(state.view) >= clip.duration - 1e-6) return;
  event.preventDefault();
  const { deltaX, deltaY } = event;
  // The stronger axis wins, so a plain wheel and a sideways swipe both pan.
  pan(secondsOf(Math.abs(deltaX) > Math.abs(deltaY) ? deltaX : deltaY));
}

/** The property whose name lies there. */
function labelUnder({ target }: Event): string | undefined {
  const label = (target as Element).closest('.kfe-label');
  return label ? propertyOf(label) : undefined;
}

export function wireMouse(): void {
  const tracks = part('kfeTracks');
  tracks.addEventListener('pointerdown', onPress);
  tracks.addEventListener('mouseup', onRelease);
  // Not passive, or `preventDefault` in `onWheel` would have no effect.
  tracks.addEventListener('wheel', onWheel, { passive: false });
  const list = part('kfeProps');
  list.addEventListener('pointerdown', (press) => {
    const p = labelUnder(press);
    const clip = editedClip();
    if (p === undefined || !clip || press.button !== 0) return;
    leaveField();
    pressLabel(press, clip, p);
  });
  list.addEventListener('dblclick', (event) => {
    const p = labelUnder(event);
    if (p !== undefined) selectProp(p);
  });
}
