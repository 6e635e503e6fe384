// Edits, undo and redo: every edit is one step, taken back as a whole.
import { redraw } from '../base/redraw';
import { everyClip, withChildren } from './clips/walk';
import { projectRes, saveDefaults } from './defaults';
import { emit } from './events';
import { enforceNoOverlap } from './tracks/no-overlap';
import { selectedClips } from './selection';
import { state } from './state';
import { clipsOf, fromTexts, isSame, putBack, refill, toTexts, type Snapshot } from './texts';
import { ensureBaseTracks, knowAllTracks, reorderTracks } from './tracks/track-order';
import { retranslateTrackNames } from './tracks/tracks';
import type { Clip } from './types';

const MAX_STEPS = 60;

/** All that a step of the history holds; everything else of the project stays as it is. */
export function snapshot(): Snapshot {
  const { tracks, name, ratio, fps } = state.project;
  return toTexts({ tracks, name, ratio, fps });
}

/** Clips that are the same in `now`, the present state, stay the records that they are. */
function applySnapshot(step: Snapshot, now = snapshot()): void {
  // But none of those that a gesture may have in hand, which would go on with them.
  const staying = state._gesture === null ? clipsOf(state.project.tracks) : [];
  state._gesture = null;
  const kept = new Map(staying.map((clip, i) => [now[i + 1], clip]));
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
  emit('change', { from: now, to: step });
  emit('selection');
}

/** Puts the film back as it is now, into the very records that it has: the user may have one of them in hand. */
function wayBack(now: Snapshot): () => void {
  const { project } = state;
  const fields = { ...project, tracks: [...project.tracks] };
  const rows = project.tracks.map((track) => ({ ...track, clips: [...track.clips] }));
  return () => {
    refill(project, fields);
    for (const [i, row] of rows.entries()) refill(project.tracks[i], row);
    for (const [i, clip] of clipsOf(rows).entries()) putBack(clip, now[i + 1]);
  };
}

/** What every change of the film begins with. */
function begin(): Snapshot {
  if (state.isExporting())
    throw new Error('The film is being exported; what takes long waits by Media.beforeEdit');
  return snapshot();
}

/**
 * What `change` does to the project is one undo step, and happens whole or, when it throws, not at all. An edit inside
 * another belongs to that one.
 */
export function edit<T>(change: () => T extends PromiseLike<unknown> ? never : T): T {
  if (state._pending !== null) return change();
  const before = (state._pending = begin());
  const takeBack = wayBack(before);
  let result: T;
  try {
    result = change();
  } catch (error) {
    takeBack();
    // The views may hold parts that the clips no longer have.
    redraw('timeline', 'panel', 'frame', 'keyframes');
    throw error;
  } finally {
    state._pending = null;
  }
  commitAfter(before);
  return result;
}

/** Ends an edit: tracks in order, no overlaps, one undo step unless nothing has changed, then "change". */
function commitAfter(before: Snapshot, held: readonly Clip[] = []): void {
  // What is in the user's hand may lie over other clips, which must not give way before it is dropped.
  if (state._gesture === null) {
    reorderTracks();
    ensureBaseTracks();
    noOverlap();
    const after = snapshot();
    if (!isSame(before, after)) {
      keepStep(before);
      emit('edit', { before, after, held });
    }
  } else state._isGestureShared = true;
  emit('change', { from: before });
}

function keepStep(before: Snapshot): void {
  state._undo.push(before);
  if (state._undo.length > MAX_STEPS) state._undo.shift();
  state._redo = [];
}

/** Opens an edit that lasts until the user lets go; what others change meanwhile becomes part of its undo step. */
export function beginGesture(): void {
  endGesture();
  state._gesture = begin();
  state._isGestureShared = false;
}

/** Closes it; a gesture that changed nothing leaves no undo step. `held` are the clips that the user moved by it. */
export function endGesture(held: readonly Clip[] = []): void {
  const before = state._gesture;
  state._gesture = null;
  if (before !== null && !isSame(before, snapshot())) commitAfter(before, held);
}

/** Takes back what the user is doing. What others have changed meanwhile comes again with a redo. */
export function cancelGesture(): void {
  const before = state._gesture;
  if (before === null) return;
  if (state._isGestureShared) state._redo.push(snapshot());
  applySnapshot(before);
}

/** Gives every clip of the history another text. The steps stay the same records: listeners know them by these. */
function renewHistory(renew: (clip: string) => string): void {
  // They go on sharing the texts of clips.
  const known = new Map<string, string>();
  for (const step of [...state._undo, ...state._redo, state._gesture ?? []]) {
    for (let i = 1; i < step.length; i++) {
      const text = step[i];
      if (!known.has(text)) known.set(text, renew(text));
      step[i] = known.get(text)!;
    }
  }
}

/**
 * Puts one piece of the clips' JSON in place of another wherever the history has it: what the program does beside the
 * user's edits isn't undone with them.
 */
export const replaceInHistory = (piece: string, other: string): void =>
  renewHistory((text) => text.replaceAll(piece, () => other));

/**
 * Changes clips in the film and wherever the history has them: what was made later for an edit of the user's is undone
 * and redone with that. Of the history only clips with one of these `pieces` of JSON are read: all would take seconds.
 */
export function amend(pieces: string[], change: (clip: Clip) => void): void {
  for (const clip of everyClip()) change(clip);
  renewHistory((text) => {
    if (!pieces.some((piece) => text.includes(piece))) return text;
    const whole = JSON.parse(text) as Clip;
    for (const clip of withChildren([whole])) change(clip);
    return JSON.stringify(whole);
  });
  emit('change');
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
  const now = begin();
  to.push(now);
  applySnapshot(from.pop()!, now);
}

export const undo = (): void => step(state._undo, state._redo);
export const redo = (): void => step(state._redo, state._undo);
