// Tells the views what changed in the model.
import { state, type ModelEvents } from './state';

/** To stop listening, take the function out of `_listeners`. */
export function on<Name extends keyof ModelEvents>(name: Name, f: (data: ModelEvents[Name]) => void): void {
  const list = (state._listeners[name] ??= []) as (typeof f)[];
  list.push(f);
}

/** Calls the listeners at once, in their order; a failure stops the rest and reaches the caller. */
export function emit<Name extends keyof ModelEvents>(name: Name, data?: ModelEvents[Name]): void {
  // A copy, so that a listener may take itself out.
  const listeners = state._listeners[name]?.slice() ?? [];
  for (const f of listeners) f(data as never);
}
