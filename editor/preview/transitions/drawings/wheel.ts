// A motorbike's wheel.
import type { Ctx } from '../../types';
import { disc, fillRaised } from '../tools/shapes';

const TREAD_BLOCKS = 28;
const BRAKE_HOLES = 10;
const SPOKES = 5;

/** Of radius `R` about (`cx`, `cy`), turned by `angle` radians. */
export function _drawWheel(g: Ctx, cx: number, cy: number, R: number, angle: number, alpha: number): void {
  const fillDisc = (x: number, y: number, radius: number, color: string) => {
    g.fillStyle = color;
    g.beginPath();
    disc(g, x * R, y * R, radius * R);
    g.fill();
  };
  g.save();
  g.globalAlpha *= alpha;
  g.translate(cx, cy);
  g.rotate(angle);
  g.beginPath();
  disc(g, 0, 0, R);
  fillRaised(g, '#141414', 0.5, 0.12 * R);

  g.fillStyle = '#2a2a2a';
  for (let i = 0; i < TREAD_BLOCKS; i++) {
    g.save();
    g.rotate((2 * Math.PI * i) / TREAD_BLOCKS);
    g.fillRect(0.9 * R, -0.035 * R, 0.1 * R, 0.07 * R);
    g.restore();
  }

  const metal = g.createRadialGradient(0, 0, 0.1 * R, 0, 0, 0.68 * R);
  metal.addColorStop(0, '#d9dde3');
  metal.addColorStop(1, '#7c838d');
  g.fillStyle = metal;
  g.beginPath();
  disc(g, 0, 0, 0.68 * R);
  disc(g, 0, 0, 0.6 * R);
  g.fill('evenodd');

  fillDisc(0, 0, 0.42, '#b8bec7');
  for (let i = 0; i < BRAKE_HOLES; i++) {
    const at = (2 * Math.PI * i) / BRAKE_HOLES;
    fillDisc(0.33 * Math.cos(at), 0.33 * Math.sin(at), 0.03, '#5b616a');
  }

  g.strokeStyle = '#c9ced6';
  g.lineWidth = 0.07 * R;
  g.lineCap = 'round';
  g.beginPath();
  for (let i = 0; i < SPOKES; i++) {
    const at = (2 * Math.PI * i) / SPOKES;
    for (const end of [at - 0.16, at + 0.16]) {
      g.moveTo(0.14 * R * Math.cos(at), 0.14 * R * Math.sin(at));
      g.lineTo(0.62 * R * Math.cos(end), 0.62 * R * Math.sin(end));
    }
  }
  g.stroke();
  fillDisc(0, 0, 0.12, '#2b2f36');
  g.restore();
}
