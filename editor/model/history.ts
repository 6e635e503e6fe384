// Edits, undo and redo: every edit is one step, taken back as a whole.
import { projectRes, saveDefaults } from './defaults';
import { emit } from './events';
import { enforceNoOverlap } from './tracks/no-overlap';
import { selectedClips } from './selection';
import { state } from './state';
import { clipsOf, fromTexts, isSame, toTexts, type Snapshot } from './texts';
import { ensureBaseTracks, knowAllTracks, reorderTracks } from './tracks/track-order';
import { retranslateTrackNames } from './tracks/tracks';

const MAX_STEPS = 60;

/** All that a step of the history holds; everything else of the project stays as it is. */
export function snapshot(): Snapshot {
  const { tracks, name, ratio, fps } = state.project;
  return toTexts({ tracks, name, ratio, fps });
}

/** Clips that are the same in `now`, the present state, stay the records that they are. */
export function applySnapshot(step: Snapshot, now = snapshot()): void {
  // But none of those that a gesture may have in hand, which would go on with them.
  const staying = state._gesture === null ? clipsOf(state.project.tracks) : [];
  state._gesture = null;
  const kept = new Map(staying.map((clip, i) => [now[i + 1]!, clip]));
  const { tracks, name, ratio, fps } = fromTexts(step, kept);
  state.project.tracks = tracks;
  // The step may be older than a switch of the language.
  retranslateTrackNames();
  knowAllTracks();
  ensureBaseTracks();
  const isOtherFrame = ratio !== state.project.ratio || fps !== state.project.fps;
  Object.assign(state.project, { name, ratio, fps });
  // The choice had also become that of new projects.
  if (isOtherFrame) saveDefaults(ratio, fps, projectRes());
  state.selection = selectedClips().map(({ clip }) => clip.id);
  emit('project');
  emit('change');
  emit('selection');
}

/** Call before the first change; `commitAfter` must follow without an `await` between. */
export function beginChange(): void {
  state._pending = snapshot();
}

/** Ends an edit: tracks in order, no overlaps, one undo step unless nothing has changed, then "change". */
export function commitAfter(): void {
  const before = state._pending;
  state._pending = null;
  // What is in the user's hand may lie over other clips, which must not give way before it is dropped.
  if (state._gesture === null) {
    reorderTracks();
    ensureBaseTracks();
    noOverlap();
    const after = snapshot();
    if (before === null) keepStep(null);
    else if (!isSame(before, after)) {
      keepStep(before);
      emit('edit', { before, after });
    }
  } else state._isGestureShared = true;
  emit('change');
}

function keepStep(before: Snapshot | null): void {
  if (before !== null) state._undo.push(before);
  if (state._undo.length > MAX_STEPS) state._undo.shift();
  state._redo = [];
}

/** Opens an edit that lasts until the user lets go; what others change meanwhile becomes part of its undo step. */
export function beginGesture(): void {
  endGesture();
  state._gesture = snapshot();
  state._isGestureShared = false;
}

/** Closes it; a gesture that changed nothing leaves no undo step. */
export function endGesture(): void {
  const before = state._gesture;
  state._gesture = null;
  if (before === null || isSame(before, snapshot())) return;
  state._pending = before;
  commitAfter();
}

/** Takes back what the user is doing. What others have changed meanwhile comes again with a redo. */
export function cancelGesture(): void {
  const before = state._gesture;
  if (before === null) return;
  if (state._isGestureShared) state._redo.push(snapshot());
  applySnapshot(before);
}

/** An edit that is already made must reach its end, so a failure here is only logged. */
export function noOverlap(): void {
  try {
    enforceNoOverlap();
  } catch (error) {
    console.warn('enforceNoOverlap:', error);
  }
}

function step(from: Snapshot[], to: Snapshot[]): void {
  if (from.length === 0) return;
  const now = snapshot();
  to.push(now);
  applySnapshot(from.pop()!, now);
}

export const undo = (): void => step(state._undo, state._redo);
export const redo = (): void => step(state._redo, state._undo);
