// Tells which pictures hide all that lies below them.
import type { Clip, MediaItem } from '../../model/types';
import { stagesOf } from '../kinds';
import { state } from '../state';
import type { ForeignMedia } from '../types';

/** Files whose pictures can't be transparent anywhere. */
const OPAQUE_FILE = /\.(mp4|m4v|mov|avi|mts|m2ts|mpe?g|vob|wmv|3gp|jpe?g)$/i;

/** The chroma key goes first. */
export const cutsOutPeople = ({ bgRemove, chroma }: Clip): boolean => !!bgRemove && !chroma?.enabled;

/** The clip's picture is a full rectangle without a transparent pixel. In doubt it isn't. */
export function isOpaque(clip: Clip, media?: ForeignMedia | MediaItem | null): boolean {
  if (!media || !('path' in media) || !OPAQUE_FILE.test(media.path)) return false;
  return state._fastActive || stagesOf(clip).every(({ keepsOpaque }) => keepsOpaque);
}
