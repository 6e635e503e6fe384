// Draws the project at any time onto a surface.
import { endOf, isActive, LAST_MOMENT } from '../model/clips/clip-span';
import { activeChildren, toAbs } from '../model/clips/compound';
import { S } from '../model/s';
import { clipsOf } from '../model/texts';
import { isSeen } from '../model/tracks/tracks';
import type { Clip, TimelineTrack } from '../model/types';
import { heldAtEdge, withCensors } from './censored/with-censors';
import { coversFrame } from './clip/cover';
import { _drawClipOrCompound } from './clip/draw-clip';
import { guarded } from './clip/guard';
import { hidden, layered, overlays } from './kinds';
import { _drawTransition } from './transitions/frame';
import { state } from './state';
import { Transitions } from './transitions/transitions';
import type { Ctx, FrameProvider } from './types';

/** Without a surface of the caller's own the frame is drawn in the preview, as the user has set it. */
export function renderFrame(time: number, provider: FrameProvider, targetCtx?: Ctx): void {
  const g = targetCtx ?? state.ctx;
  state._inPreview = !targetCtx;
  state._fastActive = state._inPreview && state.fast;
  state._transPairs = Transitions.activeAt(time);
  state._carried.clear();
  const { w: W, h: H } = S.canvasSize();
  enterFrame(g, W, H);
  for (const track of visibleTracks(time, provider, W, H).toReversed())
    _drawTrack(g, track, time, provider, W, H);
  if (state._inPreview && !hidden.overlays) {
    for (const overlay of overlays) guarded(g, () => overlay(g, time, W, H));
  }
  state._inPreview = false;
}

/** From the top track to the one with a clip that hides all others. */
export function visibleTracks(time: number, provider: FrameProvider, W: number, H: number): TimelineTrack[] {
  const paired = new Set(state._transPairs.flatMap(({ a, b }) => [a, b]));
  const tracks = S.project.tracks.filter(isSeen);
  const last = tracks.findIndex((track) =>
    track.clips.some(
      (clip) => isActive(clip, time) && !paired.has(clip) && coversFrame(clip, time, provider, W, H),
    ),
  );
  return last < 0 ? tracks : tracks.slice(0, last + 1);
}

/** Makes the surface black, or empty, and lets it count in project pixels, with the project's frame in its middle. */
export function enterFrame(g: Ctx, W: number, H: number, isEmpty = false): void {
  const { width, height } = g.canvas;
  g.reset();
  g.fillStyle = '#000';
  if (!isEmpty) g.fillRect(0, 0, width, height);
  const [narrow, wide] = [width / W, height / H].sort((a, b) => a - b);
  // Bars thinner than a pixel come from rounding the surface's size.
  const scale = Math.max(W, H) * (wide - narrow) < 2 ? wide : narrow;
  const left = (width - W * scale) / 2;
  const top = (height - H * scale) / 2;
  g.setTransform(scale, 0, 0, scale, left, top);
  if (left >= 1 || top >= 1) {
    // What reaches out of the frame must not show on the bars beside it.
    g.beginPath();
    g.rect(0, 0, W, H);
    g.clip();
  }
}

export function _drawTrack(
  g: Ctx,
  track: TimelineTrack,
  time: number,
  provider: FrameProvider,
  W: number,
  H: number,
): void {
  const drawn = new Set<Clip>();
  const draw = (clip: Clip, at: number) =>
    guarded(g, () => _drawClipOrCompound(g, clip, track, at, provider, W, H));
  const censored = (clip: Clip, edge: 'start' | 'end') => withCensors(clip, edge, time, state._carried);
  for (const { a, aTrack, b, bTrack, p } of state._transPairs) {
    if (p === undefined) {
      if (aTrack !== track) continue;
      guarded(g, () => draw(censored(a, 'end'), Transitions.tailTime(a, time)));
    } else if (bTrack === track) {
      guarded(g, () => {
        const [from, to] = [censored(a, 'end'), censored(b, 'start')];
        _drawTransition(g, from, to, track, time, p, a.transition.type, provider, W, H);
      });
      drawn.add(b);
    }
    if (aTrack === track) drawn.add(a);
  }
  for (const clip of track.clips) {
    const shown = isActive(clip, time) ? clip : heldAtEdge(clip, time, () => clipsOf(S.project.tracks));
    if (shown && !drawn.has(clip) && !state._carried.has(clip)) draw(shown, time);
  }
}

type Visit = (clip: Clip, track: TimelineTrack, parent?: Clip) => void;

/**
 * Every clip that takes part in the picture, the lowest first. `parent` is the compound clip or the plugin
 * widget that it belongs to.
 */
export function forEachVisual(time: number, visit: Visit): void {
  for (const track of S.project.tracks.toReversed()) {
    if (!isSeen(track)) continue;
    for (const clip of track.clips) {
      if (isActive(clip, time) || isInTail(clip, time)) visitParts(clip, track, time, visit);
    }
  }
}

function visitParts(clip: Clip, track: TimelineTrack, time: number, visit: Visit): void {
  const slots = (widget: Clip) => layered.get(widget.type)?.slotChildren(widget) ?? [];
  if (!S.isCompound(clip)) {
    visit(clip, track);
    for (const slot of slots(clip)) visit(slot, track, clip);
    return;
  }
  // A clip that is held after its end shows its last moment.
  const local = Math.min(time - clip.start, clip.duration - LAST_MOMENT);
  for (const child of activeChildren(clip, local)) {
    const shown = toAbs(clip, child);
    visit(shown, track, clip);
    for (const slot of slots(shown)) visit(slot, track, clip);
  }
}

/** It has ended and stays until the transition into the next clip is over. */
function isInTail(clip: Clip, time: number): boolean {
  return endOf(clip) <= time && time < Transitions.tailUntil(clip);
}
