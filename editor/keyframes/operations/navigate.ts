// Moving the playhead and the visible part of the clip.
import { redraw } from '../../base/redraw';
import { LAST_MOMENT } from '../../model/clips/clip-span';
import { clamp } from '../../base/values/numbers';
import { Playback } from '../../playback/playback';
import { keys, propsFor } from '../properties';
import { editedClip, state } from '../state';
import { local, setView, spanOf } from '../time';
import { distinctTimes } from './timing';

/** To a time of the clip. At its very end the next clip would be seen. */
export function seekLocal(t: number): void {
  const clip = editedClip();
  if (clip) Playback.seek(clip.start + clamp(t, 0, Math.max(0, clip.duration - LAST_MOMENT)));
}

/** To the next key of any property, or the previous one. */
export function jumpKey(direction: 1 | -1): void {
  const clip = editedClip();
  if (!clip) return;
  const now = Playback.editTime() - clip.start;
  const times = distinctTimes(propsFor(clip).flatMap((p) => keys(clip, p).map(({ t }) => t)));
  const next =
    direction > 0 ? times.find((t) => t > now + LAST_MOMENT + 1e-6) : times.findLast((t) => t < now - 1e-4);
  if (next !== undefined) seekLocal(next);
}

/** `centre` keeps its place on the screen. */
export function zoom(factor: number, centre?: number): void {
  const clip = editedClip();
  if (!clip) return;
  const { t0, t1 } = state.view;
  const span = spanOf(state.view);
  const still = centre ?? clamp(local(clip), t0, t1);
  setView(clip, 0, span * factor);
  const zoomed = spanOf(state.view);
  setView(clip, still - ((still - t0) * zoomed) / span, zoomed);
  redraw('keyframes');
}

export function fit(): void {
  const clip = editedClip();
  if (clip) setView(clip, 0, clip.duration);
  redraw('keyframes');
}

export function pan(dt: number): void {
  const clip = editedClip();
  if (clip) setView(clip, state.view.t0 + dt, spanOf(state.view));
  redraw('keyframes');
}
