// The console of the plugins that are being written here.
import { state } from './state';

const MOST_LINES = 300;
const LONGEST = 600;

export function _log(plugin: string, text: string, isError = false): void {
  state.logi.push({ czas: Date.now(), plugin, tekst: text.slice(0, LONGEST), blad: isError });
  state.logi.splice(0, state.logi.length - MOST_LINES);
  for (const follow of state.onLine) follow();
}
