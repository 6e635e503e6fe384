// Tells which clip hides everything below it, so that nothing is drawn that can't be seen.
import { isOn } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { sizeOf } from './drawable';
import { Effects } from '../effects/effects';
import { keepsOpaque } from '../blur/filter';
import { isOpaque } from './opaque';
import { filterOf } from './paint-clip';
import { placePicture, sidesOutside } from './placement';
import { shownAt } from './shown';
import type { FrameProvider } from '../types';

/** No pixel of the frame shows what lies below this clip. In doubt it doesn't hide it. */
export function coversFrame(...clipInFrame: Parameters<typeof covers>): boolean {
  try {
    return covers(...clipInFrame);
  } catch {
    return false;
  }
}

function covers(clip: Clip, time: number, provider: FrameProvider, W: number, H: number): boolean {
  const media = clip.type === 'video' || clip.type === 'image' ? S.mediaById(clip.mediaId) : undefined;
  if (!media || !isOpaque(clip, media) || clip.audioOnly || S.isCompound(clip)) return false;
  if (isOn(clip.fx) || Effects.blendOp(clip.blend)) return false;
  const shown = shownAt(clip, time, W, H, 1);
  if (!shown || shown.alpha < 1 || !keepsOpaque(filterOf(shown))) return false;
  const picture = provider.getFrame(clip, media, time);
  const { w, h } = picture ? sizeOf(picture) : { w: 0, h: 0 };
  if (!w || !h) return false;
  return Object.values(sidesOutside(placePicture(shown, { w, h }), W, H)).every(Boolean);
}
