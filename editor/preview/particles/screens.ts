// Overlays that look like a screen or a print: a camera's viewfinder, halftone dots, columns of code.
import { twoDigits } from '../../base/values/time-texts';
import { rnd } from '../effects/random';
import { _dotPattern, layTexture } from '../motion/textures';
import type { Ctx } from '../types';
import { monospace } from './glyphs';
import { disc, each, trait, type Overlay } from './scene';

const { floor, max, min, round } = Math;

/** Two strokes at each corner of a centred frame, pointing inwards. */
function corners(g: Ctx, width: number, height: number, length: number): void {
  g.beginPath();
  for (const x of [-1, 1]) {
    for (const y of [-1, 1]) {
      g.moveTo(x * (width / 2 - length), (y * height) / 2);
      g.lineTo((x * width) / 2, (y * height) / 2);
      g.lineTo((x * width) / 2, y * (height / 2 - length));
    }
  }
  g.stroke();
}

export const rec: Overlay = ({ g, t, dw, dh }) => {
  const m = min(dw, dh);
  const pad = 0.045 * m;
  const left = pad - dw / 2;
  const top = pad - dh / 2;
  const white = (alpha: number): string => `rgb(255 255 255 / ${alpha})`;
  g.lineWidth = max(1.5, m / 340);
  g.strokeStyle = white(0.85);
  corners(g, dw - 2 * pad, dh - 2 * pad, 0.045 * m);

  const focusWidth = 0.34 * m;
  const focusHeight = 0.24 * m;
  g.strokeStyle = white(0.65);
  corners(g, focusWidth, focusHeight, 0.028 * m);
  g.strokeStyle = white(0.45);
  const side = 0.016 * m;
  for (const way of [-0.85, 0.85]) {
    g.strokeRect(way * focusWidth - side / 2, -side / 2, side, side);
    g.strokeRect(-side / 2, way * focusHeight - side / 2, side, side);
  }
  const arm = 0.012 * m;
  g.beginPath();
  g.moveTo(-arm, 0);
  g.lineTo(arm, 0);
  g.moveTo(0, -arm);
  g.lineTo(0, arm);
  g.stroke();

  if (t % 1 < 0.6) {
    g.fillStyle = '#ff2020';
    disc(g, left + 0.03 * m, top + 0.03 * m, 0.014 * m);
  }
  const seconds = floor(t);
  g.fillStyle = '#fff';
  g.font = monospace(0.036 * m);
  g.textBaseline = 'middle';
  g.textAlign = 'left';
  g.fillText('REC', left + 0.06 * m, top + 0.031 * m);
  g.textAlign = 'right';
  const timer = `${twoDigits(floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
  // Keeps clear of the corner, like the battery.
  g.fillText(timer, -left - 0.01 * m, top + 0.031 * m);

  g.strokeStyle = white(0.8);
  g.strokeRect(-left - 0.062 * m, -top - 0.032 * m, 0.052 * m, 0.026 * m);
  g.fillStyle = '#7dff7d';
  g.fillRect(-left - 0.059 * m, -top - 0.029 * m, 0.036 * m, 0.02 * m);
};

export const comicdots: Overlay = ({ g, amount, dw, dh }) =>
  layTexture(g, dw, dh, _dotPattern(g), 0.18 + 0.25 * amount, 'multiply');

const CODE = '01ｱｲｳｴｵ7ﾊﾋﾌ9ﾃﾅﾈ3ABCﾑﾒ5XZ';
const JAPANESE = /[^ -~]/g;

let drawable: string | undefined;

/** Many machines have no font for the Japanese signs, and draw the same empty box for each. */
function drawableCode(g: Ctx): string {
  const boxes = CODE.match(JAPANESE)!.map((sign) => {
    const { actualBoundingBoxLeft, actualBoundingBoxRight, actualBoundingBoxAscent } = g.measureText(sign);
    return [actualBoundingBoxLeft, actualBoundingBoxRight, actualBoundingBoxAscent].join();
  });
  return new Set(boxes).size > 1 ? CODE : CODE.replace(JAPANESE, '');
}

export const matrixrain: Overlay = ({ g, t, amount, dw, dh }) => {
  const columnWidth = dw / round(14 + 30 * amount);
  const cell = max(11, columnWidth);
  g.font = monospace(round(0.9 * cell));
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  const code = (drawable ??= drawableCode(g));
  each(14, 30, amount, (column) => {
    const length = 8 + floor(14 * trait(column, 3));
    const span = dh + cell * length;
    const speed = 140 + 280 * trait(column, 2);
    const head = (trait(column, 4) * span + speed * t) % span;
    const x = (column + 0.5) * columnWidth - dw / 2;
    for (let i = 0; i < length; i++) {
      const y = head - i * cell;
      if (y < -cell || y > dh + cell) continue;
      g.globalAlpha = i === 0 ? 0.95 : (1 - i / length) * (0.45 + 0.4 * amount);
      g.fillStyle = i === 0 ? '#e8ffe8' : '#3bff72';
      // A sign changes as it passes from one cell to the next.
      g.fillText(code[floor(code.length * rnd(31.7 * column + floor(y / cell), 5))], x, y - dh / 2);
    }
  });
};
