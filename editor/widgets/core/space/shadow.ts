// The soft shadow on the floor under whatever stands there.
import type { Ctx } from '../../../preview/types';

/** Around the origin, with a radius of 1. */
export function roundShadow(g: Ctx, strength: number): void {
  const dark = g.createRadialGradient(0, 0, 0, 0, 0, 1);
  dark.addColorStop(0, `rgba(0,0,0,${strength})`);
  dark.addColorStop(1, 'rgba(0,0,0,0)');
  g.fillStyle = dark;
  g.fillRect(-1, -1, 2, 2);
}
