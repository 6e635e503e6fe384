// not built yet: what the compositor's other parts bring; until then they change nothing.
import type { Clip, TimelineTrack } from '../model/types';
import type { Ctx, FrameProvider, TransitionPair } from './types';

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
