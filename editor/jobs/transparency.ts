// The films that jobs make for clips and the library are opaque: whose film was transparent is told.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { hasWorkFile } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';

/** Without the copy that is played instead of some films, and which is opaque too. */
export const isSeenThrough = ({ isTransparent, playPath }: MediaItem): boolean =>
  !!isTransparent && !playPath;

/** Whether one of the clips will lose its transparency to a film of its own. To be asked before that is made. */
export const losesTransparency = (clips: Clip[]): boolean =>
  clips.some((clip) => {
    const media = S.mediaById(clip.mediaId);
    return media !== undefined && isSeenThrough(media) && !hasWorkFile(clip) && !clip.audioOnly;
  });

/** The notice at a job's end, with another `warning` if there is one. */
export function tellMade(text: string, isSpoilt: boolean, warning = ''): void {
  const warnings = [isSpoilt && I18N.t('jobs.madeOpaque'), warning].filter(Boolean);
  U.toast([text, ...warnings].join('\n'), warnings.length > 0);
}
