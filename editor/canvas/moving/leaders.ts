// Whom a clip follows.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

/** Leaders of leaders that count. */
const LONGEST_CHAIN = 6;

/** Whom the clip follows, and whom that one follows in turn. */
export function leadersOf(clip: Clip): Clip[] {
  const chain: Clip[] = [];
  let next = clip.follow;
  while (next && chain.length < LONGEST_CHAIN) {
    const leader = S.findClip(next)?.clip;
    if (!leader) break;
    chain.push(leader);
    next = leader.follow;
  }
  return chain;
}
