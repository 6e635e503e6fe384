// What the mouse does on the picture for a while instead of selecting and moving clips: one thing at a time.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { byId } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { hidden } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import { state } from '../state';
import type { Press } from '../types';
import { closeTextEdit } from '../typing/close';

interface Mode {
  /** Takes the whole picture: no double click passes, and a right click puts it away. */
  isTool: boolean;
  /** Its clip is gone, for instance. */
  isOver(): boolean;
  /** Otherwise the mouse does what it always does. */
  isUsedAt?(time: number): boolean;
  /** Answers the shape of the mouse. */
  hover(event: PointerEvent): string;
  press(press: Press): void;
  /** Stands in for all frames and handles. */
  draw?(g: Ctx, time: number): void;
  /** Notches away from the user. */
  wheel?(notches: number): void;
  end?(): void;
}

let mode: Mode | null = null;

/** Marks its text, which stays while the window's language changes. */
function _hint(text: TextKey | false): void {
  const hint = byId('pickHint');
  hint.hidden = text === false;
  if (text === false) return;
  byId('pickHintText').dataset.i18nHtml = text;
  I18N.apply(hint);
}

/** It must be seen through where the user points: there may be something to mark. */
export function fadeHint(mouse: PointerEvent | null): void {
  const hint = byId('pickHint');
  const { left, right, top, bottom } = hint.getBoundingClientRect();
  const isOver = (x: number, y: number): boolean => x >= left && x <= right && y >= top && y <= bottom;
  hint.classList.toggle('faded', mouse !== null && isOver(mouse.clientX, mouse.clientY));
}

export function startMode(next: Mode, hint: TextKey, toast?: TextKey): void {
  exitModes();
  mode = next;
  _hint(hint);
  if (toast) U.toast(I18N.t(toast));
  redraw('frame');
}

/** Whose the mouse is at this time of the film; null when clips are selected and moved. */
export function modeAt(time: number): Mode | null {
  if (mode?.isOver()) exitModes();
  return mode?.isUsedAt?.(time) === false ? null : mode;
}

/** Puts away whatever is being done on the picture; false when there was nothing. */
export function exitModes(): boolean {
  const isTyping = state._textEdit !== null;
  closeTextEdit();
  const ended = mode;
  if (!ended) return isTyping;
  mode = null;
  hidden.clipId = '';
  ended.end?.();
  _hint(false);
  Preview.canvas.style.cursor = 'default';
  redraw('frame');
  return true;
}

/** The clip as it is now: an undo puts another record in its place. None on a track that has been locked. */
export function clipToEdit(id: string): Clip | undefined {
  const entry = S.findClip(id);
  return entry?.track.locked ? undefined : entry?.clip;
}

/** With nothing selected the user may be looking for a better moment on the timeline. */
export const isAnotherSelected = (clipId: string): boolean =>
  S.selection.length > 0 && !S.selection.includes(clipId);

/** Seconds after the start of a clip that isn't seen. */
const WELL_WITHIN = 0.5;

/** Goes to the clip, so that there is a picture of it to work on. */
export function goInto(clip: Clip): void {
  if (isActive(clip, S.playhead)) return;
  Playback.pause();
  Playback.seek(clip.start + Math.min(WELL_WITHIN, clip.duration / 2));
}
