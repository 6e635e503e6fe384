// Stands in for the films while it is looked whether what censors hid in them can be seen.
import { workBuffers } from '../../base/surface';
import { inAfter, mediaSecond } from '../../model/clips/clip-span';
import { placeAt } from '../../model/clips/hidden-places';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { isOpaque } from '../clip/opaque';
import { shownMatrix } from '../clip/resting';
import type { Drawable, FrameProvider } from '../types';
import { pixelsOf } from './films-under';

/** Pixels of the longer side of a frame, and of each picture in it. */
export const SIDE = 640;
/** Nobody places a censor to the pixel: so much of each side must be covered, and all but so many pixels of the frame. */
export const INNER = 0.8;
const BORDER = 2;
/** Between black and white. */
const GREY = '#777';
/** How far a picture that may have holes hides what lies below it. */
const THIN = 0.4;

/** What is hidden in the picture that a film shows at a time of the timeline. */
export function placesAt(film: Clip, time: number) {
  const second = mediaSecond(film, inAfter(film, time - film.start));
  return (film._hides ?? []).flatMap((place) => {
    const found = placeAt(place, second);
    if (!found) return [];
    const [, ...matrix] = found;
    return { isRound: place.isRound, matrix };
  });
}

const pictures = workBuffers();

/** Grey, with the film's hidden places in this colour. */
function pictureOf(film: Clip, time: number, color: string): Drawable {
  const own = pixelsOf(film);
  const size = SIDE / Math.max(own.w, own.h);
  const [w, h] = [Math.round(own.w * size), Math.round(own.h * size)];
  const g = pictures(w, h);
  g.fillStyle = GREY;
  g.fillRect(0, 0, w, h);
  g.fillStyle = color;
  const frame = S.canvasSize();
  const shown = shownMatrix(film, time, w, h);
  const pixel =
    (Math.sqrt(Math.abs(shown.a * shown.d - shown.b * shown.c)) * SIDE) / Math.max(frame.w, frame.h);
  const inner = (length: number): number => Math.max(0, Math.min(INNER, 1 - (2 * BORDER) / (length * pixel)));
  for (const { isRound, matrix } of placesAt(film, time)) {
    const [a, b, c, d, e, f] = matrix;
    g.setTransform(w, 0, 0, h, w / 2, h / 2);
    g.transform(a, b, c, d, e, f);
    const [width, height] = [inner(Math.hypot(a * w, b * h)), inner(Math.hypot(c * w, d * h))];
    g.beginPath();
    if (isRound) g.ellipse(0, 0, width / 2, height / 2, 0, 0, 2 * Math.PI);
    else g.rect(-width / 2, -height / 2, width, height);
    g.fill();
  }
  if (isOpaque(film, S.mediaById(film.mediaId))) return g.canvas;
  g.resetTransform();
  g.globalAlpha = THIN;
  g.globalCompositeOperation = 'destination-in';
  g.fillRect(0, 0, w, h);
  return g.canvas;
}

/** All films are plain grey; what is hidden in one of them has this colour. */
export const greyFilms = (filmId: string, color: string): FrameProvider => ({
  getFrame: (clip, media, time) =>
    'missing' in media && media.missing ? null : pictureOf(clip, time, clip.id === filmId ? color : GREY),
});
