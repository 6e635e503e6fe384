// not built yet: what the compositor's other parts bring; until then they change nothing.
import type { Clip, TimelineTrack } from '../model/types';
import type { Ctx, Drawable, FrameProvider, MotionState, PlacedAt, TransitionPair } from './types';

const STILL: MotionState = { dx: 0, dy: 0, rot: 0, scale: 1, alpha: 1 };

export function _drawCensor(
  _g: Ctx,
  _clip: Clip,
  _tr: PlacedAt,
  _alpha: number,
  _W: number,
  _H: number,
): void {}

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

export const Effects = {
  buildFilter: (_clip: Clip): string => 'none',
  blendOp: (id: string): GlobalCompositeOperation | null =>
    !id || id === 'normal' || id === 'source-over' ? null : (id as GlobalCompositeOperation),
};

export const Transitions = {
  activeAt: (_time: number): TransitionPair[] => [],
  tailUntil: (a: Clip): number => a.start + a.duration,
  tailTime: (_a: Clip, time: number): number => time,
};

export function _drawTransition(
  _g: Ctx,
  _a: Clip,
  _b: Clip,
  _track: TimelineTrack,
  _time: number,
  _p: number,
  _type: string,
  _provider: FrameProvider,
  _W: number,
  _H: number,
): void {}
