// What the page says to the thread that runs a plugin's logic, and what that answers once it has started.

/** What a logic file has, by its own word. */
export interface LogicInfo {
  /** Name to type. */
  outputs: Record<string, string>;
  prepare: boolean;
  frame: boolean;
  draw: boolean;
}

/** The first message: the thread compiles all files, then answers with a `Started`. */
export interface Start {
  /** The interpreter. */
  engine: WebAssembly.Module;
  /** Runs before each file. */
  prelude: string;
  /** Scripts by their path in the package. */
  files: Record<string, string>;
  /** Where it leaves the answers to calls. */
  memory: SharedArrayBuffer;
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
