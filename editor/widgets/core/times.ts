// Times within a widget: where its start and end stand, how far it got, and how times are written.
import { clamp } from '../../base/values/numbers';
import { wholeTime } from '../../base/values/time-texts';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { TEASE } from '../../preview/transitions/tools/easing';

/** How the way from start to end is paced, in the order of lists. */
export const PROG_EASE = ['linear', 'smooth', 'out', 'in'] as const;

/** Where a label stands beside its value. */
export const LABEL_POS = ['before', 'above', 'below', 'after'] as const;

/** Seconds from the clip's start to the frame that is shown; for controls that act there, never for drawing. */
export const _local = (clip: Clip): number => clamp(Playback.editTime() - clip.start, 0, clip.duration);

/** As in a video's description: 1:23, 1:02:03. */
export const _ytTime = (seconds: number): string => wholeTime(Math.max(0, Math.floor(seconds + 1e-6)));

/** With tenths: 1:02.5. */
export function _fmtLocal(seconds: number): string {
  const tenths = Math.floor(Math.max(0, seconds) * 10 + 0.5);
  const rest = ((tenths % 600) / 10).toFixed(1).padStart(4, '0');
  return `${Math.floor(tenths / 600)}:${rest}`;
}

export function paced(p: number, pace: string): number {
  if (pace === 'smooth') return TEASE.inOutCubic(p);
  if (pace === 'out') return TEASE.outCubic(p);
  return pace === 'in' ? TEASE.inCubic(p) : p;
}

/** From when to when the widget runs. An end that doesn't follow the start is the clip's end. */
export function stretchOf(
  { duration }: Pick<Clip, 'duration'>,
  { startAt, stopAt }: { startAt: number; stopAt: number | null },
): [from: number, to: number] {
  const from = Math.max(0, startAt);
  return [from, stopAt !== null && stopAt > from ? stopAt : duration];
}

/** How far the widget got at `tl`, from 0 to 1. */
export function _span01(
  clip: Pick<Clip, 'duration'>,
  marks: { startAt: number; stopAt: number | null },
  tl: number,
  pace = 'linear',
): number {
  const [from, to] = stretchOf(clip, marks);
  return paced(to > from ? clamp((tl - from) / (to - from), 0, 1) : 1, pace);
}
