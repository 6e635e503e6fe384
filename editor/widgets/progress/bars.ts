// The styles of a progress widget that run along a line.
import { clamp, TURN } from '../../base/values/numbers';
import { circle } from '../../preview/particles/scene';
import { _cien, _rr } from '../core/parts';
import { _progFill, _progText, type Brush, colourAt, isBegun, lightOf, paintFill, paintTrack } from './brush';
import { progressText } from './value';

/** The upper left corner of the bar. */
function cornerOf({ w, at }: Brush): { x: number; y: number } {
  const { th, knob, gap, pos, numSize, labSize } = at;
  const label = w.label ? 1.3 * labSize : 0;
  const above = pos === 'above' ? 1.15 * numSize : 0;
  const top = -at.h / 2 + label + above;
  // A number at the end moves an upright bar to the left edge, to make room beside it. `above` is
  // 0 without a number on top, and then no gap is added either.
  if (w.style === 'barV') return { x: pos === 'end' ? -at.w / 2 : -th / 2, y: top + (above && gap / 2) };
  // Centres the bar in what the texts leave: with a height of 100, a thickness of 20 and a label
  // taking 26, `top` is -24 and the bar runs from 3 to 23. The knob's share on the left lets it
  // stand at the very start.
  return { x: -at.w / 2 + knob, y: (top + at.h / 2 - th) / 2 };
}

/** Draws a line style and its texts; `draw` gets the upper left corner of the bar. */
const line =
  (draw: (brush: Brush, x: number, y: number) => void) =>
  (brush: Brush): void => {
    const { x, y } = cornerOf(brush);
    draw(brush, x, y);
    // Comes after the drawing, so that a number inside lies on top of the fill.
    texts(brush, x, y);
  };

function texts(brush: Brush, x: number, y: number): void {
  const { w, p, at } = brush;
  const { L, th, gap, pos, numSize, numW, labSize, labW } = at;
  const number = progressText(w, p);
  const isUpright = w.style === 'barV';
  const [toX, toY] = isUpright ? [x + th / 2, y + L / 2] : [x + L / 2, y + th / 2];
  if (pos === 'inside') {
    _progText(brush, number, toX, toY, Math.min(numSize, (isUpright ? 0.5 : 0.72) * th));
  } else if (pos === 'end') {
    // Beside an upright bar it rides with the level.
    if (isUpright) _progText(brush, number, x + th + gap, y + L * (1 - p), 0.8 * numSize, 'left');
    else _progText(brush, number, at.w / 2, toY, numSize, 'right');
  } else if (pos === 'above') {
    if (isUpright) _progText(brush, number, toX, y - 0.5 * gap - 0.55 * numSize, numSize);
    else {
      // The number follows the level but stays over the bar: with a length of 200 and a number 60
      // wide its middle keeps between 30 and 170. For a number wider than the bar the inner
      // maximum makes both limits equal, so they never cross.
      const ridden = clamp(x + L * p, x + numW / 2, Math.max(x + numW / 2, x + L - numW / 2));
      _progText(brush, number, ridden, y - 0.62 * numSize, numSize);
    }
  }
  const top = -at.h / 2 + 0.6 * labSize;
  if (isUpright) {
    // The label is centred on the bar, but moved as far as needed to stay within the widget: a
    // width of 100 and a label of 60 allow 20 to either side.
    const room = (at.w - labW) / 2;
    _progText(brush, w.label, clamp(toX, -room, room), top, labSize);
  } else _progText(brush, w.label, x, top, labSize, 'left', at.w / 2 - x);
}

/** Stripes run over the filled part, which is the path that was drawn last. */
function stripes({ g, p, time, at: { L, th } }: Brush, x: number, y: number): void {
  const width = 0.9 * th;
  g.save();
  // Has to precede `beginPath`, which drops the path of the fill; `restore` lifts the clipping
  // again.
  g.clip();
  g.fillStyle = 'rgba(255,255,255,0.22)';
  g.beginPath();
  // The shift wraps at one period, 1.8 × `th`, so the pattern repeats without a jump. Starting 2 ×
  // `th` early keeps the left end covered at any shift.
  for (let left = x - 2 * th + ((time * th * 1.6) % (2 * width)); left < x + L * p + th; left += 2 * width) {
    g.moveTo(left, y + th);
    g.lineTo(left + width, y + th);
    g.lineTo(left + width + th, y);
    g.lineTo(left + th, y);
  }
  g.fill();
  g.restore();
}

function knob(brush: Brush, x: number, y: number): void {
  const { g, t, w, p, at } = brush;
  const { S, L, th } = at;
  const radius = 1.6 * th;
  // `paintFill` clears this shadow after its first painting, so it doesn't reach what is drawn
  // later.
  _cien(g, t, 0.6 * S);
  circle(g, x + L * p, y, radius);
  paintFill(brush, 'fill', w.color2 || w.color, 2 * th, [y - radius, y + radius]);
}

