// Between the screen and the picture: where the mouse points, and how large things are seen.
import { S } from '../model/s';
import { Preview } from '../preview/preview';
import type { Point } from './types';

/** Also right while the preview is magnified. */
export function _mousePos({ clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>): Point {
  const { left, top, width, height } = Preview.canvas.getBoundingClientRect();
  const { w, h } = S.canvasSize();
  if (!width || !height) return { x: 0, y: 0 };
  return { x: ((clientX - left) * w) / width, y: ((clientY - top) * h) / height };
}

/** Project pixels of a pixel of the screen: in these, handles are as large at any magnification. */
export function screenPx(): number {
  const { width } = Preview.canvas.getBoundingClientRect();
  return width ? S.canvasSize().w / width : 1;
}
