// Sheets of objects made from pictures of the library: morphs, medals and boxes.
import { loadPictures } from '../../../editor/media/library-pictures';
import { S } from '../../../editor/model/s';
import type { MediaItem } from '../../../editor/model/types';
import { outlineOf } from '../../../editor/text/shapes/figures';
import { PICTURES } from '../pictures';
import { overFilms, type Sheet } from './film';
import { widget } from './widget-kinds';

/** A sign on a transparent background. */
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

/** The pictures of the films, and two signs. */
const library: MediaItem[] = [];

export async function fillLibrary(): Promise<void> {
  const pictures = new Map(PICTURES)
    .set('heart', sign('heart', ['#ff5a7d', '#c4002f']))
    .set('hex', sign('hex', ['#c8ff6a', '#118a4e']));
  for (const [id, canvas] of pictures)
    library.push({ id, name: id, type: 'image', url: canvas.toDataURL() } as MediaItem);
  S.media = library;
  await loadPictures(pictures.keys());
}

const LOOKS: Record<string, Record<string, object>> = {
  morph: {
    sample: {},
    signs: { imgA: 'heart', imgB: 'hex', glow: true },
    photos: { imgA: 'day', imgB: 'night', size: 900 },
    'sign-photo': { imgA: 'hex', imgB: 'screen', size: 700 },
    dissolve: { imgA: 'heart', imgB: 'night', mode: 'dissolve' },
    soft: { imgA: 'heart', soft: 12, quality: 256 },
  },
  medal: {
    sample: {},
    photo: { imgFront: 'day', imgBack: 'night', metal: 'silver' },
    whole: { imgFront: 'screen', fit: 'contain', metal: 'bronze', glow: true },
    sign: { imgFront: 'heart', fit: 'contain', metal: 'black', thick: 0.3, tilt: -15 },
    flip: { rot: 'flip', metal: 'copper' },
    large: { radius: 420, bevel: 0.2, swingAmp: 60, rot: 'swing', imgFront: 'screen' },
  },
  box3d: {
    sample: {},
    photos: { imgFront: 'day', imgBack: 'night', imgRight: 'screen', imgLeft: 'screen', imgTop: 'heart' },
    whole: { imgFront: 'screen', imgTop: 'hex', fit: 'contain', c1: '#f4f1ea', c2: '#c9bfae', persp: 1.3 },
    low: { tiltX: -25, glow: true, imgFront: 'night', imgBottom: 'heart' },
    deep: { bw: 700, bh: 160, bd: 500, imgTop: 'day', tiltX: 35 },
    card: { bw: 640, bh: 360, bd: 4, imgFront: 'day', imgBack: 'night', grad: false, c1: '#ffffff' },
  },
};

/** Seconds over the bright film, and then over the dark one. */
const MOMENTS = [0, 0.8, 1.6, 2.4, 5.4, 7.9];

const sheet = (kind: string): Sheet => ({
  ...overFilms(Object.keys(LOOKS[kind]!), MOMENTS, (look) => {
    S.media = library;
    return widget(kind, LOOKS[kind]![look]);
  }),
  size: 1.6,
});

export const OBJECTS: Record<string, Sheet> = Object.fromEntries(
  Object.keys(LOOKS).map((kind) => [kind, sheet(kind)]),
);
