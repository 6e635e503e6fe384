// The letters on a dial: the numbers of its scale, the value in figures and the unit.
import { isDark } from '../../../base/values/colours';
import type { TextData } from '../../../model/types';
import type { Ctx } from '../../../preview/types';
import { _mix, _plainW, _textW, _txt } from '../../core/parts';
import type { Dial } from './dial';
import { _nice, angleOf } from './scale';

const LARGEST = 0.14;
/** Numbers smaller than this stand at every other tick, if there are enough of them. */
const LEAST = 0.1;
const ENOUGH_STEPS = 4;

/** From the rim to the numbers. */
const TO_TICKS = 0.155;
const GAP = 0.03;

/** Of a figure's height in its size. */
const FIGURE = 0.72;

/** Its middle, and its size, in radii. */
interface Word {
  text: string;
  x: number;
  y: number;
  size: number;
}

interface Placed extends Word {
  width: number;
}

/** In sizes, of the widest number with its outlines. */
function widestOf({ t, scale }: Dial): number {
  const look = { ...t, letterSpacing: 0 };
  const width = Math.max(...scale.numbers.map((v) => _plainW(look, _nice(v), 100))) / 100;
  return width + Math.max(0, t.letterSpacing || 0) * 0.03 + ((t.strokeW || 0) + (t.stroke2W || 0)) * 0.012;
}

/** Neighbours never touch. */
export function numbersOf(dial: Dial): Placed[] {
  const { t, scale, R, rim, inset } = dial;
  const { lo, hi, start, end, step, numbers } = scale;
  const widest = widestOf(dial);
  const sizeOf = (every: number): number => {
    const between = ((end - start) * every * step) / (hi - lo);
    const chord = 2 * (rim - inset - 0.2) * Math.sin(Math.min(Math.PI / 2, between / 2));
    return Math.min(LARGEST, (0.9 * chord) / (widest + 0.15));
  };
  const every = sizeOf(1) < LEAST && numbers.length > ENOUGH_STEPS ? 2 : 1;
  const size = sizeOf(every);
  return numbers
    .filter((_, i) => i % every === 0)
    .map((v) => {
      const text = _nice(v);
      const width = _plainW(t, text, size * R) / R;
      const angle = angleOf(scale, v);
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      // As far from its tick beside it as below it.
      const reach = (Math.abs(width * x) + Math.abs(FIGURE * size * y)) / 2;
      const radius = rim - inset - TO_TICKS - reach;
      return { text, x: radius * x, y: radius * y, size, width };
    });
}

/** Smaller where it would touch a number or run over the rim; `width` in sizes. */
function fitted(word: Word, width: number, numbers: Placed[], { rim }: Dial): Word {
  const touches = (size: number): boolean => {
    const [right, half] = [(width * size) / 2 + GAP, (FIGURE * size) / 2];
    return (
      Math.hypot(right, word.y + half) > rim ||
      numbers.some(
        (other) =>
          Math.abs(other.y - word.y) < half + (FIGURE * other.size) / 2 + GAP &&
          Math.abs(other.x) < right + other.width / 2,
      )
    );
  };
  let { size } = word;
  while (size > 0.05 && touches(size)) size *= 0.95;
  return { ...word, size };
}

/** In sizes. */
const THICKEST_OUTLINE = 0.15;

function write(
  g: Ctx,
  dial: Dial,
  { text, x, y, size }: Word,
  look: Partial<TextData>,
  isStill = false,
): void {
  const { t, R, options } = dial;
  // As thin as the small numbers, an outline in proportion would be lost over a film.
  const strokeW = Math.min(t.strokeW || 0, THICKEST_OUTLINE * size * R);
  const own = { uppercase: false, lineHeight: 1, strokeW, ...look };
  _txt(g, t, text, x * R, y * R, size * R, 'center', isStill ? {} : options, own);
}

/** The surface counts in px. */
export function drawWords(g: Ctx, dial: Dial): void {
  const { t, w, style, scale, R, ink, value } = dial;
  const glow = { shadow: true, shadowColor: w.accent, shadowBlur: 0.35, shadowY: 0 };
  const numbers = numbersOf(dial);
  // On a face they are printed; over the film itself they must stand out.
  const printed = style.face ? { shadow: false } : {};
  for (const number of numbers) write(g, dial, number, style.glow ? glow : printed);
  if (w.showValue) {
    const text = value === null ? '—' : String(Math.round(value));
    // As small as its longest value, so that it doesn't jump.
    const longest = '0'.repeat(Math.max(text.length, String(Math.round(scale.hi)).length));
    const word = fitted({ text, x: 0, y: 0.44, size: 0.28 }, _textW(t, longest, R) / R, numbers, dial);
    write(g, dial, word, { _tabular: true, ...(style.glow ? glow : isDark(ink) && printed) });
  }
  const unit = w.unit.trim();
  if (!w.showUnit || !unit) return;
  const look: Partial<TextData> = {
    color: _mix(ink, w.face, 0.3),
    gradient: '',
    gradMid: '',
    extrude: 0,
    stroke2: '',
    ...printed,
    light: undefined,
    bold: true,
  };
  const word = { text: unit, x: 0, y: w.showValue ? 0.66 : 0.42, size: 0.1 };
  write(g, dial, fitted(word, _plainW({ ...t, ...look }, unit, R) / R, numbers, dial), look, true);
}
