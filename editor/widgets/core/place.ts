// Keeps clips where the user has put them, as far as the frame and their own size let them stand there.
import { clamp } from '../../base/values/numbers';
import { _coerce } from '../../model/coerce';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { AXES, type Axis, type Extent, extentOf, frameMargin, move } from './extent';
import { isWidget, kindOf } from './kinds';
import { ROOM } from './painting';
import type { WidgetClip } from './types';

declare module '../../model/types' {
  interface Clip {
    /**
     * Where the user has put it, in a frame of `ratio` and with that `size`, and where it stands now that the frame or
     * its size is another; of no use once it is moved from there. `hand` is the size that a slider gave it since;
     * by `letters` one can tell that the user has resized those of a title.
     */
    _turned?: { ratio: string; was: Place & { size?: Size; hand?: Size }; is: Place; letters?: string };
  }
}

type Origin = NonNullable<Clip['_turned']>;

type Place = ReturnType<typeof placeOf>;

export const placeOf = ({ text, transform: { x, y, scale } }: Clip) => ({
  x,
  y,
  scale,
  textX: text?.x,
  textY: text?.y,
  len: text?.widget?.len,
});

export function putBack({ text, transform }: Clip, { x, y, scale, textX, textY, len }: Place): void {
  Object.assign(transform, { x, y, scale });
  if (text) Object.assign(text, { x: textX, y: textY });
  if (text?.widget) text.widget.len = len;
}

/** In project pixels. */
type Size = Record<Axis, number>;

const sizeOf = (clip: Clip): Size => ({ x: extentOf(clip, 'x').size, y: extentOf(clip, 'y').size });

const isSame = (a: Size, b: Size): boolean => a.x === b.x && a.y === b.y;

/** All that makes those of a title larger or smaller by hand, but for the clip's scale. */
function lettersOf(clip: Clip): string | undefined {
  const { text, transform } = clip;
  return text && !isWidget(clip) ? [text.size, transform.scaleX, transform.scaleY].join() : undefined;
}

/** On which side lies the corner that stays when it grows: left or top -1, right or bottom 1, the middle 0. */
function sideOf(clip: Clip, axis: Axis): number {
  if (!isWidget(clip)) return 0;
  const corner = kindOf(clip.text)?.place ?? 'tr';
  if (axis === 'x') return corner.endsWith('l') ? -1 : corner.endsWith('r') ? 1 : 0;
  return corner === 'c' ? 0 : corner.startsWith('b') ? 1 : -1;
}

/** False for what has no length of its own. */
const lengthen = (clip: Clip, factor: number): boolean =>
  isWidget(clip) && (kindOf(clip.text)?.lengthen?.(clip, factor) ?? false);

/** Sizes differ by so much, in project pixels, without any being too large. */
const ROUNDING = 0.5;

/**
 * What is too large for the frame becomes smaller, unless it was so `before`. Titles and widgets keep the margins, but
 * widgets in the middle may fill the frame.
 */
function shrink(clip: Clip, axis: Axis, before: Extent): void {
  const margin = frameMargin();
  const usual = !clip.text ? 0 : isWidget(clip) && sideOf(clip, axis) === 0 ? -ROOM / 2 : margin;
  const least = Math.min(before.half - before.size / 2, usual);
  const { size, half } = extentOf(clip, axis);
  if (least <= -margin || size < 2 * (half - least) + ROUNDING) return;
  const factor = (2 * (half - margin)) / size;
  if (axis === 'y' || !lengthen(clip, factor)) clip.transform.scale *= factor;
}

/**
 * Its corner keeps its place in relation to the frame, and what stood inside stays there. What stands at the margin, as
 * new widgets do, keeps its distance from the edge, and so does a logo that is nearer to an edge than to the middle.
 */
function hold(clip: Clip, axis: Axis, before: Extent): void {
  const { middle, size, half } = extentOf(clip, axis);
  const side = sideOf(clip, axis);
  const margin = frameMargin();
  const gap = before.half - Math.abs(before.middle) - before.size / 2;
  const isAtEdge = Math.abs(gap - margin) < 1e-6 || (clip._logo && gap < Math.abs(before.middle));
  const place = isAtEdge
    ? (Math.sign(before.middle) || side) * (half - gap - size / 2)
    : (before.middle / before.half) * half + (side * (before.size - size)) / 2;
  // An empty rim may hang over as before, but not what only now has room.
  const hadNoRoom = before.size > 2 * (before.half - margin) && size <= 2 * (half - margin);
  const rim = hadNoRoom ? margin : Math.min(gap, margin);
  const farthest = rim > -margin ? Math.max(0, half - rim - size / 2) : Infinity;
  move(clip, axis, clamp(place, -farthest, farthest) - middle);
}

