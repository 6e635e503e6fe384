// Scrolls the timeline while the mouse is held near its left or right edge, or beyond.
import { state } from '../state';

/** Width of the band at either edge, in pixels. */
export const EDGE_PX = 36;
/** Pixels for each frame of the display. */
export const EDGE_MAX_STEP = 48;
const SLOWEST_STEP = 4;
/** Further pixels for each pixel deeper into the band. */
const GAIN = 0.5;

/** Returns the pixels by which the view has really moved. */
export function _edgeScrollStep(event: MouseEvent | undefined): number {
  const { scroll } = state.els;
  const { left, right, width } = scroll.getBoundingClientRect();
  if (!event || width === 0) return 0;
  const band = Math.min(EDGE_PX, width / 4);
  const step = (depth: number): number => Math.min(EDGE_MAX_STEP, SLOWEST_STEP + GAIN * depth);
  const before = scroll.scrollLeft;
  if (event.clientX > right - band) scroll.scrollLeft += step(event.clientX - (right - band));
  else if (event.clientX < left + band) scroll.scrollLeft -= step(left + band - event.clientX);
  return scroll.scrollLeft - before;
}

/** Goes on until the returned function is called; `follow` runs after each step that moved the view. */
export function _startEdgeScroll(latest: () => MouseEvent | undefined, follow: () => void): () => void {
  let stopped = false;
  const tick = (): void => {
    if (stopped) return;
    if (_edgeScrollStep(latest()) !== 0) follow();
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
  return () => {
    stopped = true;
  };
}
