// What the sandbox remembers: the interpreter, the plugins' threads, and the console's lines.
import type { LogicInfo } from './thread/messages';
import type { Thread } from './thread/thread';

/** One logic file of a plugin. */
export interface LogicEntry {
  /** The plugin's key. */
  plugin: string;
  /** Its path in the package. */
  plik: string;
  thread: Thread | null;
  /** Why it can't run. */
  blad: string | null;
  info: LogicInfo;
}

interface ConsoleLine {
  /** As `Date.now` tells it. */
  czas: number;
  /** The plugin's key. */
  plugin: string;
  tekst: string;
  /** It tells of an error. */
  blad: boolean;
}

export const state = {
  /** The interpreter, which all threads share. */
  _mod: null as WebAssembly.Module | null,
  /** It is being loaded. */
  _ladowanie: null as Promise<boolean> | null,
  /** The last lines of all plugins' consoles. */
  logi: [] as ConsoleLine[],
  /** Somebody writes plugins here, and reads their consoles. */
  creatorMode: false,
  /** Called after each new line. */
  onLine: [] as (() => void)[],
};
