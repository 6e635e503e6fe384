// The pictures of the media library that widgets show.
import { loadPictures } from '../../../media/library-pictures';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { isWidget, kindOf } from '../kinds';

/** A kind that fails has none: whoever gathers the media goes on. */
export function mediaIds(clip: Clip): string[] {
  if (!isWidget(clip)) return [];
  try {
    const ids: unknown[] = kindOf(clip.text)?.mediaIds?.(clip.text.widget) ?? [];
    return ids.filter((id): id is string => typeof id === 'string' && id !== '');
  } catch (error) {
    console.warn('widget media:', error);
    return [];
  }
}

/** Answers how many places changed; the caller holds the edit. */
export function replaceMedia(clip: Clip, oldId: string, newId: string): number {
  if (!isWidget(clip)) return 0;
  try {
    return kindOf(clip.text)?.replaceMedia?.(clip.text.widget, oldId, newId) ?? 0;
  } catch (error) {
    console.warn('widget media:', error);
    return 0;
  }
}

/** Before an export, whose first frames must show them already. */
export const preloadImages = (): Promise<void> => loadPictures([...S.everyClip()].flatMap(mediaIds));
