// Leads a sound through its filters, and from one set of filters to the next without a gap.
import { _connectChain, _teardownChain } from './chain';
import { _gain, type Stage } from './nodes';

export interface Route {
  source: AudioNode;
  stages: Stage[];
  /** Its last stage: how much of the route is heard while another takes over. */
  share: GainNode;
}

/** Seconds after which no delay in a new route is still empty. */
const FILLED = 0.01;
const GLIDE = 0.008;
/** Seconds after which a route that fades isn't heard any more. */
const GONE = 8 * GLIDE;

export function openRoute(source: AudioNode, chain: Stage[], end: AudioNode): Route {
  const nodes: AudioNode[] = [];
  const share = _gain(source.context, 1, nodes);
  const stages = [...chain, { input: share, output: share, nodes, lfos: [] }];
  _connectChain(source, stages).connect(end);
  return { source, stages, share };
}

export function closeRoute({ source, stages }: Route): void {
  source.disconnect(stages[0].input);
  _teardownChain(stages);
}

/** While a sound plays: `next`, just opened, takes over from `old`, which is then closed. */
export function takeOver(old: Route, next: Route): void {
  const start = next.source.context.currentTime + FILLED;
  next.share.gain.value = 0;
  // Both glide alike, so that together they are always as loud as one, also when a third comes in between.
  next.share.gain.setTargetAtTime(1, start, GLIDE);
  fadeAway(old, start);
}

/** While a sound plays: closes its route once it isn't heard any more. */
export function fadeAway(route: Route, start = route.source.context.currentTime): void {
  route.share.gain.setTargetAtTime(0, start, GLIDE);
  closeAt(route, start + GONE);
}

/** By the clock of the sound, which falls behind on a busy machine. */
function closeAt(route: Route, time: number): void {
  const left = time - route.source.context.currentTime;
  if (left > 0) setTimeout(closeAt, left * 1000, route, time);
  else closeRoute(route);
}
