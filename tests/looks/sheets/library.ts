// The library of the sheets' projects, for widgets that show its pictures: the scenes of the films, and two signs.
import { loadPictures } from '../../../editor/media/library-pictures';
import type { MediaItem } from '../../../editor/model/types';
import { outlineOf } from '../../../editor/text/shapes/figures';
import { PICTURES } from '../pictures';
import { S } from '../../../editor/model/s';

/** On a transparent background. */
function sign(shape: string, colours: string[]): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 640 });
  const g = canvas.getContext('2d')!;
  const fill = g.createLinearGradient(0, 0, 640, 640);
  colours.forEach((colour, i) => fill.addColorStop(i, colour));
  g.fillStyle = fill;
  g.translate(40, 40);
  const path = outlineOf(shape, 560, 560);
  // oxlint-disable-next-line unicorn/no-array-fill-with-reference-type -- it takes the surface for an array
  g.fill(path);
  return canvas;
}

export const library: MediaItem[] = [];

export async function fillLibrary(): Promise<void> {
  const pictures = {
    mountains: PICTURES.get('day')!,
    city: PICTURES.get('night')!,
    person: PICTURES.get('screen')!,
    heart: sign('heart', ['#ff5a7d', '#c4002f']),
    hex: sign('hex', ['#c8ff6a', '#118a4e']),
  };
  for (const [id, canvas] of Object.entries(pictures))
    library.push({ id, name: id, type: 'image', url: canvas.toDataURL() } as MediaItem);
  S.media = library;
  await loadPictures(Object.keys(pictures));
}
