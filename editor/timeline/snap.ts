// What edges and the playhead snap to.
import type { Clip } from '../model/types';

export function _snapPoints(_exclude: Clip | null): number[] {
  // not built yet
  return [];
}

export function _snapVal(time: number, _points: readonly number[]): number {
  // not built yet
  return time;
}

export function _snapClip(start: number, _duration: number, _points: readonly number[]): number {
  // not built yet
  return start;
}

export function _snapPlayhead(time: number, _noSnap: boolean): number {
  // not built yet
  return time;
}
