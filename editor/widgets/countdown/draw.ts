// The three looks of a countdown: a number, a ring that empties, and an old film with its sweeping hand.
import { clamp, TURN } from '../../base/values/numbers';
import { _rnd } from '../../preview/effects/random';
import { disc } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { accented } from '../core/card';
import { paintLines } from '../core/painting';
import { baseSize, _cien, _mix, _plainW, _rgba, _textW, _txt, fitSize, glow, noShadow } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import {
  countdownText,
  isWarning,
  pop,
  readCountdown,
  remaining,
  sweep,
  total,
  type Countdown,
} from './time';

/** Angles begin at three o'clock. */
const TOP = -TURN / 4;

/**
 * Worked out once for each painting by `momentOf`, so that the looks draw from the same rest,
 * number and scale.
 */
interface Moment {
  g: Ctx;
  t: WidgetText;
  w: Countdown;
  options: PaintOptions;
  /** Seconds that are left, and of the whole. */
  rest: number;
  whole: number;
  number: string;
  /** The look of the number: in the last seconds it has a colour of its own. */
  numberLook: WidgetText;
  /** Of the number. */
  scale: number;
}

/** A still sample shows a "3". */
const SAMPLE = 2.62;

/**
 * Without both a clip and a time there is nothing to count, so a still sample is made from the
 * settings alone. Its rest is cut to the whole: with `secs` at 2 it shows "2" rather than "3".
 */
export function momentOf(g: Ctx, t: WidgetText, options: PaintOptions): Moment {
  const w = readCountdown(t.widget);
  const { clip, tl } = options;
  const isLive = clip !== undefined && tl !== undefined;
  const whole = isLive ? total(clip, w) : Math.max(1, w.secs);
  const rest = isLive ? remaining(clip, w, tl) : Math.min(whole, SAMPLE);
  // Before `startAt` the rest stands still at the whole. With 3 s and `warnLast` 3, `pop` would
  // answer 1.26 all that time and the waiting number would stay enlarged, so it isn't asked until
  // the count has begun.
  const hasBegun = w.mode === 'end' || (tl ?? 0) >= w.startAt;
  return {
    g,
    t,
    w,
    options,
    rest,
    whole,
    number: countdownText(w, rest, whole),
    numberLook: isWarning(w, rest) ? { ...t, ...accented(w.warnColor) } : t,
    scale: isLive && hasBegun ? pop(w, rest) : 1,
  };
}

/** Sizes of the drawn looks, from that of the text. */
export function sizesOf(t: WidgetText, { look, thick }: Countdown) {
  // The ring's stroke lies half outside its radius, hence `2 * R + th`. With S at 100 and `thick`
  // at 0.14, R is 105, `th` 14.7 and the ring 224.7 wide; the old film would be 273 by 220.5.
  // `box` measures with these numbers too, so drawing and box change together.
  const S = baseSize(t);
  const R = 1.05 * S;
  const label = 0.32 * S;
  const th = look === 'ring' ? R * clamp(thick, 0.04, 0.5) : 0;
  const [w, h] = look === 'ring' ? [2 * R + th, 2 * R + th] : [2.6 * R, 2.1 * R];
  return { S, R, label, th, w, h };
}

/** The label keeps the widget's own colour, and doesn't pop. */
function drawNumber({ g, t, w, options, number, numberLook, scale }: Moment): void {
  // Moves the origin first and scales second, so a number that pops grows around its own middle
  // and stays on its spot.
  const at = (x: number, y: number, factor: number, draw: () => void): void => {
    g.save();
    g.translate(x, y);
    g.scale(factor, factor);
    draw();
    g.restore();
  };
  const drawAt = (x: number, y: number): void =>
    at(x, y, scale, () => paintLines(g, numberLook, number, options));
  const label = w.label.trim();
  if (!label) return drawAt(0, 0);
  const labelAt = (x: number, y: number): void => at(x, y, 1, () => paintLines(g, t, label, options));
  if (w.labelPos === 'before' || w.labelPos === 'after') {
    // Each part moves by half the width of the other, which keeps the whole row centred. With
    // words of 80, their space included, and digits of 40, a label before the number stands at -20
    // and the number at 40: together they reach from -60 to 60.
    const words = _plainW(t, `${t.uppercase ? label.toUpperCase() : label} `, t.size);
    const digits = _textW(t, number, t.size);
    const side = w.labelPos === 'after' ? -1 : 1;
    drawAt((side * words) / 2, 0);
    labelAt((-side * digits) / 2, 0);
    return;
  }
  // Half a line up and half a line down. At size 100 and line height 1.2 the label stands at -60
  // and the number at 60; "below" turns the sign and swaps them.
  const half = (w.labelPos === 'below' ? -1 : 1) * 0.5 * t.size * t.lineHeight;
  labelAt(0, -half);
  drawAt(0, half);
}

