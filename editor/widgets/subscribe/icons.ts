// The icons of widgets, drawn around the origin; `s` is their size in px.
import { surfPx } from '../../base/surface';
import { disc } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { noShadow } from '../core/parts';

const THUMB = new Path2D(
  'M-.24-.04L-.03-.44Q.06-.54 .13-.44L.07-.1L.37-.1Q.5-.09 .47 .04L.39 .37Q.36 .45 .27 .45L-.24 .45Z' +
    'M-.47-.04H-.31V.45H-.47Z',
);
const BELL = new Path2D('M-.38 .22Q-.3 .1-.3-.08C-.3-.36-.15-.42 0-.42C.15-.42 .3-.36 .3-.08Q.3 .1 .38 .22Z');
const CURSOR = new Path2D('M0 0L0 1L.25 .77L.42 1.12L.57 1.05L.41 .71L.74 .71Z');

/** Strokes and fills have the colours of the surface. */
function outlined(g: Ctx, path: Path2D, isFilled: boolean): void {
  g.lineWidth = 0.075;
  g.lineJoin = 'round';
  if (isFilled) g.fill(path);
  else g.stroke(path);
}

function at(g: Ctx, s: number, draw: () => void): void {
  g.save();
  g.scale(s, s);
  draw();
  g.restore();
}

export const thumb = (g: Ctx, s: number, isFilled: boolean): void =>
  at(g, s, () => outlined(g, THUMB, isFilled));

export const bell = (g: Ctx, s: number, isFilled: boolean): void =>
  at(g, s, () => {
    outlined(g, BELL, isFilled);
    for (const [y, r] of [
      [0.33, 0.085],
      [-0.46, 0.05],
    ])
      disc(g, 0, y, r);
  });

const TICK = [
  [-0.36, 0.02],
  [-0.1, 0.27],
  [0.38, -0.25],
] as const;
const LEGS = [Math.hypot(0.26, 0.25), Math.hypot(0.48, 0.52)] as const;

/** A tick that is drawn up to a share of its length. */
export const check = (g: Ctx, s: number, progress = 1): void =>
  at(g, s, () => {
    let left = Math.min(1, Math.max(0, progress)) * (LEGS[0] + LEGS[1]);
    if (left <= 0) return;
    Object.assign(g, { lineWidth: 0.12, lineCap: 'round', lineJoin: 'round' });
    g.beginPath();
    g.moveTo(...TICK[0]);
    for (const [i, leg] of LEGS.entries()) {
      const share = Math.min(1, left / leg);
      const [[x0, y0], [x1, y1]] = [TICK[i], TICK[i + 1]];
      if (share > 0) g.lineTo(x0 + (x1 - x0) * share, y0 + (y1 - y0) * share);
      left -= leg;
    }
    g.stroke();
  });

/** Its tip is the origin. */
export const cursor = (g: Ctx, s: number, alpha: number, press: number): void =>
  at(g, s * press, () => {
    g.globalAlpha *= alpha;
    g.shadowColor = 'rgba(0,0,0,0.45)';
    g.shadowBlur = surfPx(g, 0.12 / press);
    g.shadowOffsetY = surfPx(g, 0.05 / press);
    g.fillStyle = '#ffffff';
    // oxlint-disable-next-line unicorn/no-array-fill-with-reference-type -- it takes the surface for an array
    g.fill(CURSOR);
    noShadow(g);
    Object.assign(g, { strokeStyle: '#111111', lineWidth: 0.06, lineJoin: 'round' });
    g.stroke(CURSOR);
  });
