// Which files of the media library the project's clips show.
import { openProjects } from '../aside';
import type { Clip } from '../types';
import { everyClip } from './walk';

/** Who brings clips that show further media, like widgets with pictures, adds a function that names them. */
export const mediaUsers: ((clip: Clip) => string[])[] = [];

/** Ids of the media that any clip uses, those inside compound clips and in the film set aside included. */
export function usedMedia(): Set<string> {
  const used = new Set<string>();
  for (const clip of openProjects().flatMap((project) => [...everyClip(project)])) {
    if (clip.mediaId) used.add(clip.mediaId);
    for (const mediaOf of mediaUsers) for (const id of mediaOf(clip)) used.add(id);
  }
  return used;
}
