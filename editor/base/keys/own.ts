// The combinations that the user adds to commands, beside the default ones.
import { settings } from '../settings/settings';
import { storedJson } from '../settings/stored-json';
import { commandById, state } from './state';

type Added =
  | { ok: true }
  | { ok: false; why: 'empty' | 'reserved' | 'dup' | 'limit' }
  /** `other` is the command that has the combination. */
  | { ok: false; why: 'conflict'; other: string };

const isAllowed = (combination: unknown): combination is string =>
  typeof combination === 'string' && combination !== '' && !state.RESERVED.includes(combination);

/** Default combinations win over own ones, earlier commands over later ones. */
function rebuild(): void {
  state.commands.clear();
  const defaults = [...state.byId.keys()].map((id) => [id, commandById(id)?.def ?? []] as const);
  for (const [id, combinations] of [...defaults, ...state.custom])
    for (const combination of combinations)
      if (!state.commands.has(combination)) state.commands.set(combination, id);
}

export function load(): void {
  state.custom.clear();
  for (const [id, combinations] of Object.entries(storedJson(state.STORAGE_KEY) ?? {})) {
    if (!commandById(id) || !Array.isArray(combinations)) continue;
    const own = combinations.filter(isAllowed).slice(0, state.MAX_CUSTOM);
    if (own.length > 0) state.custom.set(id, own);
  }
  rebuild();
}

function save(): void {
  settings.setItem(state.STORAGE_KEY, JSON.stringify(Object.fromEntries(state.custom)));
}

/** The id of the command that the combination runs. */
export const match = (combination: string): string | undefined => state.commands.get(combination);

export function addCustom(id: string, combination: string | null): Added {
  if (!commandById(id) || !combination) return { ok: false, why: 'empty' };
  if (state.RESERVED.includes(combination)) return { ok: false, why: 'reserved' };
  const other = match(combination);
  if (other === id) return { ok: false, why: 'dup' };
  if (other) return { ok: false, why: 'conflict', other };
  const own = state.custom.get(id) ?? [];
  if (own.length >= state.MAX_CUSTOM) return { ok: false, why: 'limit' };
  state.custom.set(id, [...own, combination]);
  save();
  rebuild();
  return { ok: true };
}

export function removeCustom(id: string, combination: string): void {
  const left = (state.custom.get(id) ?? []).filter((own) => own !== combination);
  if (left.length > 0) state.custom.set(id, left);
  else state.custom.delete(id);
  save();
  rebuild();
}

export function resetCustom(): void {
  state.custom.clear();
  save();
  rebuild();
}
