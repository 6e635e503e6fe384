// Time and pixels of the timeline: x in the content = seconds × zoom.
import { S } from '../model/s';
import { state } from './state';

/** Empty timeline that always follows the last clip, in pixels. */
const ROOM_AFTER_FILM = 500;

export const timeToX = (seconds: number): number => seconds * state.pxPerSec;

export const xToTimeRaw = (x: number): number => Math.max(0, x / state.pxPerSec);

export const contentWidth = (): number =>
  Math.max(timeToX(S.totalDuration()) + ROOM_AFTER_FILM, state.els.scroll.clientWidth);

/** Seconds under the mouse. */
export const xToTime = ({ clientX }: MouseEvent): number =>
  xToTimeRaw(clientX - state.els.content.getBoundingClientRect().left);
