// Scrolls the timeline while the mouse is held near an edge of it, or beyond.
import { state } from '../state';

/** Width of the band at the left and right edge, in pixels. */
const EDGE_PX = 36;
/** Rows are low: this much of the first and the last one in view scrolls. */
const ROW_EDGE_PX = 16;
/** Pixels for each frame of the display. */
const EDGE_MAX_STEP = 48;
const SLOWEST_STEP = 4;
/** Further pixels for each pixel deeper into the band. */
const GAIN = 0.5;
/** There are few rows to scroll past. */
const ROW_PACE = 0.5;
/** Pixels towards an edge that show where a drag is going. */
const HEADING = 10;

/** The step for a mouse at `place`; a drag that began at `from` must have gone towards the edge. */
function stepAt(place: number, start: number, end: number, widestBand: number, from?: number): number {
  const band = Math.min(widestBand, (end - start) / 4);
  const side = place > (start + end) / 2 ? 1 : -1;
  const depth = side > 0 ? place - (end - band) : start + band - place;
  const isHeadingThere = from === undefined || (place - from) * side >= HEADING;
  return depth > 0 && isHeadingThere ? side * Math.min(EDGE_MAX_STEP, SLOWEST_STEP + GAIN * depth) : 0;
}

function scrollBy(pixels: number, way: 'scrollLeft' | 'scrollTop'): number {
  const { scroll } = state.els;
  const before = scroll[way];
  if (pixels !== 0) scroll[way] += pixels;
  return scroll[way] - before;
}

/** Returns the pixels by which the view has really moved. */
export function _edgeScrollStep(event: MouseEvent | undefined, press?: MouseEvent): number {
  const { left, right, width } = state.els.scroll.getBoundingClientRect();
  if (!event || width === 0) return 0;
  return scrollBy(stepAt(event.clientX, left, right, EDGE_PX, press?.clientX), 'scrollLeft');
}

/** Scrolls the rows up or down; returns the pixels by which they have really moved. */
export function rowScrollStep(event: MouseEvent | undefined, press?: MouseEvent): number {
  const [top, bottom] = rowsInView();
  if (!event || bottom <= top) return 0;
  return scrollBy(ROW_PACE * stepAt(event.clientY, top, bottom, ROW_EDGE_PX, press?.clientY), 'scrollTop');
}

/** Between which heights of the window rows can be seen: the ruler lies over the upper ones. */
export function rowsInView(): [top: number, bottom: number] {
  const { scroll, ruler } = state.els;
  return [ruler.getBoundingClientRect().bottom, scroll.getBoundingClientRect().top + scroll.clientHeight];
}

/**
 * Goes on until the returned function is called; `follow` runs after each step that moved the view. With a
 * `press` it scrolls only towards where the mouse has gone since: what is taken near an edge and moved away
 * from it mustn't scroll the view.
 */
export function _startEdgeScroll(
  latest: () => MouseEvent | undefined,
  follow: () => void,
  press?: MouseEvent,
  steps = [_edgeScrollStep],
): () => void {
  let stopped = false;
  const tick = (): void => {
    if (stopped) return;
    const moved = steps.map((step) => step(latest(), press));
    if (moved.some((pixels) => pixels !== 0)) follow();
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
  return () => {
    stopped = true;
  };
}
