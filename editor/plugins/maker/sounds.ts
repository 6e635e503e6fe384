// Sounds of the library as sounds of the widget.
import { isSound } from '../../../common/plugins/entries';
import type { Clip, MediaItem } from '../../model/types';
import type { MadeSound } from './state';

/** Seconds by which the length of a file may be off. */
const ROUNDING = 0.05;

/** The widget would play the whole file. */
const isWhole = ({ in: from, duration, speed }: Clip, media: MediaItem): boolean =>
  from < ROUNDING && speed === 1 && duration > media.duration - ROUNDING;

/** Null for a part of a file, and for files that no plugin takes. `zero` is the second at which the widget begins. */
export function soundOf(clip: Clip, media: MediaItem | undefined, zero: number): MadeSound | null {
  if (!media || !isSound(media.path) || !isWhole(clip, media)) return null;
  const at = Math.round((clip.start - zero) * 100) / 100;
  return { asset: '', at, volume: clip.volume, _src: media.path, _name: media.name };
}
