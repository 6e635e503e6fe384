// States of a layer: fields that move to other values while a condition holds.
import type { WidgetState } from '../../../common/bridge';
import { ease } from './mix';
import { cond } from './sources';
import type { Scope } from './types';

/** Halves the time in doubt so many times: below a frame even after half a minute. */
const ROUNDS = 18;

/** Seconds for which the condition has held, as far as it is told by time alone; null while it doesn't. */
function _odKiedy({ when, dur }: WidgetState, sc: Scope): number | null {
  const holdsAt = (t: number): boolean => cond(when, { ...sc, t });
  if (!cond(when, sc)) return null;
  // Logic isn't asked about other moments.
  if (!(dur > 0) || when.from.startsWith('logic.') || holdsAt(sc.t - dur)) return Infinity;
  let lo = sc.t - dur;
  let hi = sc.t;
  for (let i = 0; i < ROUNDS; i++) {
    const middle = (lo + hi) / 2;
    if (holdsAt(middle)) hi = middle;
    else lo = middle;
  }
  return sc.t - hi;
}

/** How far the layer has gone into the state, null when it isn't in it. */
export function shareOf(state: WidgetState, sc: Scope): number | null {
  const held = _odKiedy(state, sc);
  if (held === null) return null;
  return held === Infinity ? 1 : ease(held / state.dur, state.ease);
}
