// The lines that are shown while clips are moved: the frame's middle, and what they have snapped to.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { PINK, TEAL } from '../gizmo/colours';
import { state } from '../state';
import type { Guide } from '../types';

// In pixels of the screen.
const DASH = 5;
/** Half the length of the strokes at the ends of a clip's line. */
const END = 4;

/** Upright lines; the others are drawn with both axes exchanged. */
function drawLines(g: Ctx, guides: readonly Guide[], width: number, height: number, px: number): void {
  g.setLineDash([DASH * px]);
  g.strokeStyle = 'rgba(255,255,255,0.28)';
  g.strokeRect(width / 2, 0, 0, height);
  g.setLineDash([]);
  for (const { p, a, b, obj } of guides) {
    const [from, to] = [a ?? 0, b ?? height].map((end) => clamp(end, 0, height));
    g.beginPath();
    g.moveTo(p, from);
    g.lineTo(p, to);
    for (const end of obj ? [from, to] : []) {
      g.moveTo(p - END * px, end);
      g.lineTo(p + END * px, end);
    }
    g.strokeStyle = obj ? PINK : TEAL;
    g.stroke();
  }
}

export function drawGuides(g: Ctx, W: number, H: number, px: number): void {
  if (!state._moving) return;
  g.save();
  g.lineWidth = px;
  drawLines(g, state._snapX, W, H, px);
  g.transform(0, 1, 1, 0, 0, 0);
  drawLines(g, state._snapY, H, W, px);
  g.restore();
}
