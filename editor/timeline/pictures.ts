// Thumbnails and waves: blocks get them once they are near the view, since a long film has thousands of blocks.
import { U } from '../base/u';
import { Media } from '../media/media';
import { isCompound, mediaById } from '../model/clips';
import type { Clip, TimelineTrack } from '../model/types';
import { timeToX } from './scale';
import { _ensureWave, waveLook } from './wave-source';
import { _drawWave, nearView } from './waves';

interface Waiting {
  block: HTMLElement;
  clip: Clip;
  track: TimelineTrack;
}

let waiting: Waiting[] = [];
let scheduled = false;

/** Characters that would end the text of a CSS address. */
const cssAddress = (address: string): string =>
  `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`;

function addPictures({ block, clip, track }: Waiting): void {
  const media = mediaById(clip.mediaId);
  const look = waveLook(clip, track, media);
  if (look) {
    const wave = U.el('canvas', `clip-wave ${look}`);
    block.prepend(wave);
    _drawWave(wave, clip, media);
    if (!isCompound(clip)) void _ensureWave(media);
  }
  const thumb = media?.thumb && !isCompound(clip) && Media.clipThumb(clip, media);
  if (thumb) {
    const thumbs = U.el('div', 'clip-thumbs');
    thumbs.style.backgroundImage = cssAddress(thumb);
    block.prepend(thumbs);
  }
  block.classList.add('near');
}

/** Also called while scrolling. */
export function showPictures(): void {
  scheduled = false;
  const { from, to } = nearView();
  const near: Waiting[] = [];
  waiting = waiting.filter((entry) => {
    // Blocks live until the next redraw only.
    if (!entry.block.isConnected) return false;
    const { start, duration } = entry.clip;
    const isNear = timeToX(start) < to && timeToX(start + duration) > from;
    if (isNear) near.push(entry);
    return !isNear;
  });
  near.forEach(addPictures);
}

/** The block gets its pictures when the running code has ended, which may still scroll the view. */
export function awaitPictures(block: HTMLElement, clip: Clip, track: TimelineTrack): void {
  waiting.push({ block, clip, track });
  if (scheduled) return;
  scheduled = true;
  queueMicrotask(showPictures);
}
