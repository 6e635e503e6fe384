// The clips inside a compound clip, in the compound's own time and in the timeline's.
import { isActive } from './clip-span';
import { scaleTimes } from './clip-times';
import type { Clip } from '../types';

export type Compound = Clip & { children: Clip[] };

/** The compound's own time, in which its children lie, `local` seconds after its start. */
export const insideTime = (compound: Compound, local: number): number =>
  local * (compound.speed || 1) + compound.in;

/** The children seen and heard `local` seconds after the compound's start, the lowest first. */
export function activeChildren(compound: Compound, local: number): Clip[] {
  const time = insideTime(compound, local);
  return compound.children.filter((child) => isActive(child, time));
}

/** The compound clips that children shown on the timeline come from. */
const homes = new WeakMap<Clip, Clip>();

/** All children among which one made by `toAbs` lies, as if they lay on the timeline too; none for other clips. */
export function clipsBeside(clip: Clip): Clip[] {
  const home = homes.get(clip);
  return home?.children?.map((child) => toAbs(home, child)) ?? [];
}

/** The child as if it lay on the timeline by itself. Made anew: what is changed in it doesn't reach the child. */
export function toAbs(compound: Clip, child: Clip): Clip {
  const speed = compound.speed || 1;
  const clip = {
    ...child,
    start: compound.start + (child.start - compound.in) / speed,
    duration: child.duration / speed,
    speed: (child.speed || 1) * speed,
    volume: (child.volume ?? 1) * (compound.volume ?? 1) * (compound.audio?.gain ?? 1),
  };
  if (speed !== 1) scaleTimes(clip, 1 / speed);
  homes.set(clip, compound);
  return clip;
}
