// Draws motion paths with their keys, and the key bar: faint, until the mouse comes near.
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import type { ClipBox } from '../../preview/kinds';
import type { Ctx } from '../../preview/types';
import { DARK, TEAL, YELLOW } from '../gizmo/colours';
import { state } from '../state';
import type { Point } from '../types';
import { screenPx } from '../view';
import { _kfBar, type BarButton } from './key-bar';
import { _kfBarState } from './key-times';
import { _motionPath, type KeyPoint } from './motion-path';

/** Opacity while the mouse is elsewhere. */
const KF_FAINT = 0.16;
// In pixels of the screen.
const DIAMOND = 4.5;
/**
 * Serves both as the size of the digits and as the least distance between two numbered keys.
 */
const NUMBER = 10;

/**
 * Callers pass the opacity wanted while the mouse is near or a key is hot; otherwise it shrinks,
 * so a button dimmed to 0.4 falls to 0.4 * 0.16 = 0.064.
 */
const opacity = (full: number): number => (state._kfNear || state._kfHot !== null ? full : full * KF_FAINT);

/**
 * The first `lineTo` of an empty path only sets the starting point. The shape stays open, so
 * whoever strokes an outline must call `closePath` first.
 */
function trace(g: Ctx, points: readonly Point[]): void {
  g.beginPath();
  for (const { x, y } of points) g.lineTo(x, y);
}

const diamond = ({ x, y }: Point, half: number): Point[] => [
  { x, y: y - half },
  { x: x + half, y },
  { x, y: y + half },
  { x: x - half, y },
];

/**
 * One path is stroked twice: a wide solid dark line, then a thin yellow one whose dashes stand out
 * against it. The restore keeps the dashes out of the outlines drawn afterwards.
 */
function drawLine(g: Ctx, line: readonly Point[], px: number): void {
  g.save();
  g.lineJoin = g.lineCap = 'round';
  trace(g, line);
  g.strokeStyle = 'rgba(0,0,0,0.55)';
  g.lineWidth = 2.6 * px;
  g.stroke();
  g.strokeStyle = YELLOW;
  g.lineWidth = 1.2 * px;
  g.setLineDash([5 * px, 4 * px]);
  g.stroke();
  g.restore();
}

function drawKey(g: Ctx, key: KeyPoint, px: number): void {
  // Both factors can apply: a hot key under the playhead grows by 1.35 * 1.25 = 1.69, about 7.6
  // screen pixels from middle to tip.
  const size = (key.cur ? 1.35 : 1) * (key.t === state._kfHot ? 1.25 : 1);
  trace(g, diamond(key, DIAMOND * size * px));
  g.closePath();
  g.fillStyle = key.cur ? TEAL : YELLOW;
  g.fill();
  g.strokeStyle = DARK;
  g.lineWidth = 1.4 * px;
  g.stroke();
}

/** They tell the direction of travel; where keys lie close together some have no room. */
function drawNumbers(g: Ctx, keys: readonly KeyPoint[], px: number): void {
  g.font = `bold ${NUMBER * px}px Arial`;
  g.textAlign = 'left';
  g.textBaseline = 'alphabetic';
  g.strokeStyle = 'rgba(4,33,28,0.9)';
  g.lineWidth = 0.28 * NUMBER * px;
  let last: Point | undefined;
  for (const [i, key] of keys.entries()) {
    // The distance counts from the last key that got a number, and skipped keys still use theirs
    // up. With keys at 0, 6 and 12 screen pixels, 1 and 3 are written.
    if (last && Math.hypot(key.x - last.x, key.y - last.y) < NUMBER * px) continue;
    last = key;
    const [left, bottom] = [key.x + 1.15 * DIAMOND * px, key.y - 0.75 * DIAMOND * px];
    g.strokeText(String(i + 1), left, bottom);
    g.fillStyle = key.cur ? TEAL : '#fff';
    g.fillText(String(i + 1), left, bottom);
  }
}

function drawButton(g: Ctx, { id, x, y, r }: BarButton, isHere: boolean, px: number): void {
  g.beginPath();
  g.arc(x, y, r, 0, 2 * Math.PI);
  g.fillStyle = 'rgba(4,33,28,0.88)';
  g.fill();
  const isOn = id === 'key' && isHere;
  g.strokeStyle = isOn ? YELLOW : TEAL;
  g.lineWidth = 1.3 * px;
  g.stroke();

  const size = 0.42 * r;
  if (id === 'key') {
    trace(g, diamond({ x, y }, 1.25 * size));
    g.closePath();
    g.fillStyle = YELLOW;
    g.strokeStyle = '#fff';
    // On a key the diamond is filled. Otherwise the plus joins the same path, so one stroke draws
    // both.
    if (isOn) return g.fill();
    g.moveTo(x - size / 2, y);
    g.lineTo(x + size / 2, y);
    g.moveTo(x, y - size / 2);
    g.lineTo(x, y + size / 2);
    return g.stroke();
  }
  // The sign turns the triangle round: the tip lies `size` from the middle on the side of travel,
  // the base 0.8 of that on the other.
  const ahead = id === 'next' ? size : -size;
  trace(g, [
    { x: x + ahead, y },
    { x: x - 0.8 * ahead, y: y - size },
    { x: x - 0.8 * ahead, y: y + size },
  ]);
  g.fillStyle = '#fff';
  g.fill();
}

export function _drawKfPath(
  g: Ctx,
  clip: Clip,
  time: number,
  W: number,
  H: number,
  box: ClipBox,
  withoutBar = false,
): void {
  const px = screenPx();
  const path = _motionPath(clip, time, box);
  g.save();
  g.globalAlpha = opacity(1);
  if (path) {
    if (path.line.length > 0) drawLine(g, path.line, px);
    for (const key of path.pts) drawKey(g, key, px);
    drawNumbers(g, path.pts, px);
  }
  const keys = _kfBarState(clip, keyTime());
  for (const button of withoutBar ? [] : _kfBar(box, W, H, px)) {
    // Compared with undefined because a key at 0 seconds is a valid target.
    const isUsable = button.id === 'key' || keys[button.id] !== undefined;
    g.globalAlpha = opacity(isUsable ? 1 : 0.4);
    drawButton(g, button, keys.here !== undefined, px);
  }
  g.restore();
}