/** Of the frame's width, from which a bar runs across it. */
const ACROSS = 0.9;

/** Within the edit, after a change of the frame or of the clip's size: fits it into today's frame anew. */
export function settle(clip: Clip, { ratio, was }: Omit<Origin, 'is'>): void {
  const { project } = S;
  const today = project.ratio;
  project.ratio = ratio;
  putBack(clip, was);
  delete clip._turned;
  const now = sizeOf(clip);
  const size = _coerce(now, was.size);
  const hand = _coerce(size, was.hand);
  const before = AXES.map((axis) => ({ ...extentOf(clip, axis), size: size[axis] }));
  project.ratio = today;
  if (ratio === today && isSame(size, now)) return;
  const [{ half }] = before;
  if (ratio !== today && now.x > 2 * ACROSS * half) lengthen(clip, extentOf(clip, 'x').half / half);
  AXES.forEach((axis, i) => shrink(clip, axis, { ...before[i], size: hand[axis] }));
  AXES.forEach((axis, i) => hold(clip, axis, before[i]));
  clip._turned = { ratio, was: { ...was, size }, is: placeOf(clip), letters: lettersOf(clip) };
}

/**
 * For `settle`, with the size and the letters before the change. Who has only moved it since still wants the scale from
 * before, but not who has resized its letters.
 */
export function originOf(clip: Clip, size = sizeOf(clip), letters = lettersOf(clip)): Origin {
  const is = placeOf(clip);
  const here = { ratio: S.project.ratio, was: { ...is, size }, is };
  if (!clip._turned) return here;
  const last = _coerce<Origin>({ ...here, was: is }, clip._turned);
  if ((clip._turned.letters ?? letters) !== letters) return here;
  if (JSON.stringify(last.is) === JSON.stringify(is)) return last;
  if (last.is.scale === is.scale) here.was.scale = last.was.scale;
  return here;
}

/** Moves a new widget into the corner of its kind, from where it grows. */
export function _placeDefault(clip: WidgetClip): void {
  for (const axis of AXES) {
    const { middle, half } = extentOf(clip, axis);
    move(clip, axis, sideOf(clip, axis) * (half - frameMargin()) - middle);
  }
  settle(clip, originOf(clip, { x: 0, y: 0 }));
}

/** What keys move stays as it is, and what hangs on one of its edges. */
function holdTitle(title: Clip): () => void {
  if (title.text!.anchor || ['x', 'y', 'scale'].some((field) => KF.has(title, field))) return () => {};
  const size = sizeOf(title);
  const letters = lettersOf(title);
  return () => {
    if (isSame(sizeOf(title), size)) return;
    const from = originOf(title, size, letters);
    // An old record lacks the size.
    const larger = from.was.scale / title.transform.scale;
    from.was.size ??= { x: size.x * larger, y: size.y * larger };
    settle(title, from);
  };
}

/**
 * Call the answer after a change that may make the widget or title larger or smaller. It doesn't outgrow the frame,
 * unless its size was set by hand.
 */
export function holdPlace(clip: Clip, isByHand = false): () => void {
  if (!isWidget(clip)) return clip.text && !isByHand ? holdTitle(clip) : () => {};
  const from = originOf(clip);
  // An old record lacks the size, and after the change nobody can tell it.
  if (!from.was.size) settle(clip, from);
  const size = sizeOf(clip);
  const { ratio } = S.project;
  const last = originOf(clip);
  const was = last.ratio === ratio ? last.was : { ...last.is, size };
  return () => {
    const hand = sizeOf(clip);
    if (isSame(hand, size)) return;
    if (!isByHand) return settle(clip, originOf(clip, size));
    // Whatever the program has done to it, from now on this size is the user's.
    const { scale, len } = placeOf(clip);
    settle(clip, { ratio, was: { ...was, scale, len, hand } });
  };
}
