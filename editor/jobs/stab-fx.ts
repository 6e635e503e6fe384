// Steadies clips and makes their slow motion smooth.
import type { Clip } from '../model/types';
import { smoothOf, strengthOf } from './work-files';

interface Steadied {
  strength: ReturnType<typeof strengthOf>;
  smooth: number;
}

/** The clip plays again what its file was made from; answers what `reapply` needs, null when there was no file. */
function suspend(clip: Clip): Steadied | null {
  if (!clip.stabilized) return null;
  const steadied = { strength: strengthOf(clip), smooth: smoothOf(clip) };
  clip.in += clip.stab?.srcIn ?? 0;
  Object.assign(clip, { stabilized: false, stab: null });
  return steadied;
}

export const StabFx = {
  suspend,
  // not built yet
  reapply: async (_clip: Clip, _steadied: Steadied): Promise<void> => {},
  // not built yet
  ensureAll: async (): Promise<void> => {},
};
