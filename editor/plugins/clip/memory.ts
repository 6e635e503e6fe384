// What is kept of each widget clip from frame to frame.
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
}

export const memories = new Map<string, Memory>();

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
    };
    memories.set(clipId, memory);
  }
  return memory;
}
