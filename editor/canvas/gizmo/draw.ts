// Draws what is edited on the picture: the frames and handles of selected clips, motion paths and guides.
import { radians } from '../../base/values/numbers';
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { ClipBox } from '../../preview/kinds';
import type { Ctx } from '../../preview/types';
import { _clipBox } from '../boxes/clip-box';
import { hasHandles, primaryAt } from '../boxes/hits';
import { ownHandles } from '../kinds';
import { othersAt } from '../moving/group';
import { drawGuides } from '../moving/guides';
import { _drawKfPath } from '../path/draw-path';
import { modeAt } from '../picking/mode';
import type { Hit } from '../types';
import { screenPx } from '../view';
import { DARK, TEAL } from './colours';
import { type Handles, handlesOf, roomIn } from './handles';
import { dashedLine, disc, square } from './strokes';

// In pixels of the screen.
const CROSS = 6;
/**
 * The glyph's font size follows from it too: twice the radius, so the arrow fits the disc.
 */
const KNOB = 6;
const CORNER = 4;
/** Half the length of a square. */
const SIDE = 3.5;

/**
 * `px` is the length of one screen pixel in the surface's units, so the line looks equally thin at
 * any zoom.
 */
function strokeBox(g: Ctx, { cx, cy, w, h, rot }: ClipBox, px: number, colour: string): void {
  g.save();
  g.translate(cx, cy);
  g.rotate(radians(rot));
  // Within the box: a clip that fills the frame shows its border too.
  g.beginPath();
  // With `w` 1920 and `px` 2 the path runs from -959 to 959, so the outer edge of the stroke ends
  // at 960. A box thinner than the line gets size 0, not a negative one.
  g.rect((px - w) / 2, (px - h) / 2, Math.max(0, w - px), Math.max(0, h - px));
  dashedLine(g, px, colour);
  g.restore();
}

/** Around a selected clip that doesn't carry the handles. */
const _outlineBox = (g: Ctx, box: ClipBox, px = screenPx()): void =>
  strokeBox(g, box, px, 'rgba(0,213,176,0.9)');

/**
 * The stem is stroked first, so that the disc covers its end.
 */
function drawKnob(g: Ctx, { knob, stem }: Handles, px: number): void {
  g.beginPath();
  g.moveTo(stem.x, stem.y);
  g.lineTo(knob.x, knob.y);
  g.lineWidth = px;
  g.strokeStyle = 'rgba(255,255,255,0.8)';
  g.stroke();
  disc(g, knob, KNOB * px, '#fff', px);
  // `disc` leaves its own fill behind, so the glyph's colour is set after it.
  g.fillStyle = DARK;
  g.font = `bold ${2 * KNOB * px}px Arial`;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillText('↻', knob.x, knob.y + px);
}

function drawCross(g: Ctx, { cx, cy }: ClipBox, px: number): void {
  const half = CROSS * px;
  g.beginPath();
  g.moveTo(cx - half, cy);
  g.lineTo(cx + half, cy);
  g.moveTo(cx, cy - half);
  g.lineTo(cx, cy + half);
  g.lineWidth = px;
  g.strokeStyle = 'rgba(0,213,176,0.95)';
  g.stroke();
}

function drawHandles(g: Ctx, box: ClipBox, px: number): void {
  const room = roomIn(box);
  const handles = handlesOf(box, px);
  const { corners, sides } = handles;
  drawKnob(g, handles, px);
  // In a small box the handles shrink: 8 units high leaves room for 2, less than `SIDE` at `px` 1.
  // `handleAt` limits its reach inside the box by the same room.
  for (const side of [...sides.x, ...sides.y]) square(g, side, Math.min(SIDE * px, room), box.rot, px);
  for (const corner of corners) disc(g, corner, Math.min(CORNER * px, room), TEAL, px);
  drawCross(g, box, px);
}

function drawPaths(g: Ctx, { clip, box }: Hit, time: number, W: number, H: number): void {
  for (const other of othersAt(clip, time)) {
    const otherBox = _clipBox(other, time, W, H, g);
    if (otherBox) _drawKfPath(g, other, time, W, H, otherBox, true);
  }
  // Drawn after the others, so that the clip's own path lies on top.
  _drawKfPath(g, clip, time, W, H, box);
}

export function _drawGizmo(g: Ctx, time: number, W: number, H: number): void {
  const mode = modeAt(time);
  // An active mode has the picture to itself: even one without `draw` hides everything below.
  if (mode) return mode.draw?.(g, time);
  const px = screenPx();
  for (const own of ownHandles) own.draw(g, time);
  // The first selected clip is left out, and so are clips that aren't active at this time or have
  // no box.
  for (const { clip } of S.selectedClips().slice(1)) {
    const box = isActive(clip, time) ? _clipBox(clip, time, W, H, g) : null;
    if (box) _outlineBox(g, box, px);
  }
  const primary = primaryAt(time);
  if (primary) strokeBox(g, primary.box, px, 'rgba(255,255,255,0.95)');
  // A primary clip that may not be handled keeps its white border, but shows neither handles nor
  // paths.
  if (primary && hasHandles(primary)) {
    drawHandles(g, primary.box, px);
    drawPaths(g, primary, time, W, H);
  }
  drawGuides(g, W, H, px);
}
