// The face of a medal, seen from the front: a disc around the origin.
import { libraryPicture } from '../../media/library-pictures';
import { circle } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { light } from '../core/parts';
import { fit, star } from '../core/pictures/kind';
import type { Medal } from './settings';

/**
 * The centre of the light lies up and to the left, which agrees with the bright edges of the
 * embossed motif.
 */
function _metalFace(g: Ctx, r: number, metal: string): void {
  const shine = g.createRadialGradient(-0.35 * r, -0.4 * r, 0.05 * r, 0, 0, 1.05 * r);
  shine.addColorStop(0, light(metal, 0.55));
  shine.addColorStop(0.55, metal);
  shine.addColorStop(1, light(metal, -0.35));
  g.fillStyle = shine;
  circle(g, 0, 0, r);
  g.fill();
}

/**
 * What a side shows when there is no picture: a star on the front, two rings around a 1 on the
 * back. It draws in whatever fill and stroke colours are set, so _emboss can repeat it in three
 * tones.
 */
function motif(g: Ctx, r: number, isBack: boolean): void {
  if (!isBack) {
    star(g, 0.62 * r, 0.26 * r);
    g.fill();
    return;
  }
  g.lineWidth = 0.06 * r;
  for (const radius of [0.72, 0.5]) {
    circle(g, 0, 0, radius * r);
    g.stroke();
  }
  g.font = `bold ${Math.round(0.5 * r)}px Bahnschrift, "Segoe UI", sans-serif`;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillText('1', 0, 0.02 * r);
}

/** Its light and dark sides make it stand out. */
function _emboss(g: Ctx, r: number, metal: string, isBack: boolean): void {
  // The order matters: the light copy lies up and to the left, the dark one down and to the right,
  // and the plain one covers both except for thin edges. With r = 200 the shift is 5 px.
  const sides: [offset: number, colour: string][] = [
    [-0.025, light(metal, 0.5)],
    [0.025, light(metal, -0.45)],
    [0, metal],
  ];
  for (const [offset, colour] of sides) {
    g.save();
    g.translate(offset * r, offset * r);
    g.fillStyle = g.strokeStyle = colour;
    motif(g, r, isBack);
    g.restore();
  }
}

export function _face(g: Ctx, w: Medal, R: number, isBack: boolean): void {
  const metal = w.metalColor;
  // The bevel is a share of the radius: R = 200 and 0.1 leave an inner disc of 180 px, with a ring
  // of 20 px around it.
  const r = R * (1 - w.bevel);
  const rim = g.createLinearGradient(-R, -R, R, R);
  rim.addColorStop(0, light(metal, 0.6));
  rim.addColorStop(0.5, light(metal, -0.25));
  rim.addColorStop(1, light(metal, 0.3));
  g.fillStyle = rim;
  circle(g, 0, 0, R);
  g.fill();

  // A back without a picture of its own shows that of the front.
  const picture = libraryPicture((isBack && w.imgBack) || w.imgFront);
  // A contained picture may leave parts of the disc bare, so metal goes beneath it. A covering
  // picture fills the disc and needs none.
  if (!picture || w.fit === 'contain') _metalFace(g, r, metal);
  if (picture) {
    g.save();
    circle(g, 0, 0, r);
    g.clip();
    g.imageSmoothingQuality = 'high';
    fit(g, picture, -r, -r, 2 * r, 2 * r, w.fit === 'contain' ? 'contain' : 'cover');
    g.restore();
  } else _emboss(g, r, metal, isBack);

  // Without a bevel the inner disc reaches the edge, and there is no border to mark.
  if (w.bevel <= 0.005) return;
  g.strokeStyle = 'rgba(0,0,0,0.35)';
  g.lineWidth = Math.max(1, 0.012 * R);
  circle(g, 0, 0, r);
  g.stroke();
}
