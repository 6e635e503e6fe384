// The buttons under the selected clip: to its previous position key, a key at the playhead, and to the next one.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import { endOf, LAST_MOMENT } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { readProp } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { Playback } from '../../playback/playback';
import type { ClipBox } from '../../preview/kinds';
import { Timeline } from '../../timeline/timeline';
import { _aabb } from '../boxes/geometry';
import { handlesOf } from '../gizmo/handles';
import { _grupaRuchu } from '../moving/group';
import type { Point } from '../types';
import { _kfBarState } from './key-times';

export interface BarButton extends Point {
  id: 'prev' | 'key' | 'next';
  r: number;
}

/** Pixels of the screen. */
const RADIUS = 8;
/** In radii: above the lower edge of a clip that leaves no room below, and how high that clip must be. */
const ABOVE = 3;
const HIGH = 12;

/** `px`: project pixels of a pixel of the screen. */
export function _kfBar(box: ClipBox, W: number, H: number, px: number): BarButton[] {
  const r = RADIUS * px;
  const { y1, y2 } = _aabb(box);
  const x = clamp(box.cx, 4 * r, W - 4 * r);
  const { knob } = handlesOf(box, px);
  const isKnobBelow = knob.y > y2 && Math.abs(knob.x - x) < 5 * r;
  const below = isKnobBelow ? knob.y + 2.5 * r : y2 + 2 * r;
  const lowest = H - 1.4 * r;
  const bottom = Math.min(y2, H);
  // There it leaves the handle of a film that fills the frame free; on a subtitle it would lie in the words' way.
  const isInside = below > lowest && bottom - y1 > HIGH * r;
  const y = isInside ? bottom - ABOVE * r : clamp(below, 1.4 * r, lowest);
  return [
    { id: 'prev', x: x - 2.5 * r, y, r },
    { id: 'key', x, y, r: 1.15 * r },
    { id: 'next', x: x + 2.5 * r, y, r },
  ];
}

/** `time` in the clip's own seconds. */
export function seekToKey({ start, duration }: Clip, time: number): void {
  if (Playback.playing) Playback.pause();
  const frame = Playback.toFrame(start + time);
  Playback.seek(clamp(frame, start, endOf({ start, duration }) - LAST_MOMENT));
  Timeline.scrollToPlayhead();
}

function _kfToggleOne(clip: Clip, time: number, isAdding: boolean): void {
  const { lt, here } = _kfBarState(clip, time);
  if (isAdding === (here !== undefined)) return;
  for (const axis of ['x', 'y'] as const) {
    const value = readProp(clip, axis, time);
    if (isAdding) KF.set(clip, axis, lt, value);
    else {
      KF.removeAt(clip, axis, lt);
      // Without its last key the clip stays where it is.
      if (!KF.has(clip, axis)) clip.transform[axis] = value;
    }
  }
}

/** For the clip and all that move with it; true when it got a key. */
function kfTogglePos(clip: Clip, time: number): boolean {
  const isAdding = _kfBarState(clip, time).here === undefined;
  S.edit(() => {
    for (const member of _grupaRuchu(clip, time, true)) _kfToggleOne(member, time, isAdding);
  });
  redraw('panel', 'timeline', 'frame');
  return isAdding;
}

export function _kfBarClick(id: BarButton['id'], clip: Clip): void {
  const time = keyTime();
  if (id !== 'key') {
    const key = _kfBarState(clip, time)[id];
    if (key !== undefined) seekToKey(clip, key);
    return;
  }
  const n = _grupaRuchu(clip, time, true).length;
  const done = kfTogglePos(clip, time) ? 'preview.kfAdded' : 'preview.kfRemoved';
  U.toast(n > 1 ? I18N.t(`${done}N`, { n }) : I18N.t(done));
}

export const buttonTitle = (id: BarButton['id'], clip: Clip): TextKey => {
  if (id === 'prev') return 'preview.kfPrevTip';
  if (id === 'next') return 'preview.kfNextTip';
  return _kfBarState(clip, keyTime()).here === undefined ? 'preview.kfAddTip' : 'preview.kfRemoveTip';
};
