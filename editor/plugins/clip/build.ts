// Computes a widget clip at a moment of the timeline, with its logic.
import type { Clip } from '../../model/types';
import { Widgets } from '../../widgets/widgets';
import { PWEngine } from '../engine/pw-engine';
import type { BuildResult } from '../engine/types';
import type { Resolved } from '../plugins';
import { type Input, runLogic } from './logic';

export interface Built {
  clip: Clip;
  T: number;
  r: Resolved;
  b: BuildResult;
  /** What its logic was told, if it has any. */
  input: Input | null;
}

export function build(clip: Clip, T: number, r: Resolved): Built {
  let input: Input | null = null;
  const b = PWEngine.build(r.def, clip, T, {
    recTime: Widgets._realElapsed,
    logika(moment) {
      const ran = runLogic(clip, r, T, moment);
      ({ input } = ran);
      return ran.outputs;
    },
  });
  // Shapes keep their pictures by clip: those that look the same share one.
  for (const layer of b.warstwy)
    if (layer.typ === 'shape') layer.clip.id = `__pw|${JSON.stringify(layer.clip.shape)}`;
  return { clip, T, r, b, input };
}
