// Which clips the user has selected.
import { emit } from './events';
import { state } from './state';
import type { ClipEntry } from './types';

/** With `additive` the ids join the selection. */
export function select(ids: readonly string[], additive = false): void {
  state.selection = additive ? [...new Set([...state.selection, ...ids])] : [...ids];
  emit('selection');
}

/** In the order of selecting, without those that are gone. */
export function selectedClips(): ClipEntry[] {
  // One walk over the project, since with everything selected a search for each would take long.
  const wanted = new Set(state.selection);
  const found = new Map<string, ClipEntry>();
  if (wanted.size > 0) {
    for (const track of state.project.tracks) {
      for (const clip of track.clips) {
        if (wanted.has(clip.id) && !found.has(clip.id)) found.set(clip.id, { clip, track });
      }
    }
  }
  return state.selection.flatMap((id) => found.get(id) ?? []);
}
