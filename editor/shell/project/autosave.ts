// Keeps unsaved work in the host's recovery file, and offers it at the next start after a crash.
import type { RecoveryFile } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { showsError } from '../../base/window/toast';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { isSame } from '../../model/texts';
import { Timeline } from '../../timeline/timeline';
import { loadProjectJson } from './open';
import { ProjectFile } from './project-file';
import { projectTitle } from './project-settings';
import { dateAndTime } from './relative-date';
import { state } from '../state';

/** A single failure may pass. */
const TOLD_FAILURE = 2;

/** After the first of several edits or imports: who works without a pause has no less to lose. */
const SOON_MS = 1500;

/** Writes only what no file holds yet. Never rejects. */
export async function autosaveTick(): Promise<void> {
  // Half a project must not pass for unsaved work.
  if (S._loading || state._isOffering) return;
  const signature = S.contentSig();
  if (isSame(signature, S._savedSig) || isSame(signature, state._autosavedSig)) return;
  const before = state._autosavedSig;
  // Set before the answer: a save that ends meanwhile knows better.
  state._autosavedSig = signature;
  let isWritten: boolean | null = false;
  try {
    isWritten = await zx.recoverySave(ProjectFile.serialize(false), S.projectPath, S.film().name);
  } catch (error) {
    console.warn('autosave:', error);
  }
  // Overtaken by a save, which knows what is still unsaved, or by the user, who has given it up.
  if (isWritten === null) return;
  if (!isWritten && state._autosavedSig === signature) state._autosavedSig = before;
  state._autosaveFailures = isWritten ? 0 : state._autosaveFailures + 1;
  if (state._autosaveFailures === TOLD_FAILURE) U.toast(I18N.t('app.autosaveFailed'), true);
}

export function autosaveSoon(): void {
  state._autosaveT ??= setTimeout(() => {
    state._autosaveT = undefined;
    // A clip in the user's hand may lie over others, which would count as dropped there.
    if (Timeline.dragged.size === 0) void autosaveTick();
    else autosaveSoon();
  }, SOON_MS);
}

export function initAutosave(): void {
  setInterval(() => void autosaveTick(), state.AUTOSAVE_MS);
  // What is typed raises no "change" before its field is left, which may take minutes.
  addEventListener('input', autosaveSoon);
}

export const clearRecovery = async (): Promise<void> => void (await zx.recoveryClear().catch(() => {}));

/** The user gives up what isn't saved. */
export function dropUnsaved(): Promise<void> {
  // Or the next look for changes would bring it back.
  state._autosavedSig = S.contentSig();
  return clearRecovery();
}

/** What the last run left, if the user wants it. */
async function askForLost(): Promise<RecoveryFile | null> {
  const found = await zx.recoveryGet().catch(() => null);
  if (!found?.json) return null;
  const name = projectTitle(found.name, found.projectPath);
  const date = found.savedAt ? dateAndTime(found.savedAt) : '';
  const question = I18N.t('app.recoverQuestion', { name, date });
  if (await zx.decide(question, I18N.t('app.restore'), I18N.t('app.discard'))) return { ...found, name };
  await zx.recoveryClear();
  return null;
}

export async function checkRecovery(): Promise<void> {
  state._isOffering = true;
  const found = await askForLost().finally(() => (state._isOffering = false));
  if (!found) return;
  if (!(await loadProjectJson(found.json, found.projectPath, found))) {
    // The next edit would take its place.
    await zx.recoverySetAside();
    return;
  }
  // Still unsaved: closing asks, and the recovery file is written again.
  S._savedSig = [];
  state._autosavedSig = [];
  // What went wrong on the way is still to be read.
  if (!showsError()) U.toast(`♻ ${I18N.t('app.recovered')}`);
}
