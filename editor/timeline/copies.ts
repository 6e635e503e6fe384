// Copies of clips that stand on the timeline beside the original.
import { U } from '../base/u';
import type { Clip } from '../model/types';

/** Players and pictures are kept by clip id, so the clips inside a compound clip get new ones too. */
function renewIds(clip: Clip): void {
  clip.id = U.uid();
  clip.children?.forEach(renewIds);
}

export function copyClip(clip: Clip, changes: Partial<Clip> = {}): Clip {
  const copy = { ...U.deepClone(clip), ...changes };
  renewIds(copy);
  return copy;
}
