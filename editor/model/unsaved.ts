// Knows whether the project has changes that aren't saved.
import { film } from './aside';
import { state } from './state';

/** Equal texts mean equal content; where the user looks and what is selected isn't content. */
export function contentSig(): string {
  const m = state.media.map(({ id, path, name, type, duration, sfxId }) => [
    id,
    path,
    name,
    type,
    duration,
    sfxId || 0,
  ]);
  try {
    return JSON.stringify({ p: film(), m });
  } catch {
    // Counts as changed.
    return String(Date.now());
  }
}

export function markSaved(): void {
  state._savedSig = contentSig();
}

export const isDirty = (): boolean => contentSig() !== state._savedSig;
