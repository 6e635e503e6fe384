// The letters on a dial: the numbers of its scale, the value in figures and the unit. The surface counts in px.
import { isDark } from '../../../base/values/colours';
import type { TextData } from '../../../model/types';
import type { Ctx } from '../../../preview/types';
import { lastFew } from '../../core/last-few';
import { _mix, _plainW, _textW, _txt } from '../../core/parts';
import type { PaintOptions } from '../../core/types';
import type { Dial } from './dial';
import { _nice, angleOf } from './scale';

const LARGEST = 0.14;
/** Numbers smaller than this stand at every other tick, if there are enough of them. */
const LEAST = 0.1;
const ENOUGH_STEPS = 4;

/** From the rim to the numbers, below the ticks and the arc of the value. */
const TO_NUMBERS = { none: 0.155, leds: 0.155, arc: 0.18 };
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
function numbersOf(dial: Dial): Placed[] {
  const { t, style, scale, R, rim, inset } = dial;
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
      const radius = rim - inset - TO_NUMBERS[style.progress] - reach;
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

interface Layout {
  numbers: Placed[];
  value: Word;
  unit: Word;
}

const UNIT: Partial<TextData> = {
  gradient: '',
  gradMid: '',
  extrude: 0,
  stroke2: '',
  light: undefined,
  bold: true,
};

function layOut(dial: Dial): Layout {
  const { t, w, scale, R } = dial;
  const numbers = numbersOf(dial);
  // As small as for the longest value, so that it doesn't jump.
  const longest = String(Math.round(scale.hi)).padStart(3, '0');
  const value = { text: longest, x: 0, y: 0.44, size: 0.28 };
  const unit = { text: w.unit.trim(), x: 0, y: w.showValue ? 0.66 : 0.42, size: 0.1 };
  return {
    numbers,
    value: fitted(value, _textW(t, longest, R) / R, numbers, dial),
    unit: fitted(unit, _plainW({ ...t, ...UNIT }, unit.text, R) / R, numbers, dial),
  };
}

const MOST_LAYOUTS = 30;
/** Measuring takes longer than drawing. */
const layoutOf = lastFew(MOST_LAYOUTS, layOut, ({ key }) => [key]);

/** In sizes. */
const THICKEST_OUTLINE = 0.15;

function write(g: Ctx, dial: Dial, word: Word, options: PaintOptions, look: Partial<TextData>): void {
  const { t, R } = dial;
  const size = word.size * R;
  // As thin as the small numbers, an outline in proportion would be lost over a film.
  const strokeW = Math.min(t.strokeW || 0, THICKEST_OUTLINE * size);
  const own = { uppercase: false, lineHeight: 1, strokeW, ...look };
  _txt(g, t, word.text, word.x * R, word.y * R, size, 'center', options, own);
}

/** On a face letters are printed; over the film itself they must stand out. */
const shadowOf = ({ style, w }: Dial): Partial<TextData> => {
  if (style.glow) return { shadow: true, shadowColor: w.accent, shadowBlur: 0.35, shadowY: 0 };
  return style.face ? { shadow: false } : {};
};

/** The numbers of the scale and the unit. */
export function drawPrint(g: Ctx, dial: Dial, options: PaintOptions): void {
  const { w, style, ink } = dial;
  const { numbers, unit } = layoutOf(dial);
  for (const number of numbers) write(g, dial, number, options, shadowOf(dial));
  if (!w.showUnit) return;
  const shadow = style.face ? { shadow: false } : {};
  write(g, dial, unit, {}, { ...UNIT, ...shadow, color: _mix(ink, w.face, 0.3) });
}

export function drawValue(g: Ctx, dial: Dial): void {
  const { w, style, ink, value, options } = dial;
  if (!w.showValue) return;
  const { value: place } = layoutOf(dial);
  const text = value === null ? '—' : String(Math.round(value));
  const size = place.size * Math.min(1, place.text.length / text.length);
  // A shadow would only smear dark figures.
  const shadow = style.glow || isDark(ink) ? shadowOf(dial) : {};
  // Pictures of numbers that run would hardly be used twice.
  write(g, dial, { ...place, text, size }, { ...options, rest: undefined }, { _tabular: true, ...shadow });
}
