// Moves the magnified picture with the middle button.
import { followPointer } from '../../base/window/pointer';
import { Preview } from '../../preview/preview';
import type { Press } from '../types';

/**
 * Does nothing at zoom 1. The offset from the press is kept: with `panX` 30 and a press at 200 it
 * is -170, so 250 gives 80.
 */
export function panFrom(press: Press): void {
  if (Preview.zoom === 1) return;
  const startX = Preview.panX - press.clientX;
  const startY = Preview.panY - press.clientY;
  const move = ({ clientX, clientY }: PointerEvent): void => {
    Preview.panX = startX + clientX;
    Preview.panY = startY + clientY;
    Preview._applyZoom();
  };
  followPointer(move, () => {});
}
