// Draws the whole thumbnail: for the window and for its file.
import { radians } from '../../base/values/numbers';
import { isVertical } from '../document/format';
import type { ThumbElement } from '../document/types';
import { state } from '../state';
import { _bbox } from './boxes';
import { figures } from './figures';
import { lines } from './lines';
import { sheets } from './sheets';
import { texts } from './texts';
import type { Painters } from './types';

const painters: Painters = { ...texts, ...figures, ...lines, ...sheets };

type G = CanvasRenderingContext2D;

/** In the element's own frame: its middle is the origin. */
function _drawEl(g: G, element: ThumbElement): void {
  (painters[element.type] as (g: G, element: ThumbElement) => void)(g, element);
}

/** Measured from the diagonal, or the upright picture would darken in its middle. */
function drawVignette(g: G, W: number, H: number, strength: number): void {
  const diagonal = Math.hypot(W, H);
  const dark = g.createRadialGradient(W / 2, H / 2, 0.22 * diagonal, W / 2, H / 2, 0.56 * diagonal);
  dark.addColorStop(0, 'rgba(0,0,0,0)');
  dark.addColorStop(1, `rgba(0,0,0,${strength})`);
  g.fillStyle = dark;
  g.fillRect(0, 0, W, H);
}

function frameSelected(g: G, element: ThumbElement): void {
  const { w, h } = _bbox(element);
  g.save();
  g.translate(element.x, element.y);
  g.rotate(radians(element.rotate));
  g.strokeStyle = '#00d5b0';
  g.lineWidth = 3;
  g.setLineDash([8, 6]);
  g.strokeRect(-w / 2, -h / 2, w, h);
  g.restore();
}

type Area = [left: number, top: number, width: number, height: number];

/** Shares of the picture that players lay their own controls over. */
const COVERED: Record<'upright' | 'wide', Area[]> = {
  upright: [
    [0, 0, 1, 0.1],
    [0, 0.78, 1, 0.22],
    [0.85, 0.4, 0.15, 0.38],
  ],
  wide: [[0, 0.88, 1, 0.12]],
};

function _drawSafeZone(g: G): void {
  const { W, H } = state;
  g.save();
  g.lineWidth = Math.max(2, W / 400);
  g.fillStyle = 'rgba(255,60,60,0.16)';
  g.strokeStyle = 'rgba(255,90,90,0.75)';
  g.setLineDash([14, 10]);
  for (const [x, y, w, h] of COVERED[isVertical() ? 'upright' : 'wide']) {
    const area: Area = [x * W, y * H, w * W, h * H];
    g.fillRect(...area);
    g.strokeRect(...area);
  }
  const [top, bottom] = isVertical() ? [0.12, 0.78] : [0.06, 0.94];
  g.setLineDash([]);
  g.strokeStyle = 'rgba(0,213,176,0.9)';
  g.strokeRect(0.1 * W, top * H, 0.8 * W, (bottom - top) * H);
  g.restore();
}

export function draw(): void {
  const { ctx: g, W, H, bg, filter, vignette, elements, sel } = state;
  g.reset();
  g.filter = filter || 'none';
  g.fillStyle = '#111';
  g.fillRect(0, 0, W, H);
  if (bg) g.drawImage(bg, 0, 0);
  g.filter = 'none';
  if (vignette > 0) drawVignette(g, W, H, vignette);
  for (const [i, element] of elements.entries()) {
    const { x, y, rotate, scale, opacity = 1 } = element;
    g.save();
    g.globalAlpha = opacity;
    g.translate(x, y);
    g.rotate(radians(rotate));
    g.scale(scale || 1, scale || 1);
    _drawEl(g, element);
    g.restore();
    if (i === sel && !state._exporting) frameSelected(g, element);
  }
  if (state._safeZone && !state._exporting) _drawSafeZone(g);
}
