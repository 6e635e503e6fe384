// Which clips lie under the mouse, and which of them a press takes.
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import { state } from '../state';
import type { Point, Hit } from '../types';
import { _clipBox } from './clip-box';
import { isInside } from './geometry';

/** The topmost first; what is hidden or locked can't be hit. */
function _hitsAt(time: number, x: number, y: number): Hit[] {
  const { w: W, h: H } = S.canvasSize();
  return S.project.tracks
    .filter((track) => isSeen(track) && !track.locked)
    .flatMap((track) =>
      track.clips.flatMap((clip) => {
        const box = isActive(clip, time) ? _clipBox(clip, time, W, H) : null;
        return box && isInside(box, { x, y }) ? { clip, track, box } : [];
      }),
    );
}

export const hitTest = (time: number, x: number, y: number): Hit | null => _hitsAt(time, x, y)[0] ?? null;

interface Pick {
  /** What a press takes: a selected clip even when another one lies over it. */
  hit: Hit;
  top: Hit;
  /** What lies under `hit`; under the last one it's the topmost again. */
  below: Hit;
}

export function _pickAt(time: number, { x, y }: Point): Pick | null {
  const hits = _hitsAt(time, x, y);
  if (hits.length === 0) return null;
  const selected = hits.findIndex(({ clip }) => S.selection.includes(clip.id));
  const i = Math.max(0, selected);
  return { hit: hits[i], top: hits[0], below: hits[(i + 1) % hits.length] };
}

/**
 * The clip that was selected first; null when it isn't in the frame, and while the user types in it: handles would hide
 * its letters.
 */
export function primaryAt(time: number): Hit | null {
  const [entry] = S.selectedClips();
  if (!entry || !isActive(entry.clip, time) || entry.clip === state._textEdit?.clip) return null;
  const { w, h } = S.canvasSize();
  const box = _clipBox(entry.clip, time, w, h);
  return box && { ...entry, box };
}

/** A background always fills the frame, and a locked track stays as it is. */
export const hasHandles = ({ clip, track }: Hit): boolean => clip.type !== 'bg' && !track.locked;

/** The clip that carries the handles. */
export function handledAt(time: number): Hit | null {
  const hit = primaryAt(time);
  return hit && hasHandles(hit) ? hit : null;
}
