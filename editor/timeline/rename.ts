// The blocks of clips on screen, and naming a clip in its block.
import type { Clip } from '../model/types';

export function _clipNode(_clip: Clip): HTMLElement | null {
  // not built yet
  return null;
}

export function renameClip(_clip: Clip, _block?: HTMLElement): void {
  // not built yet
}

/** The clip's own name, else what its block shows. */
export function clipLabel(clip: Clip): string {
  // not built yet
  return clip.name ?? '';
}
