// Runs in the interpreter before each logic file of a plugin: what the file finds there, and how the program calls it.
import { isRecord } from '../../../../common/records';
import type { FunctionName } from '../thread/messages';
import { block } from './blocked';
import { console, takeLines } from './console';
import { momentOf } from './moment';
import { recorder } from './recorder';

declare global {
  /** What the file exports. */
  var __w: unknown;
}

type Hook = 'prepare' | 'frame' | 'draw';

const has = (hook: Hook): boolean => typeof Object(globalThis.__w)[hook] === 'function';
const call = (hook: Hook, ...args: unknown[]): unknown =>
  has(hook) ? (globalThis.__w as Record<Hook, (...args: unknown[]) => unknown>)[hook](...args) : null;

/** What `prepare` made, by widget clip; may be anything, functions too. */
const caches = new Map<string, unknown>();

block();
Object.assign(globalThis, { console });

const functions: Record<FunctionName, (...texts: string[]) => string> = {
  prepare(key, input) {
    caches.set(key, call('prepare', momentOf(input)) ?? null);
    return 'ok';
  },
  drop(key) {
    caches.delete(key);
    return 'ok';
  },
  frame(key, input) {
    const outputs = call('frame', momentOf(input, { cache: caches.get(key) }));
    return JSON.stringify(isRecord(outputs) ? outputs : {});
  },
  draw(key, input) {
    const { g, commands } = recorder();
    call('draw', g, momentOf(input, { cache: caches.get(key) }));
    return JSON.stringify(commands);
  },
  info() {
    const { outputs } = Object(globalThis.__w) as { outputs?: unknown };
    const hooks = { prepare: has('prepare'), frame: has('frame'), draw: has('draw') };
    return JSON.stringify({ outputs: isRecord(outputs) ? outputs : {}, ...hooks });
  },
  logs: () => JSON.stringify(takeLines()),
};

export default functions;
