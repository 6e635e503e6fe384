// A tracker that finds an object again in each frame: correlation filters with channel and spatial reliability.
import { G, type Grab, NCH, type Options, P } from './options';
import { NS, SP } from './scale';
import { Track } from './track';

export const CSRT = {
  create: (opts: Partial<Options> & { grab: Grab }): Track => new Track(opts),
  G,
  P,
  NCH,
  NS,
  SP,
};
