// Pictures for the clips of the timeline, each from the second at which the clip starts in its film.
import { redraw } from '../base/redraw';
import { reversedFile, stabilisedFile } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { state } from './state';
import { captureFrame } from './thumbnails';

export const KLIP_MIN_LIMIT = 400;
/** A clip that starts earlier shows the film's own thumbnail. */
const FIRST_SECOND = 1;
/** Past the cut, where the picture has settled. */
const INTO_SECOND = 0.2;
const BEFORE_END = 0.1;
const EXPORT_RETRY_MS = 5000;
const REDRAW_DELAY_MS = 150;

/** Second of the source at which the clip starts playing; null when it can't be told. */
export function _czasMiniatury(clip: Clip): number | null {
  const from = Math.max(0, clip.in || 0);
  const reverse = reversedFile(clip);
  const stab = stabilisedFile(clip);
  if (stab) return reverse ? null : (stab.srcIn || 0) + from;
  // The reversed file runs backwards through the source.
  if (reverse) return (reverse.srcIn || 0) + Math.max(0, (reverse.srcDur || 0) - from);
  return from;
}

/** Wanted by the redraw that is going on. */
const wanted = new Set<string>();
/** The place in the queue for its next picture: before those of earlier redraws, which may be out of view by now. */
let place = 0;

/** False for what finds no place among the pictures that are in view with it: they would push each other out for ever. */
function hasPlace(k: string): boolean {
  if (wanted.size === 0) {
    place = 0;
    queueMicrotask(() => wanted.clear());
  }
  return wanted.add(k).size <= KLIP_MIN_LIMIT;
}

/** The address of the picture to show now, "" for none; a better one comes later with a redraw. */
export function clipThumb(clip: Clip, media: MediaItem | undefined): string {
  if (!media) return '';
  const own = media.thumb ?? '';
  if (media.type !== 'video' || media.missing || !media.url || !own) return own;
  const start = _czasMiniatury(clip);
  if (start === null || start < FIRST_SECOND) return own;

  const second = Math.floor(start);
  const k = `${media.url}|${second}`;
  const mayCome = hasPlace(k);
  const known = state._klipMin.get(k);
  if (known) return known.url || own;
  if (!mayCome) return own;

  if (state._klipMin.size >= KLIP_MIN_LIMIT) {
    const [oldest] = state._klipMin.keys();
    state._klipMin.delete(oldest);
  }
  state._klipMin.set(k, { url: null });
  const end = media.duration > 0 ? media.duration : second + 1;
  const t = Math.min(second + INTO_SECOND, Math.max(0, end - BEFORE_END));
  state._klipKolejka.splice(place++, 0, { k, url: media.url, t: t + (media.start ?? 0) });
  void _nastepnaMiniatura();
  return own;
}

/** Works the queue off, one film at a time. */
async function _nastepnaMiniatura(): Promise<void> {
  if (state._klipTrwa) return;
  state._klipTrwa = true;
  try {
    while (state._klipKolejka.length > 0) {
      if (S.isExporting()) {
        clearTimeout(state._clipTimer);
        state._clipTimer = setTimeout(() => void _nastepnaMiniatura(), EXPORT_RETRY_MS);
        break;
      }
      const { k, url, t } = state._klipKolejka.shift()!;
      if (!state._klipMin.has(k)) continue;
      const thumb = await captureFrame(url, t).catch(() => '');
      // Its place may have been given to another one meanwhile.
      if (state._klipMin.has(k)) state._klipMin.set(k, { url: thumb });
      _odrysujOsWkrotce();
    }
  } finally {
    state._klipTrwa = false;
  }
}

/** A burst of new pictures ends in one redraw. */
function _odrysujOsWkrotce(): void {
  clearTimeout(state._odrysujT);
  state._odrysujT = setTimeout(() => redraw('timeline'), REDRAW_DELAY_MS);
}
