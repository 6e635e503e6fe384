// Flat shapes that transitions draw themselves.
import type { Ctx } from '../../types';

/** Adds a closed outline to the path. */
export function polygon(g: Ctx, corners: readonly (readonly [x: number, y: number])[]): void {
  corners.forEach(([x, y], i) => (i === 0 ? g.moveTo(x, y) : g.lineTo(x, y)));
  g.closePath();
}

export function disc(g: Ctx, x: number, y: number, radius: number): void {
  g.moveTo(x + radius, y);
  g.arc(x, y, radius, 0, 2 * Math.PI);
}

const SHADOW_RINGS = 12;

/** How far the shadow of `fillRaised` is seen beside its shape. */
export const shadowReach = (blur: number): number => 1.25 * blur;

/**
 * Fills the path in a colour above a black shadow; `blur` in project pixels. The shadow is made of rings about
 * the shape, many times faster than the surface's own.
 */
export function fillRaised(g: Ctx, color: string, alpha: number, blur: number): void {
  const reach = shadowReach(blur);
  /** Like the edge of what was blurred: half of `alpha` at the shape's own edge. */
  const shadowAt = (distance: number) => alpha / (1 + Math.exp((3.4 * distance) / blur));
  g.save();
  g.lineJoin = 'round';
  let drawn = 0;
  for (let ring = SHADOW_RINGS; ring > 0; ring--) {
    const shadow = shadowAt(((ring - 0.5) * reach) / SHADOW_RINGS);
    g.strokeStyle = `rgba(0,0,0,${1 - (1 - shadow) / (1 - drawn)})`;
    g.lineWidth = (2 * ring * reach) / SHADOW_RINGS;
    g.stroke();
    drawn = shadow;
  }
  g.fillStyle = color;
  g.fill();
  g.restore();
}
