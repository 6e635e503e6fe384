// The zoom of the timeline: slider, buttons, Ctrl + wheel.
import { clamp } from '../../base/values/numbers';
import { byId } from '../../base/window/elements';
import { timeToX, xToTimeRaw } from './scale';
import { state, ZOOM_MAX, ZOOM_MIN } from '../state';
import { render, renderAhead } from './view';

const BUTTON_STEP = 1.3;
const WHEEL_STEP = 1.18;
/** After so long without a step a zoom has ended. */
const REST_MS = 150;
let resting: ReturnType<typeof setTimeout>;
/** Pixels of a pinch on a touchpad that spread the film as far as a step of the wheel, as they do on a page. */
const PINCH_STEP = 17;

/** A pinch comes as many movements, which aren't whole pixels. */
const wheelSteps = ({ deltaY }: WheelEvent): number =>
  Number.isInteger(deltaY) ? (deltaY < 0 ? 1 : -1) : clamp(-deltaY / PINCH_STEP, -1, 1);

/** Keeps the time at `anchorX` (pixels from the viewport's left edge) in its place. */
function zoomAround(anchorX: number, pxPerSec: number): void {
  const { scroll } = state.els;
  const time = xToTimeRaw(scroll.scrollLeft + anchorX);
  state.pxPerSec = clamp(pxPerSec, ZOOM_MIN, ZOOM_MAX);
  const scrollLeft = Math.max(0, timeToX(time) - anchorX);
  render(scrollLeft, 'zoom');
  scroll.scrollLeft = scrollLeft;
  clearTimeout(resting);
  resting = setTimeout(renderAhead, REST_MS);
}

/** Keeps the middle of the view in its place. */
export const setZoom = (pxPerSec: number): void => zoomAround(state.els.scroll.clientWidth / 2, pxPerSec);

/** To a whole number, as the slider beside the buttons has them, and to another one also at the smallest zoom. */
export function zoomIn(): void {
  const { pxPerSec } = state;
  setZoom(Math.max(Math.round(pxPerSec * BUTTON_STEP), Math.floor(pxPerSec) + 1));
}

export function zoomOut(): void {
  const { pxPerSec } = state;
  setZoom(Math.min(Math.round(pxPerSec / BUTTON_STEP), Math.ceil(pxPerSec) - 1));
}

export function wireZoom(): void {
  const slider = byId<HTMLInputElement>('zoomSlider');
  slider.addEventListener('input', () => setZoom(slider.valueAsNumber));

  const { scroll } = state.els;
  scroll.addEventListener(
    'wheel',
    (event) => {
      if (!event.ctrlKey) return;
      event.preventDefault();
      const anchorX = event.clientX - scroll.getBoundingClientRect().left;
      zoomAround(anchorX, state.pxPerSec * WHEEL_STEP ** wheelSteps(event));
    },
    { passive: false },
  );
}
