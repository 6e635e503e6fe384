// Asks the logic of a widget for a frame: its outputs and its drawings.
import { isKey } from '../../../common/plugins/patterns';
import { isRecord } from '../../../common/records';
import type { LogicInput, LogicOutputs } from '../engine/types';
import { _log } from './console';
import { readJson } from './json';
import { BUDGET_OF_SERVICES, BUDZET_PODGLAD, BUDZET_PREPARE, MAX_POLECEN } from './limits';
import { type LogicEntry, state } from './state';
import type { FunctionName } from './thread/messages';
import { ask, type CallResult, type Failed, type Thread } from './thread/thread';

const MOST_OUTPUTS = 200;
const LONGEST_TEXT = 4000;

/** Brings over what the logic has written to its console. */
function _zbierzLogi({ plugin, plik }: LogicEntry, thread: Thread): void {
  const result = ask(thread, { file: plik, name: 'logs', args: [], budget: BUDGET_OF_SERVICES });
  const lines = result.ok ? readJson(result.wynik) : null;
  if (Array.isArray(lines)) for (const line of lines) _log(plugin, String(line));
}

/** Calls a function of the script. `budget` in milliseconds. The page stands still meanwhile. */
function _wywolaj(entry: LogicEntry, name: FunctionName, args: string[], budget: number): CallResult {
  const { thread, plik, blad } = entry;
  if (!thread || blad !== null) return { ok: false, blad: blad ?? 'brak logiki', ms: 0, zaDlugo: false };
  const result = ask(thread, { file: plik, name, args, budget });
  if (state.creatorMode) _zbierzLogi(entry, thread);
  return result;
}

/** Runs `prepare` for the widget clip of that id; later calls find in `f.cache` what it made. */
export function prepare(
  entry: LogicEntry,
  id: string,
  input: LogicInput,
  budget = BUDZET_PREPARE,
): CallResult {
  const result = _wywolaj(entry, 'prepare', [id, JSON.stringify(input)], budget);
  if (!result.ok) _log(entry.plugin, `${entry.plik} prepare: ${result.blad}`, true);
  return result;
}

/** Lets go of what `prepare` made. */
export function forget(entry: LogicEntry, id: string): void {
  _wywolaj(entry, 'drop', [id], BUDGET_OF_SERVICES);
}

function read(
  entry: LogicEntry,
  name: 'frame' | 'draw',
  id: string,
  input: LogicInput,
  budget: number,
): { ok: true; answer: unknown; ms: number } | Failed {
  const result = _wywolaj(entry, name, [id, JSON.stringify(input)], budget);
  if (!result.ok) return result;
  const { wynik, ms } = result;
  const answer = readJson(wynik);
  if (answer !== undefined) return { ok: true, answer, ms };
  return { ok: false, blad: `${name} zwróciło coś, czego nie da się odczytać`, ms, zaDlugo: false };
}

function outputsOf(answer: unknown): LogicOutputs {
  const outputs: LogicOutputs = {};
  for (const [name, value] of Object.entries(isRecord(answer) ? answer : {}).slice(0, MOST_OUTPUTS)) {
    if (!isKey(name)) continue;
    if (typeof value === 'number') outputs[name] = Number.isFinite(value) ? value : 0;
    if (typeof value === 'boolean') outputs[name] = value;
    if (typeof value === 'string') outputs[name] = value.slice(0, LONGEST_TEXT);
  }
  return outputs;
}

/** The values that bindings read as "logic.…". */
export function frame(
  entry: LogicEntry,
  id: string,
  input: LogicInput,
  budget = BUDZET_PODGLAD,
): { ok: true; wartosci: LogicOutputs; ms: number } | Failed {
  const result = read(entry, 'frame', id, input, budget);
  return result.ok ? { ok: true, wartosci: outputsOf(result.answer), ms: result.ms } : result;
}

/** What `execDraw` draws of a logic layer; the commands are as the logic wrote them. */
export function draw(
  entry: LogicEntry,
  id: string,
  input: LogicInput,
  budget = BUDZET_PODGLAD,
): { ok: true; polecenia: unknown[]; ms: number } | Failed {
  const result = read(entry, 'draw', id, input, budget);
  if (!result.ok) return result;
  const commands = Array.isArray(result.answer) ? result.answer.slice(0, MAX_POLECEN) : [];
  return { ok: true, polecenia: commands, ms: result.ms };
}
