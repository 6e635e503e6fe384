// Paints a clip's mask on the picture with a round brush.
import { clamp } from '../../base/values/numbers';
import { byId, el } from '../../base/window/elements';
import { isActive } from '../../model/clips/clip-span';
import type { Clip } from '../../model/types';
import { shownTime } from '../../playback/shown-time';
import { drag } from '../drag';
import { angleOf } from '../gizmo/drags';
import { clipToEdit, goInto, isAnotherSelected, startMode } from '../picking/mode';
import type { Point, Press } from '../types';
import { _mousePos, screenPx } from '../view';
import { _maskGeom, _maskToSource, scalesOf } from './geometry';

/** The brush's radius as a part of the picture's shorter side, until the user chooses another. */
export const BRUSH_SIZE = 0.06;

/** How far beyond the picture is painted, in parts of it. */
const BEYOND = 0.5;
/** Source pixels. */
const LEAST_RADIUS = 2;
/** Points closer than this part of the radius add nothing that is seen. */
const APART = 1 / 3;

const MOST_POINTS = 20_000;
const DROPPED = 2000;

const brushOf = ({ mask }: Clip): number => mask.brushSize ?? BRUSH_SIZE;

/** `down` begins a new line. */
function _paintMaskAt(clip: Clip, point: Point, down: boolean): void {
  const geometry = _maskGeom(clip, shownTime());
  if (!geometry) return;
  const { sw, sh } = geometry;
  const source = _maskToSource(geometry, point);
  const x = clamp(source.x / sw, -BEYOND, 1 + BEYOND);
  const y = clamp(source.y / sh, -BEYOND, 1 + BEYOND);
  const r = brushOf(clip);
  const strokes = (clip.mask.strokes ??= []);
  const last = strokes.at(-1);
  const near = Math.max(LEAST_RADIUS, r * Math.min(sw, sh)) * APART;
  if (!down && last && Math.hypot((x - last.x) * sw, (y - last.y) * sh) < near) return;
  strokes.push({ x, y, r, ...(down && { down }) });
  if (strokes.length > MOST_POINTS) strokes.splice(0, DROPPED);
}

/** Pixels of the screen; a smaller brush could not be seen. */
const LEAST_SHOWN = 6;

/** Shows how large the brush is: on a stretched picture it's no circle. */
function _moveBrushCursor(cursor: HTMLElement, clip: Clip, { clientX, clientY }: MouseEvent): void {
  const geometry = _maskGeom(clip, shownTime());
  if (!geometry) return;
  const { sw, sh, picture } = geometry;
  const scales = scalesOf(picture);
  const length = (scale: number): string =>
    `${Math.max(LEAST_SHOWN, (2 * brushOf(clip) * Math.min(sw, sh) * scale) / screenPx())}px`;
  const { left, top } = byId('previewWrap').getBoundingClientRect();
  Object.assign(cursor.style, {
    left: `${clientX - left}px`,
    top: `${clientY - top}px`,
    width: length(scales.x),
    height: length(scales.y),
    rotate: `${angleOf({ x: picture.a, y: picture.b })}deg`,
  });
  cursor.hidden = false;
}

function paintFrom(press: Press, clip: Clip): void {
  drag(press, clip, {
    isAtOnce: true,
    begin: () => _paintMaskAt(clip, _mousePos(press), true),
    move: (point) => _paintMaskAt(clip, point, false),
  });
}

/** The clip's mask is one of the brush. */
export function startMaskPaint({ id }: Clip): void {
  const clip = clipToEdit(id);
  if (!clip) return;
  const painted = (): Clip | undefined => clipToEdit(id);
  const cursor = el('div');
  cursor.id = 'brushCursor';
  cursor.hidden = true;
  startMode(
    {
      isTool: true,
      isOver: () => painted()?.mask?.type !== 'brush' || isAnotherSelected(id),
      isUsedAt(time) {
        const isUsed = isActive(painted()!, time);
        if (!isUsed) cursor.hidden = true;
        return isUsed;
      },
      hover(event) {
        _moveBrushCursor(cursor, painted()!, event);
        return 'none';
      },
      press: (press) => paintFrom(press, painted()!),
      end: () => cursor.remove(),
    },
    'preview.maskPaintHint',
    'preview.maskPaintToast',
  );
  byId('previewWrap').append(cursor);
  goInto(clip);
}
