// Draws a medal that turns about its upright axis.
import { radians } from '../../base/values/numbers';
import { circle } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { glow, light, noShadow } from '../core/parts';
import { roundShadow } from '../core/space/shadow';
import { _face } from './face';
import type { Medal } from './settings';

/**
 * The medal at one moment of its turn. The angle is in radians: at 0 the front faces the viewer,
 * at half a turn the back does.
 */
interface Turned {
  w: Medal;
  angle: number;
  /** px */
  R: number;
  thickness: number;
}

/** Half the width of a face. */
const halfWidth = ({ R, angle }: Turned): number => Math.max(1e-4, R * Math.abs(Math.cos(angle)));

/** How far the middle of the front lies beside that of the medal; the back lies on the other side. */
const offset = ({ thickness, angle }: Turned): number => (thickness / 2) * Math.sin(angle);

function drawShadow(g: Ctx, medal: Turned): void {
  const { R } = medal;
  // The shadow narrows as the medal turns. With R = 100 and a thickness of 10 it reaches 25 + 75 =
  // 100 px to each side when seen from the front, and 25 + 7.5 + 5 = 37.5 px when seen edge-on.
  const reach = 0.25 * R + 0.75 * Math.max(halfWidth(medal), medal.thickness) + Math.abs(offset(medal));
  g.save();
  g.translate(0, 1.16 * R);
  g.scale(reach, 0.09 * R);
  roundShadow(g, 0.45);
  g.restore();
}

/** What is seen between both faces. */
function drawRim(g: Ctx, medal: Turned): void {
  const { R, angle, w } = medal;
  const [front, width] = [offset(medal), halfWidth(medal)];
  const isLeft = front < 0;
  g.beginPath();
  // Each face adds its outer half: the front on the side it is shifted to, the back on the other.
  // Joined at the top and bottom they outline the whole body, and drawMedal later paints the
  // visible face over it.
  g.ellipse(front, 0, width, R, 0, -Math.PI / 2, Math.PI / 2, isLeft);
  g.ellipse(-front, 0, width, R, 0, Math.PI / 2, -Math.PI / 2, isLeft);
  g.closePath();
  const metal = w.metalColor;
  const shine = g.createLinearGradient(0, -R, 0, R);
  shine.addColorStop(0, light(metal, -0.45));
  shine.addColorStop(0.3, light(metal, 0.35));
  shine.addColorStop(0.5, light(metal, 0.6));
  shine.addColorStop(0.75, metal);
  shine.addColorStop(1, light(metal, -0.55));
  g.fillStyle = shine;
  if (w.glow) glow(g, w.glowColor, 0.35 * R);
  g.fill();
  // The glow is for the outline alone; left on, it would also surround the lines and the face.
  noShadow(g);
  // Within about 3 degrees of a full front or back view the rim is too narrow to show its lines.
  if (!w.reeded || Math.abs(Math.sin(angle)) <= 0.05) return;
  g.save();
  g.clip();
  g.strokeStyle = 'rgba(0,0,0,0.28)';
  g.lineWidth = Math.max(0.6, 0.006 * R);
  g.beginPath();
  for (let i = 1; i < 90; i++) {
    // Equal steps of angle around the edge, seen from the side: the lines lie widest apart in the
    // middle (i = 45 gives y = 0) and crowd together towards the top and bottom.
    const y = -R * Math.cos((i * Math.PI) / 90);
    g.moveTo(-R - medal.thickness, y);
    g.lineTo(R + medal.thickness, y);
  }
  g.stroke();
  g.restore();
}

/** A band of light that travels over the face while it turns. */
function drawGlare(g: Ctx, { R, angle, w }: Turned, isBack: boolean): void {
  if (w.gloss <= 0.01) return;
  // On the back the angle is negated, so the band crosses that face in the opposite direction.
  const middle = 1.4 * R * Math.sin((isBack ? -angle : angle) + 0.6);
  const strength = 0.55 * w.gloss * (0.35 + 0.65 * Math.abs(Math.cos(angle)));
  g.save();
  circle(g, 0, 0, R);
  g.clip();
  g.globalCompositeOperation = 'lighter';
  g.rotate(-0.45);
  const band = g.createLinearGradient(middle - 0.45 * R, 0, middle + 0.45 * R, 0);
  band.addColorStop(0, 'rgba(255,255,255,0)');
  band.addColorStop(0.5, `rgba(255,255,255,${strength.toFixed(3)})`);
  band.addColorStop(1, 'rgba(255,255,255,0)');
  g.fillStyle = band;
  // Larger than the disc, so the rotated band still covers all of it; the clip cuts off the rest.
  g.fillRect(-2 * R, -2 * R, 4 * R, 4 * R);
  g.restore();
}

/** Less of a face isn't seen. */
const EDGE_ON = 0.004;

export function drawMedal(g: Ctx, w: Medal, angle: number): void {
  const R = w.radius;
  const medal: Turned = { w, angle, R, thickness: R * w.thick };
  if (w.shadow) drawShadow(g, medal);
  // After the shadow, which therefore stays level while the medal leans.
  g.rotate(radians(w.tilt));
  drawRim(g, medal);
  const seen = Math.cos(angle);
  // Edge-on only the rim is left, and a face scaled to almost nothing is skipped.
  if (Math.abs(seen) <= EDGE_ON) return;
  const isBack = seen < 0;
  g.translate(isBack ? -offset(medal) : offset(medal), 0);
  // The absolute value keeps the back from being drawn mirrored.
  g.scale(Math.abs(seen), 1);
  _face(g, w, R, isBack);
  // No shade in full view, more as the face turns away: with shadeK = 0.5 at 60 degrees it is 0.5
  // * (1 - 0.5) = 0.25.
  const dark = w.shadeK * (1 - Math.abs(seen));
  if (dark > 0.01) {
    g.fillStyle = `rgba(0,0,0,${dark.toFixed(3)})`;
    circle(g, 0, 0, R);
    g.fill();
  }
  drawGlare(g, medal, isBack);
}
