// Time and pixels of the timeline: x in the content = seconds × zoom.
import { S } from '../../model/s';
import { state } from '../state';

/** Empty timeline that always follows the last clip, in pixels. */
const ROOM_AFTER_FILM = 500;

export const timeToX = (seconds: number): number => seconds * state.pxPerSec;

export const xToTimeRaw = (x: number): number => Math.max(0, x / state.pxPerSec);

/** Without the empty room that a short film leaves in the view. */
export const filmWidth = (): number => timeToX(S.totalDuration()) + ROOM_AFTER_FILM;

/** Seconds under the mouse. */
export const xToTime = ({ clientX }: MouseEvent): number =>
  xToTimeRaw(clientX - state.els.content.getBoundingClientRect().left);