export const bar = line((brush, x, y) => {
  const { g, w, p, at } = brush;
  const { S, L, th } = at;
  const isUpright = w.style === 'barV';
  const radius = w.round ? th / 2 : Math.min(0.12 * th, 4);
  // Traces the first `length` of the bar, from the left or, upright, from the bottom. With a
  // thickness of 20 a round part 8 long is also 8 wide, 6 in from either side.
  const part = (length: number): void => {
    // A round bar begins as a dot: anything higher would reach over its end.
    const width = w.round ? Math.min(th, length) : th;
    const side = (th - width) / 2;
    if (isUpright) _rr(g, x + side, y + L - length, width, length, radius);
    else _rr(g, x, y + side, length, width, radius);
  };
  part(L);
  paintTrack(brush, 'fill', S);
  if (isBegun(brush)) {
    // Runs along the whole bar, so a place keeps its colour while the level moves.
    const colours = isUpright ? _progFill(brush, 0, y + L, 0, y) : _progFill(brush, x, 0, x + L, 0);
    // A short fill grows four times as fast until it is as long as thick. For 200 × 20, p = 0.01
    // gives 8 instead of 2; from p = 0.1 on the true length counts.
    part(Math.max(L * p, Math.min(th, 4 * L * p)));
    paintFill(brush, 'fill', colours, 1.1 * th, [y, y + (isUpright ? L : th)]);
    if (w.style === 'stripes') stripes(brush, x, y);
  }
  if (w.style === 'scrub') knob(brush, x, y + th / 2);
});

export const segments = line((brush, x, y) => {
  const { g, w, at } = brush;
  const { S, L, th } = at;
  const count = clamp(w.count, 2, 60);
  // All gaps together stay below a quarter of the length, so many segments still have a width.
  const gap = Math.min(0.3 * th, (0.25 * L) / count);
  const width = (L - gap * (count - 1)) / count;
  const segment = (i: number): void =>
    g.roundRect(x + i * (width + gap), y, width, th, w.round ? 0.25 * th : 1);
  g.beginPath();
  for (let i = 0; i < count; i++) segment(i);
  paintTrack(brush, 'fill', 0.4 * S);
  // Light only falls from piece to piece, so the first dark one ends the loop. With p = 0.45 and
  // 10 segments four are full and the fifth is half lit.
  for (let i = 0; i < count && lightOf(brush, i, count) > 0; i++) {
    g.save();
    g.globalAlpha *= lightOf(brush, i, count);
    g.beginPath();
    segment(i);
    paintFill(brush, 'fill', colourAt(w, (i + 0.5) / count), 0.8 * th, [y, y + th]);
    g.restore();
  }
});

export const dots = line((brush, x, top) => {
  const { g, w, at } = brush;
  const { L, th } = at;
  const count = clamp(w.count, 2, 60);
  const pitch = L / count;
  const radius = Math.min(0.6 * th, 0.42 * pitch);
  const y = top + th / 2;
  for (let i = 0; i < count; i++) {
    const middle = x + pitch * (i + 0.5);
    circle(g, middle, y, radius);
    paintTrack(brush, 'fill', 0);
    const light = lightOf(brush, i, count);
    // Has to be skipped, since the dot below would have 0.35 of its radius even without light.
    if (light === 0) continue;
    circle(g, middle, y, radius * (0.35 + 0.65 * light));
    paintFill(brush, 'fill', colourAt(w, (i + 0.5) / count), 1.5 * radius, [y - radius, y + radius]);
  }
});

const BEATS_PER_SECOND = 1.2;

export const steps = line((brush, x, top) => {
  const { g, w, p, time, at } = brush;
  const { S, L, th } = at;
  // At least 2, because the places and colours are divided by `count - 1`.
  const count = clamp(w.count, 2, 20);
  const y = top + th / 2;
  const width = Math.max(2, 0.28 * th);
  const radius = 0.6 * th;
  const way = (length: number): void => {
    g.beginPath();
    g.moveTo(x, y);
    g.lineTo(x + length, y);
  };
  g.lineCap = 'round';
  g.lineWidth = width;
  way(L);
  paintTrack(brush, 'stroke', 0.5 * S);
  if (isBegun(brush)) {
    way(L * p);
    paintFill(brush, 'stroke', _progFill(brush, x, 0, x + L, 0), 3 * width, [y - radius, y + radius]);
  }
  // Only a rounding error may be missing.
  const reached = Math.floor(p * (count - 1) + 1e-6);
  // With 5 steps and p = 0.5 the first three are filled, the fourth pulses and the fifth is plain.
  // The first is filled even at p = 0.
  for (let i = 0; i < count; i++) {
    const middle = x + (L * i) / (count - 1);
    if (i <= reached) {
      circle(g, middle, y, radius);
      paintFill(brush, 'fill', colourAt(w, i / (count - 1)), 1.5 * radius, [y - radius, y + radius]);
      continue;
    }
    const isNext = i === reached + 1;
    const pulse = isNext ? 1 + 0.12 * Math.sin(TURN * BEATS_PER_SECOND * time) : 1;
    circle(g, middle, y, 0.8 * radius * pulse);
    paintTrack(brush, 'fill', 0, Math.min(1, w.trackAlpha + 0.15));
    if (!isNext) continue;
    // Set after `paintTrack`, which overwrites the stroke colour.
    g.strokeStyle = w.color;
    g.lineWidth = Math.max(1.5, 0.22 * radius);
    circle(g, middle, y, radius * pulse);
    g.stroke();
  }
});
