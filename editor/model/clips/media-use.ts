// Which files of the media library the project's clips show.
import { openProjects } from '../aside';
import type { Clip } from '../types';
import { everyClip } from './walk';

/** Who brings clips that show further media, like widgets with pictures, adds a function that names them. */
export const mediaUsers: ((clip: Clip) => string[])[] = [];

/** Ids of all media that a clip shows. */
export const mediaIn = (clip: Clip): string[] => [
  ...(clip.mediaId ? [clip.mediaId] : []),
  ...mediaUsers.flatMap((idsOf) => idsOf(clip)),
];

/** Ids of the media that any clip uses, those inside compound clips and in the film set aside included. */
export function usedMedia(): Set<string> {
  return new Set(openProjects().flatMap((project) => [...everyClip(project)].flatMap(mediaIn)));
}
