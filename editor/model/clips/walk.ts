// Walks over the clips of the project wherever they are.
import { isCompound } from './clips';
import { state } from '../state';
import type { Clip } from '../types';

/** Every clip of every track from the top, each compound clip followed by the clips inside it. */
export function* everyClip(project = state.project): Generator<Clip> {
  for (const track of project.tracks) yield* withChildren(track.clips);
}

export function* withChildren(clips: Clip[]): Generator<Clip> {
  for (const clip of clips) {
    yield clip;
    if (isCompound(clip)) yield* withChildren(clip.children);
  }
}
