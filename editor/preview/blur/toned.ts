// Colours pictures by draw calls: without a graphics card brightness and contrast cost many times more as filters.
import { workBuffers } from '../../base/surface';
import type { Ctx } from '../types';
import { inPieces } from './pieces';
import { copied, type SizedPicture } from './sized-picture';

/** Surface areas; of a picture that reaches far out of the frame, filters only see what lies in it. */
const LARGEST = 1.5;

const STEP = /([a-z-]+)\(([^)]*)\)/g;

/** Middle grey, which contrast leaves as it is. */
const MIDDLE = 127.5;

const buffer = workBuffers();

/** Adds a step to the last one when both are filters. */
function stepsOf(filter: string): (string | { factor: number; fixed: number })[] {
  const steps: ReturnType<typeof stepsOf> = [];
  for (const [text, name, amount] of filter.matchAll(STEP)) {
    const last = steps.at(-1);
    if (name === 'brightness') steps.push({ factor: Number(amount), fixed: 0 });
    else if (name === 'contrast') steps.push({ factor: Number(amount), fixed: MIDDLE });
    else if (typeof last === 'string') steps[steps.length - 1] = `${last} ${text}`;
    else steps.push(text);
  }
  return steps;
}

/**
 * A picture without a transparent pixel through a filter without blurs, shadows and names; null when that saves
 * nothing. `unit` is the number of surface pixels in one unit of `dw`. Lasts until the next ones.
 */
export function toned(g: Ctx, shown: SizedPicture, filter: string, unit: number): SizedPicture | null {
  const steps = stepsOf(filter);
  if (steps.every((step) => typeof step === 'string')) return null;
  const copy = copied(shown, shown.sw >= 2 * shown.dw * unit ? unit : Infinity);
  const { sw: w, sh: h } = copy;
  if (w * h > LARGEST * g.canvas.width * g.canvas.height) return null;
  let { picture } = copy;
  for (const step of steps) {
    const next = buffer(w, h);
    if (typeof step === 'string') {
      next.filter = step;
      inPieces(next, () => next.drawImage(picture, 0, 0));
    } else {
      next.drawImage(picture, 0, 0);
      stretch(next, step.factor, step.fixed);
    }
    picture = next.canvas;
  }
  return { ...copy, picture };
}

/** Moves all values away from the `fixed` one, or towards it when the factor is below 1. */
function stretch(g: Ctx, factor: number, fixed: number): void {
  const { canvas } = g;
  const fill = (value: number, how: GlobalCompositeOperation, alpha = 1) => {
    g.globalCompositeOperation = how;
    g.globalAlpha = alpha;
    g.fillStyle = `rgb(${value} ${value} ${value})`;
    g.fillRect(0, 0, canvas.width, canvas.height);
  };
  if (factor <= 1) {
    fill(fixed, 'source-over', 1 - factor);
    return;
  }
  const less = Math.round((fixed * (factor - 1)) / factor);
  if (less > 0) {
    // Subtracts, and black stays black.
    fill(less, 'lighten');
    fill(less, 'difference');
  }
  const original = buffer(canvas.width, canvas.height);
  original.drawImage(canvas, 0, 0);
  g.globalCompositeOperation = 'lighter';
  for (let more = factor - 1; more > 0; more--) {
    g.globalAlpha = Math.min(1, more);
    g.drawImage(original.canvas, 0, 0);
  }
}
