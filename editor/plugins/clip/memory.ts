// What is kept of each widget clip from frame to frame.
import { redrawSoon } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import type { LogicOutputs } from '../engine/types';
import type { LogicEntry } from '../sandbox/logic';

/** A call of logic that comes with every frame. */
export interface Call<Answer> {
  /** Frames in a row for which it was too late. */
  late: number;
  /** What it answered last. */
  last: Answer | null;
}

export const newCall = <Answer>(): Call<Answer> => ({ late: 0, last: null });

export interface Memory {
  /** The settings for which the logic is prepared, and those for which that took too long. */
  prepared: string;
  endless: string;
  /** The logic that has prepared itself, and keeps what it made for that. */
  entry: LogicEntry | null;
  frame: Call<LogicOutputs>;
  /** Drawing commands, by the keys of logic layers. */
  drawings: Map<string, Call<unknown[]>>;
  /** Why its logic fails. */
  blad: string | null;
  /** The timeline and the panel show that it fails. */
  isMarked: boolean;
  /** Even much time didn't help it in the film that is being made. */
  isHopeless: boolean;
  /** Seconds that its latest pictures have taken, if each took more than one. */
  slow: number;
  /** The settings with which it is left out of the preview, for being too slow. */
  leftOut: string;
  /** ms */
  leftOutAt: number;
}

export const memories = new Map<string, Memory>();

const isFaulty = ({ leftOut, blad }: Memory): boolean => leftOut !== '' || blad !== null;

function mark(memory: Memory): void {
  if (isFaulty(memory) === memory.isMarked) return;
  memory.isMarked = !memory.isMarked;
  redrawSoon('timeline', 'panel');
}

/** What counts is how the frame ends: a drawing may fail after the values have come. */
export function markSoon(memory: Memory): void {
  if (isFaulty(memory) !== memory.isMarked) queueMicrotask(() => mark(memory));
}

/** For runs that draw nothing: only a whole picture tells whether the logic works. */
export function withoutVerdict<T>(clipId: string, run: () => T): T {
  const before = memories.get(clipId)?.blad ?? null;
  const result = run();
  const memory = memories.get(clipId);
  if (memory) memory.blad = before;
  return result;
}

/** Why the widget isn't seen as it should be; "" when it is. */
export function faultOf(clipId: string): string {
  const { leftOut, blad } = memories.get(clipId) ?? {};
  return leftOut ? I18N.t('pwidget.tooSlow') : (blad ?? '');
}

export function memoryOf(clipId: string): Memory {
  let memory = memories.get(clipId);
  if (!memory) {
    memory = {
      prepared: '',
      endless: '',
      entry: null,
      frame: newCall(),
      drawings: new Map(),
      blad: null,
      isMarked: false,
      isHopeless: false,
      slow: 0,
      leftOut: '',
      leftOutAt: 0,
    };
    memories.set(clipId, memory);
  }
  return memory;
}
