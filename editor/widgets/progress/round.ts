// The round styles of a progress widget.
import { clamp, TURN } from '../../base/values/numbers';
import { circle } from '../../preview/particles/scene';
import { _cien, _rgba, noShadow } from '../core/parts';
import {
  _progConic,
  _progFill,
  _progText,
  type Brush,
  colourAt,
  isBegun,
  lightOf,
  paintFill,
  paintTrack,
  TOP,
} from './brush';
import { progressText } from './value';

/** Long numbers are smaller. */
const numberSize = (number: string, size: number): number => size * (number.length > 4 ? 0.82 : 1);

/** The texts in the middle of a circle; `size` is a share of its radius, `inner` the radius of the free room. */
function middle(brush: Brush, size: number, inner: number): void {
  // With both texts shown, the number moves up a little and the label goes below it at about a
  // third of its size. Alone, either stands in the centre.
  const { w, p, at } = brush;
  const number = progressText(w, p);
  const ns = numberSize(number, size * at.R);
  // The room is the chord of the free circle at height `y`, with 1.9 instead of 2 to leave a
  // margin. Where `y` lies beyond the circle, `Math.max` keeps the root from becoming NaN.
  const write = (text: string, y: number, height: number): void =>
    _progText(brush, text, 0, y, height, 'center', 1.9 * Math.sqrt(Math.max(0, inner ** 2 - y ** 2)));
  if (w.showNum) write(number, w.label ? -0.18 * ns : 0, ns);
  if (w.label) write(w.label, w.showNum ? 0.62 * ns : 0, (w.showNum ? 0.34 : 0.5) * ns);
}

export function ring(brush: Brush): void {
  const { g, w, p, at } = brush;
  const { R, S } = at;
  const width = R * w.thick;
  g.lineWidth = width;
  g.lineCap = w.round ? 'round' : 'butt';
  circle(g, 0, 0, R);
  paintTrack(brush, 'stroke', S);
  if (isBegun(brush)) {
    g.beginPath();
    // From the top, clockwise: 0.25 ends at the right.
    g.arc(0, 0, R, TOP, TOP + p * TURN);
    paintFill(brush, 'stroke', _progConic(brush), 1.2 * width, [-R, R]);
  }
  // The stroke lies half inside R, so that half is taken from the free room.
  middle(brush, 0.55, R - width / 2);
}

export function pie(brush: Brush): void {
  const { g, w, p, at } = brush;
  const { R, S } = at;
  circle(g, 0, 0, R);
  paintTrack(brush, 'fill', S);
  if (isBegun(brush)) {
    g.beginPath();
    // Starting at the centre makes a slice; the arc alone would be closed by a straight chord.
    g.moveTo(0, 0);
    g.arc(0, 0, R, TOP, TOP + p * TURN);
    paintFill(brush, 'fill', _progConic(brush), 0.15 * R, [-R, R]);
  }
  // The rim comes after the fill, which would otherwise cover its inner half.
  g.strokeStyle = w.color;
  g.lineWidth = Math.max(1, 0.035 * R);
  circle(g, 0, 0, R);
  g.stroke();
  middle(brush, 0.6, R);
}

