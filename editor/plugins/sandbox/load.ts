// Compiles the logic of plugins, each plugin's in a thread of its own.
import wasm from '@jitl/quickjs-wasmfile-release-sync/wasm?url';
import { isKey, isText } from '../../../common/plugins/patterns';
import { own } from '../../../common/records';
import { _log } from './console';
import { readJson } from './json';
import { type LogicEntry, state } from './state';
import type { LogicInfo, Started } from './thread/messages';
import { endThread, startThread, type Thread } from './thread/thread';

/** A plugin's logic files by their path in the package. */
export type PluginLogic = ReadonlyMap<string, LogicEntry>;

async function loadEngine(): Promise<boolean> {
  try {
    state._mod = await WebAssembly.compileStreaming(fetch(wasm));
  } catch (error) {
    console.warn('The interpreter for plugins could not be loaded:', error);
    state._ladowanie = null;
  }
  return gotowe();
}

/** False when the interpreter can't be loaded. */
export const init = (): Promise<boolean> => (state._ladowanie ??= loadEngine());

const gotowe = (): boolean => state._mod !== null;

function infoOf(text: string): LogicInfo {
  const info = readJson(text);
  const outputs = Object.entries(own(info, 'outputs') ?? {}).filter(
    (output): output is [string, string] => isKey(output[0]) && isText(output[1]),
  );
  const has = (hook: string) => own(info, hook) === true;
  return {
    outputs: Object.fromEntries(outputs),
    prepare: has('prepare'),
    frame: has('frame'),
    draw: has('draw'),
  };
}

/** Runs each file for the first time, in a new thread; the entry of a file that can't run says why. */
export async function load(plugin: string, files: Record<string, string>): Promise<PluginLogic> {
  if (Object.keys(files).length === 0) return new Map();
  let thread: Thread | null = null;
  let started: Started;
  try {
    if (!state._mod) throw new Error('silnik logiki nie jest gotowy');
    ({ thread, started } = await startThread(state._mod, files));
  } catch (error) {
    const { message: blad } = error as Error;
    started = Object.fromEntries(Object.keys(files).map((path) => [path, { blad, info: '' }]));
  }
  const entries = Object.entries(started).map(([plik, { blad, info }]): [string, LogicEntry] => {
    if (blad !== null) _log(plugin, `${plik}: ${blad}`, true);
    return [plik, { plugin, plik, thread, blad, info: infoOf(info) }];
  });
  return new Map(entries);
}

/** Ends a plugin's logic, whatever it is doing. */
export function unload(logic: PluginLogic): void {
  for (const { thread } of logic.values()) if (thread) endThread(thread, 'brak logiki');
}