/** In the middle of a figure. */
function middle(
  { g, number, numberLook, scale, options }: Moment,
  room: number,
  sizes: [number, number],
): void {
  // Up to two characters start from the first size, longer texts such as "01:30" or a caption at
  // zero from the second. The pop is applied afterwards as a scale, so it has no part in the
  // fitting.
  const size = fitSize(numberLook, number, sizes[number.length <= 2 ? 0 : 1], room);
  g.save();
  g.scale(scale, scale);
  _txt(g, numberLook, number, 0, 0, size, 'center', options, { _tabular: true });
  g.restore();
}

/** Below a figure that has moved up for it. */
function caption({ g, w, numberLook, options }: Moment, y: number, size: number, room: number): void {
  const label = w.label.trim();
  if (label) _txt(g, numberLook, label, 0, y, fitSize(numberLook, label, size, room), 'center', options);
}

function drawRing(moment: Moment): void {
  const { g, t, w, rest, whole } = moment;
  const { S, R, th, label, w: width } = sizesOf(t, w);
  const colour = isWarning(w, rest) ? w.warnColor : w.accent;
  const circle = (radius: number, to = TURN): void => {
    g.beginPath();
    g.arc(0, 0, radius, TOP, TOP + to);
  };
  g.save();
  // `box` adds 1.5 labels to the height. Moving the figure up by half of that leaves the room
  // below it for the caption.
  if (w.label.trim()) g.translate(0, -0.75 * label);
  _cien(g, t, S);
  if (w.disc) {
    g.fillStyle = 'rgba(0,0,0,0.45)';
    // Ends at the inner edge of the ring, so the half-transparent track isn't darkened by the disc
    // beneath it.
    circle(R - th / 2);
    g.fill();
    noShadow(g);
  }
  g.lineWidth = th;
  g.strokeStyle = _rgba(w.track, w.trackAlpha);
  circle(R);
  g.stroke();
  noShadow(g);
  // A whole of 0 can't be divided by, and after zero the rest is negative; both give an empty
  // ring. 2.5 s of 10 leave a quarter.
  const left = whole > 0 ? clamp(rest / whole, 0, 1) : 0;
  // Round caps would leave a dot at the top even for an arc of almost no length.
  if (left > 0.0005) {
    if (w.glow) glow(g, colour, 1.3 * th);
    g.lineCap = 'round';
    g.strokeStyle = colour;
    // The arc starts at the top and runs clockwise, so as time passes its far end comes back to
    // the top.
    circle(R, left * TURN);
    g.stroke();
    noShadow(g);
  }
  middle(moment, 1.7 * (R - th), [0.95 * R, 0.6 * R]);
  g.restore();
  // Drawn after `restore`, so `y` counts from the origin that wasn't moved: the caption comes 0.85
  // of a label below the figure's edge.
  caption(moment, R + th / 2 + 0.1 * label, label, width);
}

