// Draws a magnifier: what it enlarges, its glass and ring, its handle, and the spot that it shows.
import { clamp, radians } from '../../base/values/numbers';
import { surfPx } from '../../base/surface';
import { parseColor } from '../../base/values/colours';
import { I18N } from '../../i18n/i18n';
import type { Ctx } from '../../preview/types';
import { paintWhole } from '../core/painting';
import { _mix, _rgba, _txt, noShadow } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import { callout, DARK, drawArrow } from './callout';
import { grab, type LensShot, type Point } from './grab';
import { dims, edgeAt, type Lens, type LensShape, magnifies, unit } from './settings';

function trace(g: Ctx | Path2D, { hx, hy, r, isCircle }: LensShape, grow = 0): void {
  if (isCircle) {
    g.moveTo(hx + grow, 0);
    g.arc(0, 0, hx + grow, 0, 2 * Math.PI);
  } else g.roundRect(-hx - grow, -hy - grow, 2 * (hx + grow), 2 * (hy + grow), Math.max(0, r + grow));
}

function path(g: Ctx, shape: LensShape, grow = 0): void {
  g.beginPath();
  trace(g, shape, grow);
}

/** The chosen spot as the lens sees it, however it is moved, turned or enlarged. */
function targetLocal({ source, tx, ty }: Lens, { frame }: PaintOptions): Point | undefined {
  if (source !== 'point' || !frame) return undefined;
  const { W, H, cx, cy, rot, sx, sy } = frame;
  const [x, y] = [(W / 2) * (1 + tx) - cx, (H / 2) * (1 + ty) - cy];
  const [cos, sin] = unit(-rot);
  return { x: (x * cos - y * sin) / (sx || 1), y: (x * sin + y * cos) / (sy || 1) };
}

/** The lens and the whole surface, of which only what lies between them is painted. */
function outside(g: Ctx, shape: LensShape, grow = 0): Path2D {
  const all = new Path2D();
  trace(all, shape, grow);
  const { width, height } = g.canvas;
  const toLens = g.getTransform().inverse();
  const corners = [
    [0, 0],
    [width, 0],
    [width, height],
    [0, height],
  ].map(([x, y]) => toLens.transformPoint({ x, y }));
  all.moveTo(corners[3].x, corners[3].y);
  for (const { x, y } of corners) all.lineTo(x, y);
  return all;
}

/** Not under the glass, which may fade. */
function dropShadow(g: Ctx, { radius: R }: Lens, shape: LensShape, ring: number): void {
  g.save();
  g.clip(outside(g, shape, ring / 2), 'evenodd');
  g.shadowColor = 'rgba(0,0,0,0.55)';
  g.shadowBlur = surfPx(g, 0.22 * R);
  g.shadowOffsetY = surfPx(g, 0.05 * R);
  path(g, shape, ring / 2);
  g.fill();
  g.restore();
}

/** A line that can be seen on bright and on dark films. */
function strokeTwice(g: Ctx, colour: string, width: number): void {
  Object.assign(g, { strokeStyle: DARK, lineWidth: width + 2 }).stroke();
  Object.assign(g, { strokeStyle: colour, lineWidth: width }).stroke();
}

/** Rings the spot that is shown, and joins it to the lens. */
function drawSource(g: Ctx, w: Lens, shape: LensShape, target: Point, ring: number): void {
  const [hx, hy, r] = [shape.hx, shape.hy, shape.r].map((length) => length / w.zoom);
  const source = { ...shape, hx, hy, r };
  const line = Math.max(1.5, 0.5 * ring);
  g.save();
  g.lineCap = 'round';
  g.save();
  g.translate(target.x, target.y);
  path(g, source);
  g.restore();
  strokeTwice(g, w.ringColor, line);
  const length = Math.hypot(target.x, target.y);
  const u: [number, number] = length > 0 ? [-target.x / length, -target.y / length] : [0, 0];
  const [from, to] = [edgeAt(source, u), edgeAt(shape, u) + ring / 2];
  if (length - from - to >= 4) {
    g.beginPath();
    g.moveTo(target.x + u[0] * from, target.y + u[1] * from);
    g.lineTo(-u[0] * to, -u[1] * to);
    strokeTwice(g, w.ringColor, line);
  }
  g.restore();
}

function drawHandle(g: Ctx, w: Lens, shape: LensShape): void {
  const [length, thick] = [1.25 * w.radius, 0.24 * w.radius];
  g.save();
  g.rotate(radians(w.handleAng));
  g.translate(edgeAt(shape, unit(w.handleAng)), 0);
  const bar = (x: number, long: number, high: number, r: number): void => {
    g.beginPath();
    g.roundRect(x, -high / 2, long, high, r);
    g.fill();
  };
  g.fillStyle = w.ringColor;
  bar(-2, 0.22 * length, 0.84 * thick, 0.1 * thick);
  const grip = g.createLinearGradient(0, -thick / 2, 0, thick / 2);
  grip.addColorStop(0, w.handleColor);
  grip.addColorStop(0.45, _mix(w.handleColor, '#ffffff', 0.25));
  grip.addColorStop(1, w.handleColor);
  g.fillStyle = grip;
  bar(0.2 * length, 0.8 * length, thick, thick / 2);
  g.restore();
}

