// Small pictures of films and photos.
import { openFile } from '../base/players/open-file';
import { releasePlayer } from '../base/players/release-player';
import { showAt } from '../base/players/show-at';

/** Covers a library tile on a sharp screen. */
const COVER = { width: 240, height: 135 };
/** For panoramas, which would become very long. */
const LONGEST = 720;
const QUALITY = 0.75;
const CAPTURE_TIMEOUT_MS = 8000;

/** The window can't show the film's picture; it may still play its sound. */
export class NoPicture extends Error {}

function thumbSize(width: number, height: number): { width: number; height: number } {
  const cover = Math.max(COVER.width / width, COVER.height / height);
  const scale = Math.min(1, cover, LONGEST / Math.max(width, height));
  const scaled = (side: number): number => Math.max(1, Math.round(side * scale));
  return { width: scaled(width), height: scaled(height) };
}

/** The address of a small picture, proportional to the given size. */
function _drawThumb(source: CanvasImageSource, width: number, height: number): string {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, thumbSize(width, height));
  const ctx = canvas.getContext('2d')!;
  ctx.imageSmoothingQuality = 'high';
  ctx.drawImage(source, 0, 0, canvas.width, canvas.height);
  // WebP is small and, unlike JPEG, keeps what is transparent.
  return canvas.toDataURL('image/webp', QUALITY);
}

/** A large photo is decoded beside the page, which would else stand still for a second. */
export async function pictureThumb(picture: HTMLImageElement): Promise<string> {
  const { naturalWidth: width, naturalHeight: height } = picture;
  const size = thumbSize(width, height);
  let small: ImageBitmap;
  try {
    const bytes = await (await fetch(picture.src)).blob();
    small = await createImageBitmap(bytes, {
      resizeWidth: size.width,
      resizeHeight: size.height,
      resizeQuality: 'high',
    });
  } catch {
    // Drawings have no pixels to decode.
    return _drawThumb(picture, width, height);
  }
  const thumb = _drawThumb(small, size.width, size.height);
  small.close();
  return thumb;
}

/**
 * Opens a film on a silent player of its own, for as long as `use` takes. Rejects with `NoPicture` when the window can't
 * play it.
 */
export async function withPlayer<T>(url: string, use: (player: HTMLVideoElement) => Promise<T>): Promise<T> {
  const player = document.createElement('video');
  player.muted = true;
  player.preload = 'auto';
  let timeout: ReturnType<typeof setTimeout> | undefined;
  try {
    await new Promise((resolve, reject) => {
      timeout = setTimeout(() => reject(new Error(`no frame in time: ${url}`)), CAPTURE_TIMEOUT_MS);
      player.addEventListener('error', () => reject(new NoPicture(player.error?.message)));
      player.addEventListener('loadeddata', resolve);
      void openFile(player, url);
    });
    // HEVC and ProRes "play" as sound without a picture, and without an error.
    if (!player.videoWidth) throw new NoPicture(`no picture: ${url}`);
    return await use(player);
  } finally {
    clearTimeout(timeout);
    releasePlayer(player);
  }
}

/** Rejects with `NoPicture` when the window can't play the film. */
export const captureFrame = (url: string, time: number): Promise<string> =>
  withPlayer(url, async (player) => {
    await showAt(player, time);
    return _drawThumb(player, player.videoWidth, player.videoHeight);
  });