/** Changes 24 times a second; the same in the preview and in the film. */
function drawGrain(g: Ctx, time: number, R: number, w: number, h: number): void {
  // This number seeds everything below, so all moments within one 24th of a second share their
  // specks: 2.5 s is frame 60.
  const frame = Math.floor(24 * time);
  for (let i = 0; i < 26; i++) {
    // One random number sets both size and colour: the larger specks are white, the smaller ones
    // black.
    const size = _rnd(frame + 1.9 * i);
    g.fillStyle = size > 0.5 ? 'rgba(255,255,255,0.35)' : 'rgba(0,0,0,0.35)';
    const [x, y] = [_rnd(31 * frame + 7.13 * i) - 0.5, _rnd(17 * frame + 3.71 * i) - 0.5];
    disc(g, x * w, y * h, R * (0.006 + 0.012 * size));
  }
  if (_rnd(3.3 * frame) > 0.55) {
    const x = (_rnd(5.1 * frame) - 0.5) * 0.9 * w;
    g.strokeStyle = 'rgba(255,255,255,0.28)';
    g.lineWidth = Math.max(1, 0.008 * R);
    g.beginPath();
    g.moveTo(x, -h / 2);
    g.lineTo(x + 0.05 * R, h / 2);
    g.stroke();
  }
  const flicker = (_rnd(9.7 * frame) - 0.5) * 0.12;
  g.fillStyle = _rgba(flicker > 0 ? '#ffffff' : '#000000', Math.abs(flicker));
  g.fillRect(-w / 2, -h / 2, w, h);
}

function drawFace({ g, w, rest, options }: Moment, R: number, width: number, height: number): void {
  const area = [-width / 2, -height / 2, width, height] as const;
  const vignette = g.createRadialGradient(0, 0, 0.4 * R, 0, 0, 0.62 * width);
  vignette.addColorStop(0, 'rgba(255,255,255,0.1)');
  vignette.addColorStop(1, 'rgba(0,0,0,0.45)');
  g.fillStyle = vignette;
  g.fillRect(...area);

  // The hand goes round once for each number: with 2.75 s left the "3" has stood for 0.25 s, and a
  // quarter is darkened.
  const turned = sweep(rest);
  if (turned > 0.002) {
    g.fillStyle = _rgba(_mix(w.face, '#000000', 0.45), 0.75);
    g.beginPath();
    g.moveTo(0, 0);
    // The radius is the full width, further than the corners, so the wedge covers the face to its
    // edges. It relies on the clipping that `drawLeader` sets.
    g.arc(0, 0, width, TOP, TOP + turned * TURN);
    g.fill();
  }

  g.strokeStyle = '#151515';
  g.lineWidth = Math.max(1, 0.022 * R);
  g.beginPath();
  g.moveTo(-width / 2, 0);
  g.lineTo(width / 2, 0);
  g.moveTo(0, -height / 2);
  g.lineTo(0, height / 2);
  g.stroke();
  g.strokeStyle = '#f2f2f2';
  for (const [radius, line] of [
    [0.98, Math.max(1.5, 0.035 * R)],
    [0.8, Math.max(1, 0.022 * R)],
  ]) {
    g.lineWidth = line;
    g.beginPath();
    g.arc(0, 0, radius * R, 0, TURN);
    g.stroke();
  }
  // A still sample has no time and takes 0.4, which makes it frame 9 at every drawing.
  if (w.grain) drawGrain(g, options.tl ?? 0.4, R, width, height);
}

function drawLeader(moment: Moment): void {
  const { g, t, w } = moment;
  const { S, R, label, w: width, h: height } = sizesOf(t, w);
  g.save();
  if (w.label.trim()) g.translate(0, -0.75 * label);
  _cien(g, t, S);
  g.fillStyle = w.face;
  g.fillRect(-width / 2, -height / 2, width, height);
  noShadow(g);
  // The clipping begins only after the plate is filled, as it would cut off a shadow that falls
  // outside. It ends before the number, which may then pop beyond the edge.
  g.save();
  g.beginPath();
  g.rect(-width / 2, -height / 2, width, height);
  g.clip();
  drawFace(moment, R, width, height);
  g.restore();
  middle(moment, 1.45 * R, [1.1 * R, 0.62 * R]);
  g.restore();
  caption(moment, height / 2 + 0.1 * label, label, width);
}

export function drawCountdown(moment: Moment): void {
  if (moment.w.look === 'ring') drawRing(moment);
  else if (moment.w.look === 'leader') drawLeader(moment);
  else drawNumber(moment);
}
