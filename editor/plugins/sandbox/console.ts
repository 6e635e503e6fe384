// The console of the plugins that are being written here, and how their logic is called.
import { readJson } from './json';
import { BUDGET_OF_SERVICES } from './limits';
import { type LogicEntry, state } from './state';
import type { FunctionName } from './thread/messages';
import { ask, type CallResult } from './thread/thread';

const MOST_LINES = 300;
const LONGEST = 600;

export function _log(plugin: string, text: string, isError = false): void {
  state.logi.push({ czas: Date.now(), plugin, tekst: text.slice(0, LONGEST), blad: isError });
  state.logi.splice(0, state.logi.length - MOST_LINES);
  for (const follow of state.onLine) follow();
}

/** `budget` in milliseconds. The page stands still meanwhile. */
export function _wywolaj(
  { thread, plik, blad }: LogicEntry,
  name: FunctionName,
  args: string[],
  budget: number,
): CallResult {
  if (!thread || blad !== null) return { ok: false, blad: blad ?? 'brak logiki', ms: 0, zaDlugo: false };
  return ask(thread, { file: plik, name, args, budget });
}

/** Fetches what the logic has written to its console. */
export function _zbierzLogi(entry: LogicEntry): void {
  if (!state.creatorMode) return;
  const result = _wywolaj(entry, 'logs', [], BUDGET_OF_SERVICES);
  const lines = result.ok ? readJson(result.wynik) : null;
  if (Array.isArray(lines)) for (const line of lines) _log(entry.plugin, String(line));
}
