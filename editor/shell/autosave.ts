// Keeps unsaved work in the host's recovery file, and offers it at the next start after a crash.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { loadProjectJson } from './open';
import { ProjectFile } from './project-file';
import { projectTitle } from './project-settings';
import { state } from './state';

/** After the last of several edits or imports. */
const SOON_MS = 1500;

/** Writes only what no file holds yet. Never rejects. */
export async function autosaveTick(): Promise<void> {
  // Half a project must not pass for unsaved work.
  if (S._loading || !S.isDirty()) return;
  // not built yet: rests while a plugin widget is edited
  const signature = S.contentSig();
  if (signature === state._autosavedSig) return;
  const before = state._autosavedSig;
  // Set before the answer: a save that ends meanwhile knows better.
  state._autosavedSig = signature;
  let isWritten = false;
  try {
    isWritten = await zx.recoverySave(ProjectFile.serialize(), S.projectPath, S.project.name);
  } catch (error) {
    console.warn('autosave:', error);
  }
  if (!isWritten && state._autosavedSig === signature) state._autosavedSig = before;
}

export function autosaveSoon(): void {
  clearTimeout(state._autosaveT);
  state._autosaveT = setTimeout(() => void autosaveTick(), SOON_MS);
}

export function initAutosave(): void {
  setInterval(() => void autosaveTick(), state.AUTOSAVE_MS);
}

export const clearRecovery = async (): Promise<void> => void (await zx.recoveryClear().catch(() => {}));

export async function checkRecovery(): Promise<void> {
  const found = await zx.recoveryGet().catch(() => null);
  if (!found?.json) return;
  const name = projectTitle(found);
  const date = found.savedAt ? new Date(found.savedAt).toLocaleString() : '';
  if (!(await U.confirm(I18N.t('app.recoverQuestion', { name, date })))) return clearRecovery();
  if (!(await loadProjectJson(found.json, found.projectPath, { name }))) return;
  // Still unsaved: closing asks, and the recovery file is written again.
  S._savedSig = '';
  state._autosavedSig = '';
  U.toast(`♻ ${I18N.t('app.recovered')}`);
}
