// The moving pictures of an animated GIF, decoded once and looped.
import { zx } from '../base/bridge';
import type { MediaItem } from '../model/types';

declare module '../model/types' {
  interface MediaItem {
    /** Only of a GIF with several pictures. */
    _gif?: GifAnimation;
  }
}

interface GifAnimation {
  frames: GifFrame[];
  /** Seconds of one loop. */
  duration: number;
}

interface GifFrame {
  bitmap: ImageBitmap;
  /** Seconds from the start of the loop. */
  t: number;
  dur: number;
}

const MAX_FRAMES = 600;
const DEFAULT_FRAME_SECONDS = 0.1;
const SHORTEST_LOOP = 0.05;
/** All decoded frames together, in pixels; more would end the window for lack of memory. */
const MAX_PIXELS = 150_000_000;

/** Leaves a still picture as it is. */
export async function _decodeGif(item: MediaItem): Promise<void> {
  if (!globalThis.ImageDecoder) return;
  const decoder = new ImageDecoder({ data: new Uint8Array(await zx.readFile(item.path)), type: 'image/gif' });
  try {
    await decoder.tracks.ready;
    const track = decoder.tracks.selectedTrack;
    if (!track || track.frameCount <= 1) return;
    const count = Math.min(track.frameCount, MAX_FRAMES);
    const scale = Math.min(1, Math.sqrt(MAX_PIXELS / (count * item.width * item.height)));
    const size: ImageBitmapOptions = {
      resizeWidth: Math.max(1, Math.round(item.width * scale)),
      resizeHeight: Math.max(1, Math.round(item.height * scale)),
    };
    const frames: GifFrame[] = [];
    let t = 0;
    for (let frameIndex = 0; frameIndex < count; frameIndex++) {
      const { image } = await decoder.decode({ frameIndex });
      const dur = (image.duration ?? 0) / 1e6 || DEFAULT_FRAME_SECONDS;
      frames.push({ bitmap: await createImageBitmap(image, scale < 1 ? size : {}), t, dur });
      image.close();
      t += dur;
    }
    item._gif = { frames, duration: Math.max(t, SHORTEST_LOOP) };
  } finally {
    decoder.close();
  }
}

/** The frame that a looping GIF shows at a time of the source; null for other media. */
export function gifFrame({ _gif }: MediaItem, srcTime: number): ImageBitmap | null {
  if (!_gif) return null;
  const { frames, duration } = _gif;
  const inLoop = srcTime % duration;
  const time = inLoop < 0 ? inLoop + duration : inLoop;
  const shown = frames.find(({ t, dur }) => t <= time && time < t + dur) ?? frames.at(-1)!;
  return shown.bitmap;
}

/** What a picture shows at this second, if it moves; null until it is loaded. */
export const pictureAt = (
  picture: HTMLImageElement,
  media: MediaItem,
  second: number,
): HTMLImageElement | ImageBitmap | null =>
  gifFrame(media, second) ?? (picture.complete && picture.naturalWidth > 0 ? picture : null);
