// A tracker that finds an object again in each frame: correlation filters with channel and spatial reliability.
import type { Grab, Options } from './options';
import { Track } from './track';

export const CSRT = {
  create: (opts: Partial<Options> & { grab: Grab }): Track => new Track(opts),
};
