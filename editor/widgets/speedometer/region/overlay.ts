// Draws the region on the picture, with what was read there at this moment.
import { radians } from '../../../base/values/numbers';
import { YELLOW } from '../../../canvas/gizmo/colours';
import { dashedLine, square } from '../../../canvas/gizmo/strokes';
import { screenPx } from '../../../canvas/view';
import { I18N } from '../../../i18n/i18n';
import type { Ctx } from '../../../preview/types';
import { settingsOf } from '../settings';
import { state } from '../state';
import { _sample } from '../values/readings';
import { _regionCtx, type RegionContext } from './context';
import { _keyIndexAt, KEY_TOL } from './region';

// In pixels of the screen.
const CORNER = 4;
const SIDE = 3;
const FONT = 13;
const GAP = 6;

const HANDLE: [fill: string, line: string] = [YELLOW, 'rgba(0,0,0,0.7)'];

/**
 * Only what the text needs, so a label can be made without a film or a box.
 */
type Label = Pick<RegionContext, 'clip' | 'read' | 'srcT' | 'shownT'>;

/** A key, the value, its unit, and whether it will be read anew. */
export function labelOf({ clip, read, srcT, shownT }: Label): string {
  const isDirty = read.dirty.length > 0;
  // A live value counts only while the reading is dirty; otherwise the stored ones hold.
  const live = isDirty ? state._live.get(clip.id) : undefined;
  // After the playhead has moved on, the live value belongs to another frame, and the label falls
  // back to the stored readings. A live reading that found no number still counts, and shows as a
  // dash.
  const isLive = live !== undefined && Math.abs(live.srcT - shownT) <= KEY_TOL;
  const value = isLive ? live.v : _sample(read.segs, srcT);
  const { unit } = settingsOf(clip.text.widget);
  return [
    _keyIndexAt(read, srcT) >= 0 ? '◆ ' : '',
    `📷 ${value === null ? '—' : Math.round(value)}`,
    unit && ` ${unit}`,
    isLive ? ` (${I18N.t('widget.liveTag')})` : '',
    isDirty ? '  ⚠' : '',
  ].join('');
}

/** Above the frame's upper left corner. */
function drawLabel(g: Ctx, text: string, left: number, top: number, px: number): void {
  // Sizes are multiplied by `px` to look the same at any zoom: 1.35 × 13 = 17.55 screen pixels
  // high, with its middle 6 + 8.775 above the frame.
  const height = 1.35 * FONT * px;
  // Must be set before `measureText`, which sizes the background by the current font.
  g.font = `bold ${FONT * px}px Arial`;
  g.textAlign = 'left';
  g.textBaseline = 'middle';
  const middle = top - GAP * px - height / 2;
  g.fillStyle = 'rgba(0,0,0,0.65)';
  g.fillRect(left, middle - height / 2, g.measureText(text).width + 2 * GAP * px, height);
  g.fillStyle = YELLOW;
  g.fillText(text, left + GAP * px, middle);
}

export function drawOverlay(g: Ctx, time: number): void {
  const context = _regionCtx(time);
  if (!context) return;
  const px = screenPx();
  const { cx, cy, w, h, rot } = context.box;
  const [right, bottom] = [w / 2, h / 2];
  g.save();
  // From here on the frame's middle is the origin and its sides are upright, so the handles and
  // the label turn with it.
  g.translate(cx, cy);
  g.rotate(radians(rot));
  g.beginPath();
  g.rect(-right, -bottom, w, h);
  dashedLine(g, 1.5 * px, YELLOW);
  // Keeps the squares of a small frame from overlapping: at a side of 12 and `px` 1 the half is at
  // most 3, so three in a row just touch.
  const room = Math.min(w, h) / 4;
  for (const x of [-1, 0, 1])
    for (const y of [-1, 0, 1]) {
      // No square in the middle, where the whole frame is taken.
      if (x === 0 && y === 0) continue;
      const half = Math.min((x !== 0 && y !== 0 ? CORNER : SIDE) * px, room);
      square(g, { x: x * right, y: y * bottom }, half, 0, px, HANDLE);
    }
  drawLabel(g, labelOf(context), -right, -bottom, px);
  g.restore();
}
