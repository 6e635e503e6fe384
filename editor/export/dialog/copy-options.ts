// What the host is told of a film whose working copy it makes, or whose size it reckons: both must plan alike.
import type { WorkCopyOptions } from '../../../common/export-records';
import { _mediaTylkoSeq } from '../frames/seq-path';
import type { VideoSource } from '../state';

/** `t0` to `t1` is the exported stretch of the timeline; the export's frame rate must be set. */
export const copyOptions = ({ id, zakresy }: VideoSource, t0: number, t1: number): WorkCopyOptions => ({
  sekwencyjnie: _mediaTylkoSeq(id, t0, t1),
  zakresy,
});
