// Vignettes: darken or lighten a clip towards its edges, or frame it.
import { clamp } from '../../base/values/numbers';
import type { Clip } from '../../model/types';
import type { Ctx } from '../types';

const DEFAULT_STRENGTH = 0.6;
const FRAME_WIDTH = 0.06;

interface Shade {
  /** Red, green and blue. */
  colour: string;
  /** Where it begins, as a fraction of the shorter side. */
  inner: number;
  /** Where it is strongest, as a fraction of the longer side. */
  outer: number;
  /** Added to the user's strength. */
  extra: number;
}

const SHADES: Record<string, Shade> = {
  dark: { colour: '0 0 0', inner: 0.35, outer: 0.72, extra: 0 },
  light: { colour: '255 255 255', inner: 0.35, outer: 0.72, extra: 0 },
  strong: { colour: '0 0 0', inner: 0.2, outer: 0.6, extra: 0.25 },
};

/** Draws over `dw` × `dh` around the surface's origin, with the opacity in force. */
export function _drawVignette(g: Ctx, vignette: Clip['vignette'], dw: number, dh: number): void {
  const strength = clamp(vignette.strength ?? DEFAULT_STRENGTH, 0, 1);
  const shorter = Math.min(dw, dh);
  g.save();
  g.filter = 'none';
  if (vignette.type === 'frame') {
    const width = FRAME_WIDTH * shorter;
    g.strokeStyle = `rgb(0 0 0 / ${strength})`;
    g.lineWidth = width;
    g.strokeRect((width - dw) / 2, (width - dh) / 2, dw - width, dh - width);
  } else if (Object.hasOwn(SHADES, vignette.type)) {
    const { colour, inner, outer, extra } = SHADES[vignette.type];
    const shade = g.createRadialGradient(0, 0, inner * shorter, 0, 0, outer * Math.max(dw, dh));
    shade.addColorStop(0, `rgb(${colour} / 0)`);
    shade.addColorStop(1, `rgb(${colour} / ${Math.min(1, strength + extra)})`);
    g.fillStyle = shade;
    g.fillRect(-dw / 2, -dh / 2, dw, dh);
  }
  g.restore();
}
