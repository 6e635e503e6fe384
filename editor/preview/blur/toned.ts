// Colours pictures by draw calls: without a graphics card brightness and contrast cost many times more as filters.
import { workBuffers } from '../../base/surface';
import type { Tone } from '../over-film/film-mixer';
import type { Ctx, Drawable } from '../types';
import { keepsOpaque, splitNamed } from './filter';
import { inPieces } from './pieces';
import { copied, type SizedPicture } from './sized-picture';

/** Surface areas; of a picture that reaches far out of the frame, filters only see what lies in it. */
const LARGEST = 1.5;

/** Each needs surfaces of its own, and more of them cost more than the filter does. */
const MOST_STEPS = 3;

/** Each whole step of a factor is one more draw call. The sliders end at 2.5, but project files may hold any number. */
const MOST_FACTOR = 8;

const STEP = /([a-z-]+)\(([^)]*)\)/g;

/** Middle grey, which contrast leaves as it is. */
const MIDDLE = 127.5;

const buffer = workBuffers();

const isTone = (step: { name: string; amount: number }): step is Tone =>
  ['brightness', 'contrast', 'saturate'].includes(step.name) && step.amount >= 0;

/** The steps when films can pass through them without a surface; otherwise null. */
export function tonesOf(filter: string): Tone[] | null {
  const steps = [...filter.matchAll(STEP)].map(([, name, amount]) => ({ name, amount: Number(amount) }));
  return steps.every(isTone) ? steps : null;
}

/** Adds a step to the last one when both are filters. */
function stepsOf(filter: string): (string | { factor: number; fixed: number })[] {
  const steps: ReturnType<typeof stepsOf> = [];
  for (const [text, name, amount] of filter.matchAll(STEP)) {
    const last = steps.at(-1);
    const factor = Number(amount);
    const isDrawn = factor <= MOST_FACTOR;
    if (isDrawn && name === 'brightness') steps.push({ factor, fixed: 0 });
    else if (isDrawn && name === 'contrast') steps.push({ factor, fixed: MIDDLE });
    else if (typeof last === 'string') steps[steps.length - 1] = `${last} ${text}`;
    else steps.push(text);
  }
  return steps;
}

/**
 * A picture without a transparent pixel through its filter, and what is left of that: all of it where nothing is saved. `unit` is the number of surface pixels in one unit of `dw`. Lasts until the next ones.
 */
export function toned(g: Ctx, shown: SizedPicture, filter: string, unit: number): [SizedPicture, string] {
  const steps = stepsOf(filter);
  const isCheaper = steps.length <= MOST_STEPS && steps.some((step) => typeof step !== 'string');
  if (!isCheaper || splitNamed(filter).named || !keepsOpaque(filter)) return [shown, filter];
  const copy = copied(shown, shown.sw >= 2 * shown.dw * unit ? unit : Infinity);
  const { sw: w, sh: h } = copy;
  if (w * h > LARGEST * g.canvas.width * g.canvas.height) return [shown, filter];
  let { picture } = copy;
  for (const step of steps) {
    if (typeof step === 'string') {
      const filtered = buffer(w, h);
      filtered.filter = step;
      inPieces(filtered, () => filtered.drawImage(picture, 0, 0));
      picture = filtered.canvas;
    } else picture = stretched(picture, w, h, step);
  }
  return [{ ...copy, picture }, 'none'];
}

/**
 * Moves all values away from the `fixed` one, or towards it when the factor is below 1. No surface is drawn on again
 * after it was drawn elsewhere: it would need fresh memory.
 */
function stretched(
  picture: Drawable,
  w: number,
  h: number,
  { factor, fixed }: { factor: number; fixed: number },
): HTMLCanvasElement {
  const fill = (g: Ctx, value: number, how: GlobalCompositeOperation, alpha = 1) => {
    g.globalCompositeOperation = how;
    g.globalAlpha = alpha;
    g.fillStyle = `rgb(${value} ${value} ${value})`;
    g.fillRect(0, 0, w, h);
  };
  const less = Math.round((fixed * (factor - 1)) / factor);
  if (factor > 1 && less > 0) {
    const darker = buffer(w, h);
    darker.drawImage(picture, 0, 0);
    // Subtracts, and black stays black.
    fill(darker, less, 'lighten');
    fill(darker, less, 'difference');
    picture = darker.canvas;
  }
  const g = buffer(w, h);
  g.drawImage(picture, 0, 0);
  if (factor <= 1) fill(g, fixed, 'source-over', 1 - factor);
  g.globalCompositeOperation = 'lighter';
  for (let more = factor - 1; more > 0; more--) {
    g.globalAlpha = Math.min(1, more);
    g.drawImage(picture, 0, 0);
  }
  return g.canvas;
}
