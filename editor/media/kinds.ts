// Tells what kind of media a file holds.
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../../common/media-endings';
import type { MediaItem, MediaType } from '../model/types';

const extension = (path: unknown): string =>
  String(path ?? '')
    .split('.')
    .at(-1)!
    .toLowerCase();

export const isDvd = (path: unknown): boolean => DVD_EXT.includes(extension(path));

/**
 * As an element of the page a stranger's drawing could become another one, in the dark, by its size or after some
 * seconds, and stop the window. On a canvas it stays as it was tried.
 */
export const isDrawing = ({ path }: Pick<MediaItem, 'path'>): boolean => extension(path) === 'svg';

/** Null for a file that can't be imported. */
export function typeOf(path: string): MediaType | null {
  const ending = extension(path);
  if (VIDEO_EXT.includes(ending) || DVD_EXT.includes(ending)) return 'video';
  if (AUDIO_EXT.includes(ending)) return 'audio';
  return IMAGE_EXT.includes(ending) ? 'image' : null;
}

export const hasSound = (media: MediaItem | undefined): media is MediaItem =>
  !!media && (media.hasAudio || media.type === 'audio');
