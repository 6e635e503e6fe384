// Moving and trimming clips with the mouse.
import { _clipNode } from '../view/block-place';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { el } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import type { ClipDrag } from './clip-drag';
import { _liveUpdate } from './drag-blocks';
import { groupDrag } from './drag-group';
import { moveDrag } from './drag-move';
import { trimDrag } from './drag-trim';
import { _groupMembers } from '../edits/groups';
import { _edgeScrollStep, _startEdgeScroll, rowScrollStep } from './edge-scroll';
import { straddles } from '../placing/overlap';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { filmWidth, timeToX, xToTime } from '../view/scale';
import { _snapPoints } from './snap';
import { state } from '../state';

/** Pixels that a hand moves the mouse while it clicks. */
const CLICK_REACH = { x: 3, y: 5 };
const RIGHT_BUTTON = 2;
/** Seconds by which rounding may part an edge from what it has snapped to. */
const SAME_TIME = 1e-6;
/** Seconds around a clip in which a transition may show it. */
const TRANSITION_REACH = 5;

type Edge = 'start' | 'end' | null;

/** The clip's edge under the mouse, also where a handle lies over it. */
export function pressedEdge({ clientX }: PointerEvent, block: HTMLElement): Edge {
  const edge = [...block.querySelectorAll('.clip-edge')].find((part) => {
    const { left, right } = part.getBoundingClientRect();
    return left <= clientX && clientX < right;
  });
  return edge ? (edge.matches('.end') ? 'end' : 'start') : null;
}

/** False when the press took the clip out of the selection. */
export function selectByPress({ ctrlKey, shiftKey }: PointerEvent, clip: Clip, edge: Edge = null): boolean {
  const isAdding = ctrlKey || shiftKey;
  if (clip.groupId && !isAdding && !edge) {
    S.select(_groupMembers(clip.groupId).map((member) => member.clip.id));
  } else if (!S.selection.includes(clip.id)) {
    S.select([clip.id], isAdding);
  } else if (ctrlKey) {
    S.select(S.selection.filter((id) => id !== clip.id));
    return false;
  }
  return true;
}

/** A press on a clip's body or on one of its edges. */
export function _onClipMouseDown(
  press: PointerEvent,
  clip: Clip,
  track: TimelineTrack,
  block: HTMLElement,
): void {
  press.stopPropagation();
  if (track.locked) {
    if (press.button === 0) U.toast(I18N.t('tl.trackLocked'));
    return;
  }
  const edge = pressedEdge(press, block);
  // The menu is for all that is selected, and the way to its items must not drag the clip along.
  const opensMenu = press.button === RIGHT_BUTTON;
  if (opensMenu && S.selection.includes(clip.id)) return;
  if (!selectByPress(press, clip, edge) || opensMenu) return;
  takeClip(press, clip, track, edge);
}

/** Lets the clip, its group or one of its edges follow the mouse. */
export function takeClip(press: PointerEvent, clip: Clip, track: TimelineTrack, edge: Edge): void {
  const points = _snapPoints(clip);
  if (edge) return follow(press, clip, trimDrag(clip, track, edge, points), points, 'ew-resize');
  // The last of a group is free to go anywhere.
  const isGrouped = _groupMembers(clip.groupId).length > 1;
  const drag = isGrouped ? groupDrag(clip, points) : moveDrag(clip, track, press, points);
  follow(press, clip, drag, points, 'grabbing');
}

/** Begins with a movement to the side, or to another track, and is one undo step. */
function follow(
  press: PointerEvent,
  clip: Clip,
  drag: ClipDrag,
  points: readonly number[],
  cursor: string,
): void {
  const { content, scroll } = state.els;
  const timeAtPress = xToTime(press);
  const snapLine = el('div', 'tl-snapline');
  /** Keeps the cursor, whatever clips the mouse passes over. */
  const cover = el('div', 'tl-cover');
  let latest = press;
  let begun = false;
  let stopScrolling = (): void => {};
  let freeKeys = (): void => {};
  let wasInFrame = isInFrame();
  /** Undo and a new project put other records in the clips' places. */
  const isGone = (): boolean => S.findClip(clip.id)?.clip !== clip;

  function isInFrame(): boolean {
    return drag.clips.some((moved) => straddles(moved, S.playhead, -TRANSITION_REACH));
  }

  /** Elsewhere nothing changes in the frame, whose drawing would hold the clip back behind the mouse. */
  function showFrame(): void {
    const inFrame = isInFrame();
    if (Playback.playing) return;
    if (inFrame || wasInFrame) redraw('frame');
    else Playback.updateTimeLabel();
    wasInFrame = inFrame;
  }

  function isClick(): boolean {
    const dx = Math.abs(latest.clientX - press.clientX);
    const dy = Math.abs(latest.clientY - press.clientY);
    return dx <= CLICK_REACH.x && (dy <= CLICK_REACH.y || !drag.changesTracks);
  }

  function begin(): void {
    S.beginGesture();
    begun = true;
    state.dragged = new Set(drag.clips);
    const steps = drag.changesTracks ? [_edgeScrollStep, rowScrollStep] : [_edgeScrollStep];
    stopScrolling = _startEdgeScroll(() => latest, step, press, steps);
    scroll.addEventListener('scroll', step);
    cover.style.cursor = cursor;
    content.append(cover);
    freeKeys = holdKeys(() => {
      letGo();
      clear();
      S.cancelGesture();
    });
  }

  function showSnap(): void {
    const edges = drag.edges();
    const met = points.find((point) => edges.some((edge) => Math.abs(edge - point) < SAME_TIME));
    if (met === undefined) return snapLine.remove();
    snapLine.style.left = `${timeToX(met)}px`;
    if (!snapLine.isConnected) content.append(snapLine);
  }

  function step(): void {
    if (isGone()) return clear();
    drag.follow(xToTime(latest) - timeAtPress, latest);
    const block = _clipNode(clip);
    if (block) _liveUpdate(clip, block);
    showSnap();
    showFrame();
    // It never gets narrower during the drag, which would scroll the clip away from the mouse.
    content.style.width = `${Math.max(Number.parseFloat(content.style.width), filmWidth())}px`;
  }

  function clear(): void {
    stopScrolling();
    state.dragged.clear();
    scroll.removeEventListener('scroll', step);
    drag.clear?.();
    snapLine.remove();
    cover.remove();
    freeKeys();
  }

  const letGo = followPointer(
    (pointer) => {
      latest = pointer;
      if (!begun && (isClick() || isGone())) return;
      if (!begun) begin();
      step();
    },
    () => {
      clear();
      if (!begun || isGone()) return;
      const notice = drag.drop();
      S.endGesture(drag.clips);
      // Back where it was, nothing has changed but the blocks.
      redraw('timeline', 'frame');
      if (notice) U.toast(notice);
    },
  );
}
