// not built yet: what the compositor's other parts bring; until then they change nothing.
import type { Clip } from '../model/types';
import type { Ctx, Drawable, MotionState } from './types';

const STILL: MotionState = { dx: 0, dy: 0, rot: 0, scale: 1, alpha: 1 };

export const _fxState = (_clip: Clip, _time: number): MotionState => STILL;
export function _drawWithFx(
  g: Ctx,
  source: Drawable,
  _sw: number,
  _sh: number,
  dw: number,
  dh: number,
  _clip: Clip,
  _fx: Clip['fx'] | null,
  _time: number,
  _baseFilter: string,
  _alpha: number,
): void {
  g.drawImage(source, -dw / 2, -dh / 2, dw, dh);
}
export function _drawParticles(
  _g: Ctx,
  _overlay: Clip['overlayFx'],
  _time: number,
  _dw: number,
  _dh: number,
): void {}
