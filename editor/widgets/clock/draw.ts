// Draws the face of a clock and its hands.
import { surfPx } from '../../base/surface';
import { TURN } from '../../base/values/numbers';
import { disc, shade } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { _mix, _rgba, _rr, _txt, fitSize, glow, noShadow } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import type { Clock } from './settings';
import { digital } from './time';

/** Of a share of the way round, from the top. */
const angle = (share: number): number => share * TURN - TURN / 4;

export const radius = ({ size }: WidgetText): number => Math.max(10, 1.6 * size);

const ROMAN = ['XII', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI'];

interface Face {
  g: Ctx;
  t: WidgetText;
  w: Clock;
  options: PaintOptions;
  R: number;
  /** Seconds since midnight. */
  time: number;
}

function cast(g: Ctx, colour: string, blur: number, [x, y]: [x: number, y: number]): void {
  g.shadowColor = colour;
  g.shadowBlur = surfPx(g, blur);
  g.shadowOffsetX = surfPx(g, x);
  g.shadowOffsetY = surfPx(g, y);
}

function dial({ g, t, w, R }: Face): void {
  // It falls a quarter of the radius wide with the usual shadow of a clock.
  if (t.shadow) {
    const [blur, down] = [0.25 * R * (t.shadowBlur / 0.3), 0.25 * R * (t.shadowY / 0.3)];
    cast(g, t.shadowColor || 'rgba(0,0,0,0.75)', blur, [0, down]);
  }
  if (!w.face) return;
  g.save();
  g.globalAlpha *= w.faceAlpha;
  const light = g.createRadialGradient(0, -0.3 * R, 0.1 * R, 0, 0, R);
  g.fillStyle = shade(light, [
    [0, _mix(w.face, '#ffffff', 0.12)],
    [0.75, w.face],
    [1, _mix(w.face, '#000000', 0.18)],
  ]);
  disc(g, 0, 0, R);
  g.restore();
  noShadow(g);
}

function rim({ g, w, R }: Face): void {
  if (!w.rim) return;
  g.save();
  const width = 0.07 * R;
  const metal = shade(g.createLinearGradient(0, -R, 0, R), [
    [0, _mix(w.rim, '#ffffff', 0.4)],
    [0.5, w.rim],
    [1, _mix(w.rim, '#000000', 0.4)],
  ]);
  g.strokeStyle = w.glow ? w.rim : metal;
  if (w.glow) glow(g, w.rim, 0.12 * R);
  g.lineWidth = width;
  g.beginPath();
  g.arc(0, 0, R - width / 2, 0, TURN);
  g.stroke();
  g.restore();
}

/** Length and width of the marks of quarters, hours and minutes, in radii. */
const MARKS: Record<string, { ends: CanvasLineCap; sizes: ([number, number] | null)[] }> = {
  minute: {
    ends: 'butt',
    sizes: [
      [0.11, 0.028],
      [0.11, 0.028],
      [0.05, 0.011],
    ],
  },
  hours: { ends: 'round', sizes: [[0.14, 0.05], [0.09, 0.032], null] },
  bars: { ends: 'butt', sizes: [[0.16, 0.05], [0.11, 0.035], null] },
  unknown: { ends: 'butt', sizes: [[0.11, 0.028], [0.11, 0.028], null] },
};

function ticks({ g, w, R }: Face, outer: number): void {
  const { ends, sizes } = Object.hasOwn(MARKS, w.ticks) ? MARKS[w.ticks] : MARKS.unknown;
  g.save();
  if (w.glow) glow(g, w.ink, 0.05 * R);
  g.strokeStyle = w.ink;
  g.lineCap = ends;
  for (let i = 0; i < 60; i++) {
    const size = sizes[i % 15 === 0 ? 0 : i % 5 === 0 ? 1 : 2];
    if (!size) continue;
    const [cos, sin] = [Math.cos(angle(i / 60)), Math.sin(angle(i / 60))];
    const inner = outer - size[0] * R;
    g.lineWidth = size[1] * R;
    g.beginPath();
    g.moveTo(inner * cos, inner * sin);
    g.lineTo(outer * cos, outer * sin);
    g.stroke();
  }
  g.restore();
}

const PLAIN = { shadow: false };

function numerals({ g, t, w, R, options }: Face, outer: number): void {
  if (w.numerals === 'none') return;
  const isRoman = w.numerals === 'roman';
  const size = (isRoman ? 0.16 : 0.2) * R;
  const at = outer - 0.13 * R - 0.55 * size;
  const halo = { shadow: true, shadowColor: w.ink, shadowBlur: 0.4, shadowY: 0 };
  for (let h = 0; h < 12; h++) {
    if (w.numerals === 'quarters' && h % 3 !== 0) continue;
    const [x, y] = [at * Math.cos(angle(h / 12)), at * Math.sin(angle(h / 12))];
    const look = w.glow ? halo : PLAIN;
    _txt(g, t, isRoman ? ROMAN[h] : h || 12, x, y, size, 'center', options, look);
  }
}

function words({ g, t, w, R, options, time }: Face): void {
  const look = { ...PLAIN, _tabular: true };
  if (w.showDigital) _txt(g, t, digital(w, time), 0, 0.38 * R, 0.17 * R, 'center', options, look);
  const label = w.label.trim();
  const size = fitSize(t, label, 0.12 * R, 1.1 * R);
  _txt(g, t, label, 0, -0.36 * R, size, 'center', options, PLAIN);
}

interface Hand {
  share: number;
  length: number;
  width: number;
  tail: number;
  colour: string;
  shape: string;
}

function drawHand({ g, t, w, R }: Face, { share, length, width, tail, colour, shape }: Hand): void {
  g.save();
  if (w.glow) glow(g, colour, 0.06 * R);
  else if (t.shadow) cast(g, 'rgba(0,0,0,0.45)', 0.03 * R, [0.012 * R, 0.018 * R]);
  g.rotate(angle(share));
  g.fillStyle = g.strokeStyle = colour;
  if (shape === 'line') {
    g.lineWidth = width;
    g.lineCap = 'round';
    g.beginPath();
    g.moveTo(-tail, 0);
    g.lineTo(length, 0);
    g.stroke();
  } else if (shape === 'leaf') {
    g.beginPath();
    g.moveTo(-tail, 0);
    g.quadraticCurveTo(0.25 * length, -width, length, 0);
    g.quadraticCurveTo(0.25 * length, width, -tail, 0);
    g.fill();
  } else {
    _rr(g, -tail, -width / 2, length + tail, width, width / 2);
    g.fill();
  }
  g.restore();
}

function hands(face: Face): void {
  const { g, w, R, time } = face;
  const isLeaf = w.numerals === 'roman' || (w.ticks === 'minute' && !w.glow);
  const shape = w.handShape || (isLeaf ? 'leaf' : 'bar');
  const colour = w.hand || w.ink;
  const hand = (share: number, length: number, width: number, tail: number): void =>
    drawHand(face, { share, length: length * R, width: width * R, tail: tail * R, colour, shape });
  hand(time / 43_200, 0.5, 0.075, 0.1);
  hand(time / 3600, 0.76, 0.055, 0.12);
  if (w.showSec) {
    const seconds = w.smoothSec ? time : Math.floor(time + 1e-6);
    const sizes = { length: 0.84 * R, width: 0.018 * R, tail: 0.2 * R };
    drawHand(face, { share: seconds / 60, ...sizes, colour: w.sec, shape: 'line' });
    g.save();
    g.rotate(angle(seconds / 60));
    g.fillStyle = w.sec;
    disc(g, -0.14 * R, 0, 0.035 * R);
    g.restore();
  }
  g.fillStyle = w.showSec ? w.sec : colour;
  disc(g, 0, 0, 0.045 * R);
  g.fillStyle = _mix(w.face || '#000000', '#ffffff', 0.6);
  disc(g, 0, 0, 0.015 * R);
}

function glass({ g, t, w, R }: Face): void {
  // Only the record of a project can switch it off.
  if (!w.face || t.widget.glass === false) return;
  g.save();
  g.beginPath();
  g.arc(0, 0, 0.93 * R, 0, TURN);
  g.clip();
  const light = g.createLinearGradient(0, -R, 0, 0.1 * R);
  g.fillStyle = shade(light, [
    [0, _rgba('#ffffff', 0.18)],
    [1, _rgba('#ffffff', 0)],
  ]);
  g.beginPath();
  g.ellipse(-0.1 * R, -0.45 * R, 0.8 * R, 0.5 * R, -0.25, 0, TURN);
  g.fill();
  g.restore();
}

export function drawClock(g: Ctx, t: WidgetText, w: Clock, time: number, options: PaintOptions): void {
  const R = radius(t);
  const face: Face = { g, t, w, options, R, time };
  const outer = (w.rim ? 0.88 : 0.96) * R;
  dial(face);
  rim(face);
  ticks(face, outer);
  g.save();
  // Without a dial the other parts cast its shadow, but letters don't.
  noShadow(g);
  numerals(face, outer);
  words(face);
  g.restore();
  hands(face);
  noShadow(g);
  glass(face);
}
