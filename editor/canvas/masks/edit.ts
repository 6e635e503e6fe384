// Moves, sizes and turns a clip's mask on the picture.
import { clamp } from '../../base/values/numbers';
import { isActive } from '../../model/clips/clip-span';
import { writeProp } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { shownTime } from '../../playback/shown-time';
import { drag } from '../drag';
import { angleOf, growing, HANDLES, turning } from '../gizmo/drags';
import type { HandleKind } from '../gizmo/handles';
import { clipToEdit, goInto, startMode } from '../picking/mode';
import type { Point, Press } from '../types';
import { _mousePos } from '../view';
import { startMaskPaint } from './brush';
import { _maskGeom, _maskToSource, type MaskGeometry, scalesOf } from './geometry';
import { _drawMaskGizmo, _maskHit } from './gizmo';

// Parts of the picture's width and height.
const PLACE = [-0.2, 1.2] as const;
/**
 * New sizes are products of the old ones, so a mask that got to 0 could never grow again.
 */
const SIZE = [0.02, 1.5] as const;

/** Changes the mask as it was at the press. */
type Change = (to: Point) => void;

/**
 * Both points are taken into the picture before they are subtracted, which undoes its turning,
 * mirroring and stretching: on a mirrored one 1920 px wide, 192 px to the right take `cx` from 0.5
 * to 0.4.
 */
function moving(clip: Clip, geometry: MaskGeometry, from: Point, time: number): Change {
  const { mask, sw, sh } = geometry;
  const first = _maskToSource(geometry, from);
  return (point) => {
    const { x, y } = _maskToSource(geometry, point);
    if (mask.type !== 'linear')
      writeProp(clip, 'maskCx', clamp(mask.cx + (x - first.x) / sw, ...PLACE), time);
    writeProp(clip, 'maskCy', clamp(mask.cy + (y - first.y) / sh, ...PLACE), time);
  };
}

/** In the picture, which may be mirrored. */
function rotating(clip: Clip, { mask, shape }: MaskGeometry, from: Point, time: number): Change {
  const degrees = mask.rotation ?? 0;
  // Takes the mask's own turn out of the shape again. What remains are the picture's axes around
  // the mask's middle, so 60° clockwise on the screen count as -60° in a mirrored picture.
  const upright = shape.rotate(-degrees).inverse();
  const turn = turning(degrees, from, (point) => angleOf(upright.transformPoint(point)));
  return (point) => writeProp(clip, 'maskRot', turn(point), time);
}

/** Each axis by itself: corners don't keep the proportions. */
function sizing(
  clip: Clip,
  { mask, shape }: MaskGeometry,
  from: Point,
  time: number,
  kind: HandleKind,
): Change {
  const toShape = shape.inverse();
  const scales = scalesOf(shape);
  const grown = (axis: 'x' | 'y') =>
    growing(from, (point) => Math.abs(toShape.transformPoint(point)[axis]) * scales[axis]);
  const [wider, higher] = [grown('x'), grown('y')];
  return (point) => {
    // 'x' is a left or right edge and 'y' an upper or lower one; corners pass both conditions.
    if (kind !== 'y') writeProp(clip, 'maskW', clamp(mask.w * wider(point), ...SIZE), time);
    if (kind !== 'x') writeProp(clip, 'maskH', clamp(mask.h * higher(point), ...SIZE), time);
  };
}

function editFrom(press: Press, clip: Clip): void {
  const from = _mousePos(press);
  const geometry = _maskGeom(clip, shownTime());
  const kind = geometry && _maskHit(geometry, from);
  if (!kind) return;
  const time = keyTime();
  // A record without keys is changed in place.
  const atPress = { ...geometry, mask: { ...geometry.mask } };
  // All moves of a drag start from that copy. Otherwise factors would pile up: two moves at 0.5
  // would make 0.125 of a width of 0.5, not 0.25.
  const change =
    kind === 'inside'
      ? moving(clip, atPress, from, time)
      : kind === 'rotate'
        ? rotating(clip, atPress, from, time)
        : sizing(clip, atPress, from, time, kind);
  drag(press, clip, { move: change });
}

function cursorAt(clip: Clip, point: Point): string {
  const geometry = _maskGeom(clip, shownTime());
  // The same test as for a press, so the cursor tells what would be taken.
  const kind = geometry && _maskHit(geometry, point);
  if (!kind) return 'default';
  return kind === 'inside' ? 'move' : HANDLES[kind].cursor;
}

export function startMaskEdit({ id }: Clip): void {
  const clip = clipToEdit(id);
  if (!clip?.mask || clip.mask.type === 'none') return;
  if (clip.mask.type === 'brush') return startMaskPaint(clip);
  // Must come before the mode starts, which is over as soon as the clip isn't selected.
  if (!S.selection.includes(id)) S.select([id]);
  // Found anew by its id at each call, because undo replaces the records.
  const edited = (): Clip | undefined => clipToEdit(id);
  startMode(
    {
      isTool: false,
      // `undefined` stands for a clip or mask that is gone. While this is false `edited()` gives a
      // clip, which the functions below rely on.
      isOver: () => !S.selection.includes(id) || ['none', 'brush', undefined].includes(edited()?.mask?.type),
      isUsedAt: (time) => isActive(edited()!, time),
      hover: (event) => cursorAt(edited()!, _mousePos(event)),
      press: (press) => editFrom(press, edited()!),
      draw: (g, time) => _drawMaskGizmo(g, edited()!, time),
    },
    'preview.maskEditHint',
  );
  goInto(clip);
}
