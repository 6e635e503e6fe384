// Pictures of the library for what isn't a clip of its own, like the pictures in widgets.
import { redraw } from '../base/redraw';
import { mediaById } from '../model/clips/clips';
import type { MediaItem } from '../model/types';
import { pictureAt } from './gif';

interface Opened {
  url: string;
  picture: HTMLImageElement;
  /** Resolves when it is there, or can't be opened. */
  done: Promise<unknown>;
}

const opened = new Map<string, Opened>();

function open({ id, url }: MediaItem): Opened {
  const known = opened.get(id);
  if (known?.url === url) return known;
  const picture = new Image();
  picture.src = url;
  const done = picture.decode().then(
    () => redraw('frame'),
    () => {},
  );
  const fresh = { url, picture, done };
  opened.set(id, fresh);
  return fresh;
}

const pictureOf = (id: string | null): MediaItem | null => {
  const media = mediaById(id);
  return media?.type === 'image' && !media.missing && media.url ? media : null;
};

/** Null until it is loaded, which draws the preview anew. `second` counts for pictures that move. */
export function libraryPicture(id: string | null, second = 0): HTMLImageElement | ImageBitmap | null {
  const media = pictureOf(id);
  if (!media) return null;
  return pictureAt(open(media).picture, media, second);
}

const MOST_MS = 8000;

/** For a film, whose first frame must show them already. One that hangs is given up. */
export async function loadPictures(ids: Iterable<string>): Promise<void> {
  const loading = [...ids].flatMap((id) => pictureOf(id) ?? []).map((media) => open(media).done);
  const givenUp = new Promise((later) => setTimeout(later, MOST_MS));
  await Promise.race([Promise.all(loading), givenUp]);
}