function drawGlass(g: Ctx, { hx, hy }: LensShape): void {
  const [long, short] = [Math.max(hx, hy), Math.min(hx, hy)];
  const shade = g.createRadialGradient(0, 0, 0.55 * long, 0, 0, 1.05 * long);
  shade.addColorStop(0, 'rgba(0,0,0,0)');
  shade.addColorStop(1, 'rgba(0,0,0,0.28)');
  g.fillStyle = shade;
  g.fillRect(-hx, -hy, 2 * hx, 2 * hy);
  const light = g.createLinearGradient(0, -hy, 0, -hy + 0.75 * short);
  light.addColorStop(0, _rgba('#ffffff', 0.24));
  light.addColorStop(1, _rgba('#ffffff', 0));
  g.fillStyle = light;
  g.beginPath();
  g.ellipse(-hx + 0.85 * short, -hy + 0.5 * short, 0.62 * short, 0.32 * short, -0.35, 0, 2 * Math.PI);
  g.fill();
}

/** On tiles there is nothing below the lens. */
function drawSample(g: Ctx, t: WidgetText, { zoom }: Lens, { hx, hy }: LensShape): void {
  const sky = g.createLinearGradient(0, -hy, 0, hy);
  sky.addColorStop(0, '#3a8fd6');
  sky.addColorStop(1, '#0c3a66');
  g.fillStyle = sky;
  g.fillRect(-hx, -hy, 2 * hx, 2 * hy);
  const short = Math.min(hx, hy);
  const step = Math.max(10, 0.5 * short);
  g.strokeStyle = _rgba('#ffffff', 0.18);
  g.lineWidth = Math.max(1, 0.05 * step);
  g.beginPath();
  for (let x = Math.ceil(-hx / step) * step; x <= hx; x += step) {
    g.moveTo(x, -hy);
    g.lineTo(x, hy);
  }
  for (let y = Math.ceil(-hy / step) * step; y <= hy; y += step) {
    g.moveTo(-hx, y);
    g.lineTo(hx, y);
  }
  g.stroke();
  const look = { color: '#ffffff', stroke: '', strokeW: 0, shadow: false };
  _txt(g, t, zoomText(zoom), 0, 0, 0.62 * short, 'center', {}, look);
}

/** "×2.5" */
export const zoomText = (zoom: number): string => I18N.figures(`×${clamp(Math.round(zoom * 10) / 10, 1, 8)}`);

interface Scene {
  t: WidgetText;
  w: Lens;
  options: PaintOptions;
  /** The spot that is shown, when it isn't the one below. */
  target?: Point;
  shot: LensShot | null;
}

export function drawLens(g: Ctx, t: WidgetText, w: Lens, options: PaintOptions): void {
  const isLive = options.clip !== undefined && options.tl !== undefined;
  const isLarger = magnifies(w);
  const target = isLarger ? targetLocal(w, options) : undefined;
  // Before anything of the lens is drawn, or it would enlarge itself.
  const shot = isLarger && isLive ? grab(g, dims(w), w.zoom, target) : null;
  paintWhole(g, (layer) => drawAll(layer, { t, w, options, target, shot }));
}

function drawInside(g: Ctx, { t, w, shot }: Scene, shape: LensShape): void {
  g.save();
  path(g, shape);
  g.clip();
  if (shot) {
    // Beyond the frame there is nothing.
    g.fillStyle = '#000';
    g.fill();
    g.save();
    g.resetTransform();
    g.imageSmoothingQuality = 'high';
    g.drawImage(shot.img, shot.x, shot.y, shot.w, shot.h);
    g.restore();
  } else drawSample(g, t, w, shape);
  if (w.glass) drawGlass(g, shape);
  g.restore();
}

function drawAll(g: Ctx, scene: Scene): void {
  const { t, w, options, target } = scene;
  const shape = dims(w);
  const ring = w.radius * w.ringW;
  if (options.tl !== undefined && w.dim > 0.001) {
    g.fillStyle = _rgba('#000000', w.dim);
    g.fill(outside(g, shape), 'evenodd');
  }
  if (target && w.showSrc) drawSource(g, w, shape, target, ring);
  if (w.handle) drawHandle(g, w, shape);
  if (w.shadow) dropShadow(g, w, shape, ring);
  if (magnifies(w)) drawInside(g, scene, shape);
  if (ring > 0.01) {
    path(g, shape);
    if (w.edge) {
      const width = ring + Math.max(2, 0.02 * w.radius);
      Object.assign(g, { strokeStyle: 'rgba(0,0,0,0.55)', lineWidth: width }).stroke();
    }
    Object.assign(g, { strokeStyle: w.ringColor, lineWidth: ring }).stroke();
  }
  noShadow(g);
  const words = callout(t, w);
  if (!words) return;
  const colour = parseColor(w.arrowColor) ? w.arrowColor : w.ringColor;
  if (w.arrow) drawArrow(g, words, colour, w.edge);
  _txt(g, t, w.label, words.lx, words.ly, words.size, 'center', options);
}
