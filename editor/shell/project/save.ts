// Saves the project, with all that belongs to it in its folder.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { takeTyped } from '../../base/window/elements';
import { U } from '../../base/u';
import { fileName } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import { isSame } from '../../model/texts';
import { PWidgetEditor } from '../../plugins/maker/maker';
import { autosaveSoon, autosaveTick, clearRecovery } from './autosave';
import { _embedPlugins } from './embed-plugins';
import { gatherMedia } from './gather-media';
import { ProjectFile } from './project-file';
import { showTitle } from './project-settings';
import { _captureThumb, pushRecent } from './recent-projects';
import { state } from '../state';

/** What was edited since `signature` was taken stays unsaved. */
async function _afterSaved(signature = S.contentSig()): Promise<void> {
  S._savedSig = signature;
  state._autosavedSig = signature;
  await clearRecovery();
  autosaveSoon();
}

/**
 * All that follows the first writing of the file, which holds what `written` is the signature of. Rejects when the file
 * doesn't hold the project as it is now.
 */
async function _poZapisie(path: string, written: readonly string[]): Promise<void> {
  const poprzedni = S.projectPath;
  S.projectPath = path;
  state._laterFile = null;
  S.project.name = projectName(path) || S.project.name;
  showTitle();
  if (path === poprzedni) await _afterSaved(written);
  else {
    // A crash from here on must bring the work back to its new place.
    state._autosavedSig = [];
    await autosaveTick();
  }
  if (await gatherMedia({ poprzedni })) await autosaveTick();
  await _embedPlugins(path);
  const signature = S.contentSig();
  if (!isSame(signature, written)) await zx.saveProject(path, ProjectFile.serialize());
  pushRecent(path, S.project.name, _captureThumb());
  await _afterSaved(signature);
}

/** Whether the file keeps what others have put there; the user then picks another place. */
async function isLeftToOthers(path: string | null): Promise<boolean> {
  if (!path) return false;
  const isLater = path === state._laterFile;
  if (!isLater && !(await zx.projectChanged(path))) return false;
  const question = isLater ? 'app.projectFromLater' : 'app.projectChanged';
  return zx.decide(
    I18N.t(question, { name: fileName(path) }),
    I18N.t('app.saveElsewhere'),
    I18N.t('app.replaceProject'),
  );
}

/** The path of the saved file; null when the user cancelled. */
async function save(askWhere: boolean): Promise<string | null> {
  // Half a project must not replace anything.
  if (S._loading) return null;
  try {
    const askFirst = askWhere || (await isLeftToOthers(S.projectPath));
    const saving = zx.saveProject(askFirst ? null : S.projectPath, ProjectFile.serialize());
    // Made while the host writes.
    const signature = S.contentSig();
    const path = await saving;
    if (path) await _poZapisie(path, signature);
    return path;
  } catch (error) {
    console.warn('save:', error);
    // The file may name media that have moved since.
    await autosaveTick();
    throw error;
  }
}

let last: Promise<unknown> = Promise.resolve();

/** Settles when no save is running: until then the project's file may name media that have moved. */
export const saved = (): Promise<unknown> => last;

/** One after another: the second then knows the place that the first one was given. */
export function saveInTurn(askWhere = false): Promise<string | null> {
  takeTyped();
  const done = last.then(() => save(askWhere));
  last = done.catch(() => {});
  return done;
}

export const whyNotSaved = (error: unknown): string => `${I18N.t('app.saveError')} ${reason(error)}`;

/** Null also when it failed, which the user has then been told. */
const saveOrTell = (askWhere: boolean): Promise<string | null> =>
  saveInTurn(askWhere).catch((error: unknown) => {
    U.toast(whyNotSaved(error), true);
    return null;
  });

/** The commands Save and Save as; true when the project, or the widget that is being made, was saved. */
export async function saveProject(saveAs = false): Promise<boolean> {
  if (PWidgetEditor.active) return PWidgetEditor.save();
  const path = await saveOrTell(saveAs);
  if (path) U.toast(`${I18N.t('app.projectSaved')} ${path}\n${state._gathered}`.trimEnd());
  return path !== null;
}

/** Without a notice when it succeeds; asks for a place only when the project has none. */
export const saveCurrent = async (): Promise<boolean> => (await saveOrTell(false)) !== null;
