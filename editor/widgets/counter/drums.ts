// Draws a number on drums that turn, like those of an old kilometre counter.
import { shade, type Stop } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { baseSize, _cien, _mix, _plainW, _rr, _textW, _txt, noShadow } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import { decimalSign, SEPS, type Counter } from './number';

/** A drum, or what stands between two. */
interface Cell {
  x: number;
  width: number;
  /** Which digit, counted from the last that is shown; a sign has none. */
  place: number | null;
  sign: string;
}

interface Drums {
  S: number;
  cells: Cell[];
  prefix: number;
  digits: number;
  w: number;
  h: number;
  cell: number;
  label: number;
}

/** Of text size. */
const CELL_HEIGHT = 1.18;
const SPACE = 0.12;

/**
 * The larger of the two end values fixes how many drums there are, so the row keeps its width
 * while the number runs. From 0 to 12500 without decimals, `whole` is 5 and the places are 4, 3, a
 * separator, 2, 1, 0.
 */
function cellsOf(t: WidgetText, w: Counter, S: number): Cell[] {
  // The small addend keeps a value that floating point left just under a whole number from losing
  // a drum.
  const largest = Math.floor(Math.max(Math.abs(w.vFrom), Math.abs(w.vTo)) + 1e-9);
  const whole = String(largest).length;
  const places: (number | string)[] = [];
  // An unknown setting gives no separator. The no-break space becomes a plain one because the
  // width below is compared with ' '.
  const thousands = (SEPS.get(w.thousands) ?? '').replace('\u00A0', ' ');
  for (let i = whole - 1; i >= 0; i--) {
    // Places count from the last decimal: with two decimals the ones are place 2 and the
    // hundredths place 0.
    places.push(i + w.decimals);
    if (i > 0 && i % 3 === 0 && thousands) places.push(thousands);
  }
  if (w.decimals > 0) places.push(decimalSign(w));
  for (let i = w.decimals - 1; i >= 0; i--) places.push(i);

  const digit = _textW({ ...t, letterSpacing: 0 }, '0', S) || 0.6 * S;
  const gap = w.rollBg ? 0.06 * S : 0;
  let x = 0;
  return places.map((part) => {
    const isSign = typeof part === 'string';
    const signWidth = isSign ? _plainW(t, part, S) * (part === ' ' ? 0.9 : 1) : 0;
    const width = isSign ? Math.max(0.22 * S, signWidth) : digit + (w.rollBg ? 0.16 : 0.04) * S;
    const cell = { x, width, place: isSign ? null : part, sign: isSign ? part : '' };
    // `x` is a cell's left edge, measured from the start of the digits; the gap exists only
    // between panes.
    x += width + gap;
    return cell;
  });
}

export function drumsOf(t: WidgetText, w: Counter): Drums {
  const S = baseSize(t);
  const cells = cellsOf(t, w, S);
  // There is always a last cell, as even 0 has one whole digit.
  const last = cells.at(-1)!;
  const beside = (text: string): number => (text ? _plainW(t, text, S) + SPACE * S : 0);
  const [prefix, digits, cell, label] = [beside(w.prefix), last.x + last.width, CELL_HEIGHT * S, 0.4 * S];
  // With S = 100 the drums are 118 high and a label adds 1.4 × 40 = 56, which makes 174.
  const h = cell + (w.label.trim() ? 1.4 * label : 0);
  return { S, cells, prefix, digits, w: prefix + digits + beside(w.suffix), h, cell, label };
}

/**
 * Here `x` and `y` are the drum's centre, unlike a cell's `x`.
 */
interface Drum {
  x: number;
  y: number;
  width: number;
  height: number;
}

const lit = (g: Ctx, { y, height }: Drum, stops: Stop[]): CanvasGradient =>
  shade(g.createLinearGradient(0, y - height / 2, 0, y + height / 2), stops);

const pane = (g: Ctx, { x, y, width, height }: Drum, S: number): void =>
  _rr(g, x - width / 2, y - height / 2, width, height, 0.1 * S);

/** The digits that follow each other on a drum, `turned` on from the first towards the second. */
function drawDigits(
  g: Ctx,
  t: WidgetText,
  drum: Drum,
  { digit, turned, hasPane, S }: { digit: number; turned: number; hasPane: boolean; S: number },
  options: PaintOptions,
): void {
  // Behind a pane the next digit waits a full drum height away, out of sight until the drum turns.
  const step = hasPane ? drum.height : 0.42 * S;
  const write = (n: number, y: number, seen: number): void => {
    g.save();
    // Without a pane that hides them the two fade into each other.
    if (!hasPane) g.globalAlpha *= seen;
    // The remainder turns the 10 that follows a 9 into 0.
    _txt(g, t, n % 10, drum.x, y, S, 'center', options, { _tabular: true });
    g.restore();
  };
  write(digit, drum.y - turned * step, 1 - turned);
  if (turned > 0.001) write(digit + 1, drum.y + (1 - turned) * step, turned);
}

