// Follows the marked object through frames: foresees its way, coasts while it is hidden, and searches for it.
import { clamp } from '../base/values/numbers';
import { CSRT } from './csrt/csrt';
import { patchesOf, turnedView } from './patches';
import type { Found, Frame, Marked, Point } from './types';

/** Speed that a hidden object keeps from frame to frame, and the frames after which it stands. */
const COASTING = 0.88;
const LONGEST_COASTING = 12;
/** Hidden frames after which the object is searched for: about half a second, and more than one. */
const SEARCHES = [8, 20];
/** Distance of the places searched, in search windows. */
const SEARCH_STEP = 0.55;
/** How many such steps far, and after a cut, when the object may be anywhere. */
const NEARBY = 1;
const ALL_OVER = 6;
/** Something found far away must be that much surer. */
const SURER = 1.3;
/** How sure the object must be seen again, against before: the tracker would soon take what hides it for the object. */
const AS_BEFORE = 0.45;

/** Learns the object in the first frame; the answer finds it in each next one, which is new after a cut. */
export function followFrom(first: Frame, marked: Marked): (next: Frame, isNew?: boolean) => Found {
  let frame = first;
  const { toFrame, toView } = turnedView(marked);
  const track = CSRT.create({ grab: patchesOf(() => frame, marked) });
  track.init({ ...marked, x: marked.x - marked.w / 2, y: marked.y - marked.h / 2 });

  let speed: Point = { x: 0, y: 0 };
  let hidden = 0;
  let before = centre();

  function centre(): Point {
    return { x: track.cx, y: track.cy };
  }

  /** Not out of the frame. */
  function moveTo(place: Point): void {
    const { x, y } = toFrame(place);
    const inside = toView({ x: clamp(x, 0, frame.width), y: clamp(y, 0, frame.height) });
    track.setCenter(inside.x, inside.y);
  }

  const coast = (): void => moveTo({ x: track.cx + speed.x, y: track.cy + speed.y });

  function search(reach: number): void {
    const { cx, cy, w, h, scale, o } = track;
    const step = SEARCH_STEP * o.padding * scale;
    const line = Array.from({ length: 2 * reach + 1 }, (_, i) => i - reach);
    const around = line.flatMap((row) => line.map((column) => ({ row, column })));
    const found = around
      .filter(({ row, column }) => row || column)
      .map(({ row, column }) => {
        moveTo({ x: cx + column * w * step, y: cy + row * h * step });
        return track.probe(track.cx, track.cy);
      })
      .reduce((best, other) => (other.psr > best.psr ? other : best));
    const isSure = found.psr > Math.max(SURER * o.psrMin, AS_BEFORE * track.psrAvg);
    moveTo(isSure ? { x: found.cx, y: found.cy } : { x: cx, y: cy });
    if (!isSure) return;
    before = centre();
    speed = { x: 0, y: 0 };
    hidden = 0;
  }

  const isSeen = (): boolean => track.probe(track.cx, track.cy).psr > AS_BEFORE * track.psrAvg;

  /** After the last search anything will do: the object may have come back looking otherwise. */
  const mayBeSeen = (): boolean => hidden === 0 || hidden > SEARCHES.at(-1)! || isSeen();

  return (next, isNew) => {
    frame = next;
    if (isNew && !isSeen()) search(ALL_OVER);
    const isForeseen = hidden === 0 && (speed.x !== 0 || speed.y !== 0);
    if (isForeseen) coast();
    const ok = mayBeSeen() && track.update().ok;
    if (ok) {
      speed = { x: track.cx - before.x, y: track.cy - before.y };
      before = centre();
      hidden = 0;
    } else {
      hidden++;
      const kept = hidden > LONGEST_COASTING ? 0 : COASTING;
      speed = { x: speed.x * kept, y: speed.y * kept };
      if (!isForeseen) coast();
      before = centre();
      if (SEARCHES.includes(hidden)) search(NEARBY);
    }
    const { x: cx, y: cy } = toFrame(centre());
    return { cx, cy, scale: track.scale, isWeak: !ok };
  };
}
