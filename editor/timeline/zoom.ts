// The zoom of the timeline: slider, buttons, Ctrl + wheel.
import { byId, setSlider } from '../base/elements';
import { U } from '../base/u';
import { timeToX, xToTimeRaw } from './scale';
import { state, ZOOM_MAX, ZOOM_MIN } from './state';

const BUTTON_STEP = 1.3;
const WHEEL_STEP = 1.18;

/** Sets the zoom and keeps the time at `anchorX` (pixels from the viewport's left edge) in its place. */
function zoomAround(anchorX: number, pxPerSec: number, render: () => void): void {
  const { scroll } = state.els;
  const time = xToTimeRaw(scroll.scrollLeft + anchorX);
  state.pxPerSec = U.clamp(pxPerSec, ZOOM_MIN, ZOOM_MAX);
  render();
  scroll.scrollLeft = timeToX(time) - anchorX;
}

/** Shows the zoom on the slider and beside it. */
export function showZoom(): void {
  const rounded = Math.round(state.pxPerSec);
  setSlider(byId<HTMLInputElement>('zoomSlider'), rounded);
  byId('zoomVal').textContent = String(rounded);
}

export function initZoom(render: () => void): void {
  const { scroll } = state.els;
  const slider = byId<HTMLInputElement>('zoomSlider');
  const setZoom = (pxPerSec: number) => zoomAround(scroll.clientWidth / 2, pxPerSec, render);
  const press = (factor: number) => {
    // The slider keeps whole numbers within its range.
    slider.value = String(state.pxPerSec * factor);
    setZoom(Number(slider.value));
  };
  slider.addEventListener('input', () => setZoom(Number(slider.value)));
  byId('btnZoomIn').addEventListener('click', () => press(BUTTON_STEP));
  byId('btnZoomOut').addEventListener('click', () => press(1 / BUTTON_STEP));
  scroll.addEventListener(
    'wheel',
    (event) => {
      if (!event.ctrlKey) return;
      event.preventDefault();
      const anchorX = event.clientX - scroll.getBoundingClientRect().left;
      zoomAround(anchorX, state.pxPerSec * (event.deltaY < 0 ? WHEEL_STEP : 1 / WHEEL_STEP), render);
    },
    { passive: false },
  );
}
