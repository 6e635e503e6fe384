// A press on a clip in the picture: selects it, and moves it with the other selected clips.
import { hasLeft } from '../../base/window/pointer';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { shownTime } from '../../playback/shown-time';
import { _clipBox } from '../boxes/clip-box';
import { _pickAt } from '../boxes/hits';
import { drag, type Drag } from '../drag';
import { state } from '../state';
import type { Point, Press } from '../types';
import { _mousePos, screenPx } from '../view';
import { _grupaRuchu, _przesunGrupe, _zasiejKlatki, grab } from './group';
import { _snapCandidates, _snapMove } from './snap';

/** Project pixels; the mouse must also have left the place of a click on the screen. */
const CLICK_REACH = 2;
/** Pixels of the screen. */
const SNAP_REACH = 8;

function toggle({ id }: Clip): void {
  const { selection } = S;
  S.select(selection.includes(id) ? selection.filter((other) => other !== id) : [...selection, id]);
}

export function pressObject(press: Press): void {
  const from = _mousePos(press);
  const pick = _pickAt(shownTime(), from);
  if (!pick) return S.select([]);
  if (press.ctrlKey || press.shiftKey) return toggle(pick.top.clip);
  const { clip } = pick.hit;
  if (!S.selection.includes(clip.id)) S.select([clip.id]);
  const hasLeftPlace = ({ x, y }: Point): boolean =>
    Math.max(Math.abs(x - from.x), Math.abs(y - from.y)) > CLICK_REACH;
  moveFrom(press, clip, {
    // Backgrounds fill the frame wherever they are put.
    begins: (event) => clip.type !== 'bg' && hasLeft(press, event) && hasLeftPlace(_mousePos(event)),
    click({ altKey }) {
      const chosen = (altKey ? pick.below : pick.top).clip;
      if (chosen !== clip) S.select([chosen.id]);
    },
  });
}

/** The clip must have a box. */
export function moveFrom(press: Press, clip: Clip, started: Pick<Drag, 'begins' | 'click'> = {}): void {
  const from = _mousePos(press);
  const { w: W, h: H } = S.canvasSize();
  const time = keyTime();
  const { cx, cy, w, h } = _clipBox(clip, time, W, H)!;
  const members = grab(clip, time);
  const targets = _snapCandidates(time, members.length > 1 ? new Set(S.selection) : clip.id);
  drag(press, clip, {
    ...started,
    begin: () => _zasiejKlatki(_grupaRuchu(clip, time), clip),
    move(point, { altKey }) {
      const reach = altKey ? -1 : SNAP_REACH * screenPx();
      const [x, y] = [cx + point.x - from.x, cy + point.y - from.y];
      const snapped = _snapMove(x, y, w / 2, h / 2, W, H, reach, targets);
      Object.assign(state, { _moving: true, _snapX: snapped.linesX, _snapY: snapped.linesY });
      _przesunGrupe(members, snapped.x - cx, snapped.y - cy, time);
    },
    clear: () => void Object.assign(state, { _moving: false, _snapX: [], _snapY: [] }),
  });
}
