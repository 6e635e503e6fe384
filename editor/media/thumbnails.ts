// Small pictures of films and photos.
import { U } from '../base/u';

/** Covers a library tile on a sharp screen. */
const COVER = { width: 240, height: 135 };
/** For panoramas, which would become very long. */
const LONGEST = 720;
const QUALITY = 0.75;
const CAPTURE_TIMEOUT_MS = 8000;

/** The window can't show the film's picture; it may still play its sound. */
export class NoPicture extends Error {}

/** The address of a small picture, proportional to the given size. */
export function _drawThumb(source: CanvasImageSource, width: number, height: number): string {
  const cover = Math.max(COVER.width / width, COVER.height / height);
  const scale = Math.min(1, cover, LONGEST / Math.max(width, height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(width * scale));
  canvas.height = Math.max(1, Math.round(height * scale));
  const ctx = canvas.getContext('2d')!;
  ctx.imageSmoothingQuality = 'high';
  ctx.drawImage(source, 0, 0, canvas.width, canvas.height);
  // WebP is small and, unlike JPEG, keeps what is transparent.
  return canvas.toDataURL('image/webp', QUALITY);
}

function release(player: HTMLVideoElement): void {
  // An empty source would be the address of this page.
  player.removeAttribute('src');
  player.load();
}

/** Rejects with `NoPicture` when the window can't play the film. */
export async function captureFrame(url: string, time: number): Promise<string> {
  const player = document.createElement('video');
  player.muted = true;
  player.preload = 'auto';
  let timeout: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      timeout = setTimeout(() => reject(new Error(`no frame in time: ${url}`)), CAPTURE_TIMEOUT_MS);
      player.addEventListener('error', () => reject(new NoPicture(player.error?.message)));
      player.addEventListener('loadeddata', () => drawFrame(player, time).then(resolve, reject));
      player.src = url;
    });
  } finally {
    clearTimeout(timeout);
    release(player);
  }
}

async function drawFrame(player: HTMLVideoElement, time: number): Promise<string> {
  // HEVC and ProRes "play" as sound without a picture, and without an error.
  if (!player.videoWidth) throw new NoPicture(`no picture: ${player.src}`);
  await U.seekTo(player, time);
  return _drawThumb(player, player.videoWidth, player.videoHeight);
}
