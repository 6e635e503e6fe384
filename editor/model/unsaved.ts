// Knows whether the project has changes that aren't saved.
import { film } from './aside';
import { state } from './state';
import { isSame, toTexts } from './texts';

/** Where the user looks and what is selected isn't content, nor where the file of a built-in sound lies for now. */
export function contentSig(): readonly string[] {
  const m = state.media.map(({ id, path, name, type, duration, sfxId }) => [
    id,
    sfxId ? '' : path,
    name,
    type,
    duration,
    sfxId || 0,
  ]);
  try {
    return [JSON.stringify(m), ...toTexts(film())];
  } catch {
    // Counts as changed.
    return [String(Date.now())];
  }
}

export function markSaved(): void {
  state._savedSig = contentSig();
}

export const isDirty = (): boolean => !isSame(contentSig(), state._savedSig);

/** For a change that isn't the user's: a saved project has nothing to save afterwards either. */
export function keepSaved(change: () => void): void {
  const wasSaved = !isDirty();
  change();
  if (wasSaved) markSaved();
}
