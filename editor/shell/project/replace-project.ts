// New and Open: another project takes the place of the open one, which is saved before.
import { runAll } from '../../../desktop/page/run-all';
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { MEGABYTE } from '../../base/values/numbers';
import { Recent } from '../../base/settings/recent';
import { showsError } from '../../base/window/toast';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { filesAreHeld, widgetIsOpen } from './held-files';
import { renderLists } from '../frame/left-panel';
import { loadProjectJson } from './open';
import { saveCurrent, saved, saveInTurn, whyNotSaved } from './save';

/** Less isn't worth a word. */
const SHOWN_FROM_MB = 0.1;

let isRunning = false;
/** Repeated by the notice of a new project, which would hide this one before anybody can read it. */
let savedNotice = '';

/** A second click while a project is being replaced does nothing. */
export async function onlyOnce(flow: () => Promise<unknown>): Promise<void> {
  if (isRunning) return;
  isRunning = true;
  try {
    await flow();
  } finally {
    isRunning = false;
  }
}

/** True when nothing of the open project will be lost, or the user accepts that. */
export async function confirmReplaceProject(
  question: TextKey = 'app.confirmOpenWithoutSave',
): Promise<boolean> {
  savedNotice = '';
  if (filesAreHeld() || widgetIsOpen()) return false;
  await saved();
  if (S.media.length === 0 && S.project.tracks.every((track) => track.clips.length === 0)) return true;
  let whyNot = '';
  const isSaved = S.projectPath && (await saveInTurn().catch((error) => void (whyNot = whyNotSaved(error))));
  if (!isSaved) {
    // All is in its file, which may be somewhere else by now.
    if (S.projectPath && !S.isDirty()) return true;
    const choice = await zx.closeChoice(`${I18N.t(question)}\n${whyNot}`);
    if (choice !== 'save') return choice === 'discard';
    // Failed or cancelled: the project stays open with the work in it.
    if (!(await saveCurrent())) return false;
  }
  savedNotice = `💾 ${I18N.t('app.currentProjectSaved')}\n`;
  U.toast(savedNotice.trimEnd());
  return true;
}

/** `read` answers null when there is nothing to open. */
export async function openProject(
  errorKey: TextKey = 'app.loadError',
  read: typeof zx.openProject = zx.openProject,
): Promise<void> {
  if (!(await confirmReplaceProject())) return;
  try {
    const file = await read();
    if (!file || !(await loadProjectJson(file.json, file.filePath, { errorKey }))) return;
    // What went wrong on the way is still to be read.
    if (!showsError()) U.toast(I18N.t('app.projectLoaded'));
  } catch (error) {
    U.toast(`${I18N.t(errorKey)} ${reason(error)}`, true);
  }
}

async function cleanTemp(): Promise<void> {
  try {
    const { files, bytes } = await zx.tempClean();
    const size = bytes / MEGABYTE;
    const freed = size >= SHOWN_FROM_MB ? ` (${I18N.figures(size.toFixed(1))} MB)` : '';
    U.toast(`${savedNotice}🧹 ${I18N.t('app.newProjectCleaned', { n: files })}${freed}`);
  } catch {
    U.toast(`${savedNotice}🆕 ${I18N.t('app.newProjectCreated')}`);
  }
}

/** True when a new project is open. */
export async function newProjectFlow(): Promise<boolean> {
  if (!(await confirmReplaceProject('app.confirmNewWithoutSave')) || widgetIsOpen()) return false;
  S.newProject();
  S.select([]);
  runAll('new project', [Recent.clear, renderLists, Playback.cleanupUnused]);
  await cleanTemp();
  return true;
}
