// The needle, the hub that it turns on, and the glass above. The surface counts in radii.
import { surfPx } from '../../../base/surface';
import { TURN } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { _mix, glow, noShadow } from '../../core/parts';
import type { Dial } from './dial';

/**
 * On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
 */
function polygon(g: Ctx, colour: string, ...points: [x: number, y: number][]): void {
  g.beginPath();
  for (const [x, y] of points) g.lineTo(x, y);
  g.closePath();
  g.fillStyle = colour;
  g.fill();
}

/**
 * A glowing style gets its glow in place of the shadow, even if the text has one. The setting
 * stays on the surface until drawNeedle restores it.
 */
function castShadow(g: Ctx, { style, w, t }: Dial): void {
  if (style.glow) glow(g, w.needle, 0.08);
  else if (t.shadow) {
    glow(g, 'rgba(0,0,0,0.55)', 0.04);
    // Canvas shadow offsets ignore rotation and scale, so the length is converted from radii, and
    // the shadow falls downwards wherever the needle points.
    g.shadowOffsetY = surfPx(g, 0.015);
  }
}

/** Along the x axis. */
function drawHand(g: Ctx, { style, w: { needle }, rim }: Dial): void {
  const tip = rim - 0.04;
  if (style.needle === 'line') {
    g.beginPath();
    g.moveTo(-0.1, 0);
    g.lineTo(tip, 0);
    g.lineCap = 'round';
    g.lineWidth = 0.022;
    g.strokeStyle = needle;
    g.stroke();
  } else if (style.needle === 'classic') {
    const half: [number, number][] = [
      [-0.18, -0.022],
      [0, -0.03],
      [tip, -0.004],
    ];
    // The second half mirrors the first across the axis in reverse order, so the outline runs out
    // to the tip and back without crossing itself.
    polygon(g, needle, ...half, ...half.toReversed().map(([x, y]): [number, number] => [x, -y]));
  } else {
    polygon(g, needle, [-0.14, -0.03], [tip, -0.007], [tip + 0.02, 0], [tip, 0.007], [-0.14, 0.03]);
    // The highlight lies on top of the needle and would otherwise cast a second shadow onto it.
    noShadow(g);
    polygon(g, _mix(needle, '#ffffff', 0.45), [0, -0.006], [tip, -0.002], [tip, 0], [0, 0]);
  }
}

function drawHub(g: Ctx, { w }: Dial): void {
  const metal = g.createRadialGradient(-0.02, -0.03, 0.01, 0, 0, 0.08);
  metal.addColorStop(0, '#9aa3ad');
  metal.addColorStop(0.6, '#3a4048');
  metal.addColorStop(1, '#14171b');
  for (const [radius, fill] of [
    [0.075, metal],
    [0.028, w.needle],
  ] as const) {
    g.beginPath();
    g.arc(0, 0, radius, 0, TURN);
    g.fillStyle = fill;
    g.fill();
  }
}

/** A reflection over all. */
export function drawGlass(g: Ctx): void {
  // The clip set below is not undone here, so the caller has to save and restore the surface. It
  // trims the ellipse, whose top at −0.97 would reach past the circle of 0.93.
  const shine = g.createLinearGradient(0, -1, 0, 0.1);
  shine.addColorStop(0, 'rgba(255,255,255,0.16)');
  shine.addColorStop(1, 'rgba(255,255,255,0)');
  g.beginPath();
  g.arc(0, 0, 0.93, 0, TURN);
  g.clip();
  g.beginPath();
  g.ellipse(0, -0.42, 0.86, 0.55, 0, 0, TURN);
  g.fillStyle = shine;
  g.fill();
}

/**
 * Turning the surface lets drawHand work along the x axis. The hub comes after the restore: it
 * covers the needle's root, casts no shadow, and keeps its highlight at the upper left at any
 * angle.
 */
export function drawNeedle(g: Ctx, dial: Dial): void {
  g.save();
  g.rotate(dial.angle);
  castShadow(g, dial);
  drawHand(g, dial);
  g.restore();
  drawHub(g, dial);
}