/** All at once: a drum doesn't throw its shadow on the one beside it. */
function castShadow(
  g: Ctx,
  t: WidgetText,
  w: Counter,
  { cells, cell, S, prefix, w: width }: Drums,
  y: number,
): void {
  _cien(g, t, 0.6 * S);
  g.fillStyle = w.cellColor;
  g.beginPath();
  for (const { x, width: drum, place } of cells)
    if (place !== null) g.roundRect(prefix - width / 2 + x, y - cell / 2, drum, cell, 0.1 * S);
  g.fill();
  noShadow(g);
}

export function drawDrums(g: Ctx, t: WidgetText, w: Counter, value: number, options: PaintOptions): void {
  const at = drumsOf(t, w);
  const { S, label } = at;
  const words = w.label.trim();
  const isBelow = w.labelPos === 'below';
  // Moves the drums off centre so that drums and label together are centred on 0. With S = 100 and
  // the label below, y is -28: the drums reach from -87 to 31, and the label's 56 end at 87.
  const y = words ? (isBelow ? -0.7 : 0.7) * label : 0;
  const left = -at.w / 2;
  const sign = value < -1e-9 ? '−' : '';
  if (w.prefix) _txt(g, t, sign + w.prefix, left, y, S, 'left', options);
  else if (sign) _txt(g, t, sign, left - 0.1 * S, y, S, 'right', options);

  // Shadows come before the panes, which are then painted over them.
  if (w.rollBg) castShadow(g, t, w, at, y);

  // Counted in units of the last digit that is shown.
  const units = Math.abs(value) * 10 ** w.decimals;
  let isLeading = true;
  for (const { x, width, place, sign: between } of at.cells) {
    const drum = { x: left + at.prefix + x + width / 2, y, width, height: at.cell };
    if (place === null) {
      // With the zeros before it a separator goes too.
      const look = isLeading ? w.lead : 'show';
      g.save();
      if (look === 'dim') g.globalAlpha *= 0.3;
      if (look !== 'hide') _txt(g, t, between, drum.x, y, S, 'center', options);
      g.restore();
      continue;
    }
    const worth = 10 ** place;
    // Without the addend 0.29 with two decimals would give 28.999999999999996 units and show 28.
    const digit = Math.floor(units / worth + 1e-9) % 10;
    // The last drum turns steadily; a higher one turns only during the final unit before its digit
    // changes. At 199.25 units the three drums all stand a quarter on towards 200, while at 195.25
    // the tens give 5.25 - 9, which is held at 0.
    const rest = place === 0 ? units - Math.floor(units + 1e-9) : (units % worth) - (worth - 1);
    const turned = Math.min(1, Math.max(0, rest));
    // The ones and the decimals never count as leading, so 0,50 keeps its first zero. Once false,
    // this stays false for the cells to the right.
    if (units + 1e-9 >= worth || place <= w.decimals) isLeading = false;
    if (w.rollBg) {
      const [edge, middle] = [_mix(w.cellColor, '#000000', 0.5), _mix(w.cellColor, '#ffffff', 0.1)];
      g.fillStyle = lit(g, drum, [
        [0, edge],
        [0.5, middle],
        [1, edge],
      ]);
      pane(g, drum, S);
      g.fill();
    }
    // A hidden zero still leaves its empty pane, which is painted outside this condition.
    if (!isLeading || w.lead !== 'hide') {
      g.save();
      if (w.rollBg) {
        // The clip cuts off the digits that roll past the pane's edge; `restore` lifts it before
        // the next drum.
        pane(g, drum, S);
        g.clip();
      }
      if (isLeading && w.lead === 'dim') g.globalAlpha *= 0.3;
      drawDigits(g, t, drum, { digit, turned, hasPane: w.rollBg, S }, options);
      g.restore();
    }
    // Painted over the digit, so that it darkens towards the top and bottom as if on a curved
    // surface.
    if (w.rollBg) {
      g.fillStyle = lit(g, drum, [
        [0, 'rgba(0,0,0,0.55)'],
        [0.22, 'rgba(0,0,0,0)'],
        [0.78, 'rgba(0,0,0,0)'],
        [1, 'rgba(0,0,0,0.55)'],
      ]);
      pane(g, drum, S);
      g.fill();
    }
  }
  const right = left + at.prefix + at.digits;
  _txt(g, t, w.suffix, right + SPACE * S, y, S, 'left', options);
  const side = isBelow ? 1 : -1;
  _txt(g, t, words, 0, y + side * (at.cell / 2 + 0.7 * label), label, 'center', options);
}
