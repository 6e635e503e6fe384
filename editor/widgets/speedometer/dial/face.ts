// What lies below the needle: the face, its bezel, the scale with its ticks and how far the value reaches. The surface
// counts in radii.
import { TURN } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { _cien, _mix, glow, noShadow } from '../../core/parts';
import type { Dial } from './dial';
import { angleOf, isRed, ticksOf } from './scale';

const SHADOW = 0.25 / 0.3;
const BEZEL = 0.07;
const EDGE = 0.018;
/** How long small ticks are, and how broad the red zone. */
const SMALL = 0.065;
const LED_COUNT = 42;
const LED_LENGTH = 0.1;
/** Of a segment's share of the scale, at each end. */
const LED_GAP = 0.12;
/** The share of the scale from which lights are yellow. */
const YELLOW_FROM = 0.66;
const YELLOW = '#ffd400';

const castShadow = (g: Ctx, { t }: Dial): void => _cien(g, t, SHADOW);

function drawFace(g: Ctx, { style, w: { face } }: Dial): void {
  const light = g.createRadialGradient(0, -0.25, 0.1, 0, 0, 1);
  light.addColorStop(0, _mix(face, '#ffffff', 0.1));
  light.addColorStop(0.7, face);
  light.addColorStop(1, _mix(face, '#000000', 0.35));
  g.save();
  g.globalAlpha *= style.faceAlpha ?? 1;
  g.fillStyle = light;
  g.beginPath();
  g.arc(0, 0, 1, 0, TURN);
  g.fill();
  g.restore();
}

/** Lit from above; its inner edge slopes the other way and casts a shadow on the face. */
function drawBezel(g: Ctx, { w: { accent } }: Dial): void {
  const lit = (from: number, to: number): CanvasGradient => {
    const light = g.createLinearGradient(0, from, 0, to);
    light.addColorStop(0, _mix(accent, '#ffffff', 0.55));
    light.addColorStop(0.5, accent);
    light.addColorStop(1, _mix(accent, '#000000', 0.45));
    return light;
  };
  const inner = 1 - BEZEL;
  arc(g, inner - EDGE / 2, 0, TURN, EDGE, 'rgba(0,0,0,0.3)');
  arc(g, 1 - BEZEL / 2, 0, TURN, BEZEL, lit(-1, 1));
  arc(g, inner + EDGE / 2, 0, TURN, EDGE, lit(1, -1));
}

function arc(
  g: Ctx,
  radius: number,
  from: number,
  to: number,
  width: number,
  colour: string | CanvasGradient,
): void {
  g.beginPath();
  g.arc(0, 0, radius, from, to);
  g.lineWidth = width;
  g.strokeStyle = colour;
  g.stroke();
}

function drawArc(g: Ctx, { style, scale, w, rim, angle }: Dial): void {
  if (angle - scale.start <= 0.002) return;
  g.save();
  if (style.glow) glow(g, w.accent, 0.12);
  g.lineCap = 'round';
  arc(g, rim - 0.1, scale.start, angle, 0.06, w.accent);
  g.restore();
}

/** `i` counts from the start of the scale. */
function drawLed(g: Ctx, { scale: { start, end }, rim }: Dial, i: number, colour: string): void {
  const share = (end - start) / LED_COUNT;
  const [from, to] = [start + (i + LED_GAP) * share, start + (i + 1 - LED_GAP) * share];
  arc(g, rim - LED_LENGTH / 2, from, to, LED_LENGTH, colour);
}

function drawLights(g: Ctx, dial: Dial): void {
  const { style, scale, w, value } = dial;
  g.save();
  for (let i = 0; i < LED_COUNT; i++) {
    const along = (i + 0.5) / LED_COUNT;
    const v = scale.lo + (scale.hi - scale.lo) * along;
    if (value === null || v > value) break;
    const colour = isRed(scale, v) ? w.red : along > YELLOW_FROM ? YELLOW : w.accent;
    if (style.glow) glow(g, colour, 0.06);
    drawLed(g, dial, i, colour);
  }
  g.restore();
}

export function drawTicks(g: Ctx, dial: Dial): void {
  const { style, scale, w, ink, rim, inset } = dial;
  if (!style.face) castShadow(g, dial);
  const outer = rim - inset;
  const pale = _mix(ink, w.face, 0.25);
  for (const { v, isMajor } of ticksOf(scale)) {
    const angle = angleOf(scale, v);
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    const inner = outer - (isMajor ? 0.12 : SMALL);
    g.beginPath();
    g.moveTo(outer * x, outer * y);
    g.lineTo(inner * x, inner * y);
    g.lineWidth = isMajor ? 0.024 : 0.011;
    g.strokeStyle = isRed(scale, v) ? w.red : isMajor ? ink : pale;
    g.stroke();
  }
}

/** What lies below all that moves. */
export function drawGround(g: Ctx, dial: Dial): void {
  const { style, scale, w, ink, rim, inset } = dial;
  castShadow(g, dial);
  if (style.face) {
    drawFace(g, dial);
    noShadow(g);
  }
  if (style.bezel) drawBezel(g, dial);
  if (style.progress === 'leds')
    for (let i = 0; i < LED_COUNT; i++) drawLed(g, dial, i, _mix(w.face, '#ffffff', 0.12));
  else arc(g, rim, scale.start, scale.end, 0.012, _mix(ink, w.face, style.face ? 0.55 : 0.3));
  if (scale.redFrom !== null)
    arc(g, rim - inset - SMALL / 2, angleOf(scale, scale.redFrom), scale.end, SMALL, w.red);
}

/** How far the value reaches. */
export function drawProgress(g: Ctx, dial: Dial): void {
  if (!dial.style.face) castShadow(g, dial);
  if (dial.style.progress === 'arc') drawArc(g, dial);
  if (dial.style.progress === 'leds') drawLights(g, dial);
}
