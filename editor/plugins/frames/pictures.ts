// The pictures that frames are made of, each loaded once.

const images = new Map<string, HTMLImageElement>();

function imageOf(url: string): HTMLImageElement {
  let image = images.get(url);
  if (!image) {
    image = Object.assign(new Image(), { decoding: 'async', src: url });
    images.set(url, image);
  }
  return image;
}

const isLoaded = ({ complete, naturalWidth }: HTMLImageElement): boolean => complete && naturalWidth > 0;

/** Null until it has come; the first call sends for it. */
export function _obraz(url: string): HTMLImageElement | null {
  if (!url) return null;
  const image = imageOf(url);
  return isLoaded(image) ? image : null;
}

export async function zaladuj(url: string): Promise<HTMLImageElement | null> {
  if (!url) return null;
  const image = imageOf(url);
  if (!image.complete)
    await new Promise((resolve) => {
      image.addEventListener('load', resolve, { once: true });
      image.addEventListener('error', resolve, { once: true });
    });
  return isLoaded(image) ? image : null;
}
