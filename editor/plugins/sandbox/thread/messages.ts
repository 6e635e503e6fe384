// What the page and the thread that runs a plugin's logic say to each other.

/** What a logic file has, by its own word. */
export interface LogicInfo {
  /** Name to type. */
  outputs: Record<string, string>;
  prepare: boolean;
  frame: boolean;
  draw: boolean;
}

/** The only message: the thread compiles all files, answers with a `Started`, and then looks for calls. */
export interface Start {
  /** The interpreter. */
  engine: WebAssembly.Module;
  /** Runs before each file. */
  prelude: string;
  /** Scripts by their path in the package. */
  files: Record<string, string>;
  /** Where it finds calls, as JSON, and where it leaves its answers. */
  calls: SharedArrayBuffer;
  answers: SharedArrayBuffer;
}

/** By file: why it can't run, or null, and what it says of itself, as JSON. */
export type Started = Record<string, { blad: string | null; info: string }>;

export const FUNCTIONS = ['prepare', 'drop', 'frame', 'draw', 'info', 'logs'] as const;
export type FunctionName = (typeof FUNCTIONS)[number];

export interface Call {
  file: string;
  name: FunctionName;
  args: string[];
  /** Milliseconds. */
  budget: number;
}

/** The sign of each kind of answer is its place here. */
export const ANSWERS = [
  'none yet',
  'result',
  'error',
  /** An error after which the interpreter can't go on. */
  'broken',
] as const;

export interface Answer {
  kind: Exclude<(typeof ANSWERS)[number], 'none yet'>;
  text: string;
}
