// Tells the views what changed in the model.
import { redraw, type View } from '../base/redraw';
import { state, type ModelEvents } from './state';

const DRAWN_AFTER: Record<keyof ModelEvents, View[]> = {
  project: ['library', 'timeline', 'frame', 'keyframes'],
  change: ['timeline', 'frame', 'keyframes'],
  edit: [],
  selection: ['panel', 'frame'],
  loadProgress: [],
};

/** To stop listening, take the function out of `_listeners`. */
export function on<Name extends keyof ModelEvents>(name: Name, f: (data: ModelEvents[Name]) => void): void {
  const list = (state._listeners[name] ??= []) as (typeof f)[];
  list.push(f);
}

/** Calls the listeners at once, in their order; a failure stops the rest and reaches the caller, but the views are drawn. */
export function emit<Name extends keyof ModelEvents>(name: Name, data?: ModelEvents[Name]): void {
  redraw(...DRAWN_AFTER[name]);
  // A copy, so that a listener may take itself out.
  const listeners = state._listeners[name]?.slice() ?? [];
  for (const f of listeners) f(data as never);
}
