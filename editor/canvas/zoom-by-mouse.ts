// Magnifies the preview with Ctrl and the wheel, and moves the magnified picture with the middle button.
import { Preview } from '../preview/preview';

const STEP = 1.15;

function onWheel(event: WheelEvent): void {
  if (!event.ctrlKey) return;
  event.preventDefault();
  const { left, top, width, height } = Preview.canvas.getBoundingClientRect();
  const zoom = event.deltaY < 0 ? Preview.zoom * STEP : Preview.zoom / STEP;
  Preview.setZoom(zoom, event.clientX - left - width / 2, event.clientY - top - height / 2);
}

function onPress(event: PointerEvent): void {
  if (event.button !== 1 || Preview.zoom === 1) return;
  event.preventDefault();
  const { canvas } = Preview;
  const startX = Preview.panX - event.clientX;
  const startY = Preview.panY - event.clientY;
  const move = ({ clientX, clientY }: PointerEvent) => {
    Preview.panX = startX + clientX;
    Preview.panY = startY + clientY;
    Preview._applyZoom();
  };
  canvas.setPointerCapture(event.pointerId);
  canvas.addEventListener('pointermove', move);
  canvas.addEventListener('lostpointercapture', () => canvas.removeEventListener('pointermove', move), {
    once: true,
  });
}

export function wireZoomByMouse(): void {
  Preview.canvas.addEventListener('wheel', onWheel, { passive: false });
  Preview.canvas.addEventListener('pointerdown', onPress);
}
