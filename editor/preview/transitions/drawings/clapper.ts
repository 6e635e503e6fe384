// A clapperboard.
import { surfPx } from '../../../base/surface';
import type { Ctx } from '../../types';
import { clippedTo } from '../tools/drawing';
import { disc, polygon } from '../tools/shapes';

/** Adds stripes that lean to the right to the path, each half as wide as the `step` to the next. */
export function traceStripes(
  g: Ctx,
  left: number,
  right: number,
  top: number,
  bottom: number,
  step: number,
): void {
  for (let x = left; x < right; x += step) {
    polygon(g, [
      [x, bottom],
      [x + step / 2, bottom],
      [x + step, top],
      [x + step / 2, top],
    ]);
  }
}

function stripedBar(g: Ctx, w: number, h: number, u: number): void {
  g.fillStyle = '#111';
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#f2f2f2';
  clippedTo(
    g,
    () => g.rect(0, 0, w, h),
    () => {
      g.beginPath();
      traceStripes(g, -h, w + h, 0, h, 1.4 * h);
      g.fill();
    },
  );
  g.strokeStyle = '#000';
  g.lineWidth = 3 * u;
  g.strokeRect(0, 0, w, h);
}

/** `bw` × `bh` about the origin; `arm` is the angle of its arm, open below 0. `u` is the frame's size unit. */
export function _drawClapper(g: Ctx, bw: number, bh: number, arm: number, u: number): void {
  const barHeight = 0.2 * bh;
  const left = -bw / 2;
  const top = -bh / 2 + barHeight;
  const height = bh - barHeight;
  g.save();
  g.save();
  g.fillStyle = '#1b1b1d';
  g.shadowColor = 'rgba(0,0,0,0.6)';
  g.shadowBlur = surfPx(g, 40 * u);
  g.shadowOffsetY = surfPx(g, 14 * u);
  g.fillRect(left, top, bw, height);
  g.restore();

  g.strokeStyle = 'rgba(240,240,240,0.85)';
  g.lineWidth = 4 * u;
  g.beginPath();
  for (const line of [1, 2, 3]) {
    g.moveTo(-0.45 * bw, top + (height * line) / 4);
    g.lineTo(0.45 * bw, top + (height * line) / 4);
  }
  g.moveTo(0, top + height / 4);
  g.lineTo(0, top + (height * 3) / 4);
  g.stroke();

  const hinge = top - 0.55 * barHeight;
  g.translate(left, hinge);
  stripedBar(g, bw, 0.55 * barHeight, u);
  g.save();
  g.rotate(arm);
  g.translate(0, -0.6 * barHeight);
  stripedBar(g, bw, 0.6 * barHeight, u);
  g.restore();
  g.fillStyle = '#9aa0a8';
  g.beginPath();
  disc(g, 0.18 * barHeight, 0, 0.12 * barHeight);
  g.fill();
  g.restore();
}