/** A glass that fills; its waves calm down near empty and full. */
export function liquid(brush: Brush): void {
  const { g, t, w, p, at, time } = brush;
  const { R, S } = at;
  const rim = Math.max(2, 0.35 * R * w.thick);
  // The rim reaches in to `R - rim`, which leaves a gap of 0.6 rims around the liquid.
  const inner = R - 1.6 * rim;
  // y grows downwards: 0 gives `inner`, the bottom, and 1 gives `-inner`, the top.
  const level = inner - 2 * inner * p;
  // Waves have their full height from about 14 % to 86 %, and 15 % of it when empty or full.
  const height = 0.07 * inner * Math.min(1, 6 * Math.min(p, 1 - p) + 0.15);
  const fala = (phase: number, k: number): void => {
    g.beginPath();
    g.moveTo(-inner, inner);
    // The added 1 makes up for rounding in the repeated sum, so that the last point at the right
    // edge isn't lost. The step must stay above 0 or the loop wouldn't end; the limits of size and
    // thickness ensure it.
    for (let x = -inner; x <= inner + 1; x += inner / 24)
      g.lineTo(x, level + Math.sin((x / inner) * 1.6 * Math.PI + phase) * height * k);
    g.lineTo(inner, inner);
  };

  _cien(g, t, S);
  g.strokeStyle = w.color;
  g.lineWidth = rim;
  circle(g, 0, 0, R - rim / 2);
  g.stroke();
  noShadow(g);
  // The clip keeps the waves, drawn with square corners, inside the glass. It must be restored
  // before the texts.
  g.save();
  circle(g, 0, 0, inner);
  g.clip();
  paintTrack(brush, 'fill', 0);
  if (isBegun(brush)) {
    // The paler wave behind is higher and moves at another speed, so that it shows above the front
    // one.
    fala(2.4 * time + 1.3, 1.3);
    g.fillStyle = _rgba(w.color2 || w.color, 0.45);
    g.fill();
    fala(3.1 * time, 1);
    paintFill({ ...brush, w: { ...w, glow: false } }, 'fill', _progFill(brush, 0, level, 0, inner), 0, [
      level,
      inner,
    ]);
  }
  g.restore();
  middle(brush, 0.6, inner);
}

export function radial(brush: Brush): void {
  const { g, w, at } = brush;
  const { R } = at;
  // A count of 10 makes 40 ticks.
  const count = clamp(4 * w.count, 12, 120);
  const inner = R * (1 - clamp(1.4 * w.thick, 0.08, 0.6));
  // A tick takes 42 % of its share of the outer circle: at R = 105 and 40 ticks, about 6.9 of 16.5
  // pixels.
  const width = Math.max(1.5, (0.42 * TURN * R) / count);
  const tick = (i: number): void => {
    // The half puts a tick in the middle of its share.
    const angle = TOP + ((i + 0.5) / count) * TURN;
    g.moveTo(inner * Math.cos(angle), inner * Math.sin(angle));
    g.lineTo(R * Math.cos(angle), R * Math.sin(angle));
  };
  // Rounded up, so that a tick just begun is among the lit ones, and `lightOf` sets how bright it
  // is.
  const lit = Math.ceil(brush.p * count);
  g.lineWidth = width;
  g.lineCap = w.round ? 'round' : 'butt';
  g.beginPath();
  // Only the unlit ticks get the track, all in one path.
  for (let i = lit; i < count; i++) tick(i);
  paintTrack(brush, 'stroke', 0);
  for (let i = 0; i < lit; i++) {
    g.save();
    // Multiplied, to keep the opacity set outside. Without the save and restore around each tick,
    // the factors would pile up.
    g.globalAlpha *= 0.25 + 0.75 * lightOf(brush, i, count);
    g.beginPath();
    tick(i);
    paintFill(brush, 'stroke', colourAt(w, (i + 0.5) / count), 2 * width, [-R, R]);
    g.restore();
  }
  middle(brush, 0.55, inner);
}

export function semi(brush: Brush): void {
  const { g, w, p, at } = brush;
  const { R, S, h, th, labSize } = at;
  // The centre of the arc, reckoned up from the bottom edge with the same amounts that the layout
  // added to the height. The two must change together.
  const y = h / 2 - th / 2 - (w.label ? 1.1 * labSize : 0) - 0.15 * S;
  const arc = (share: number): void => {
    g.beginPath();
    // From the left end over the top: a share of 1 ends at the right.
    g.arc(0, y, R, TURN / 2, (TURN / 2) * (1 + share));
  };
  g.lineWidth = th;
  g.lineCap = w.round ? 'round' : 'butt';
  arc(1);
  paintTrack(brush, 'stroke', S);
  if (isBegun(brush)) {
    arc(p);
    paintFill(brush, 'stroke', _progFill(brush, -R, 0, R, 0), 1.2 * th, [y - R, y + R / 2]);
  }
  const ns = 0.46 * R;
  const inner = 1.9 * (R - th / 2);
  if (w.showNum) _progText(brush, progressText(w, p), 0, y - 0.42 * ns, ns, 'center', inner);
  _progText(brush, w.label, 0, y + th / 2 + 0.75 * labSize, labSize, 'center', at.w);
}
