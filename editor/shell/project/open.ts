// Opens project files under a progress bar.
import { reason } from '../../base/failure';
import { closeDialog } from '../../base/window/dialogs/dialogs';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { restoreWorkFiles } from '../../jobs/restore';
import { projectName } from '../../model/project-paths';
import type { ModelEvents } from '../../model/state';
import { S } from '../../model/s';
import { Plugins } from '../../plugins/plugins';
import { widgetIsOpen } from './held-files';
import { ProjectFile } from './project-file';
import { pushRecent } from './recent-projects';
import { state } from '../state';
import { undisturbed } from './undisturbed';

interface LoadOptions {
  /** Comes before the reason when the project can't be opened. */
  errorKey?: TextKey;
  /** Shown where there is no path. */
  name?: string;
}

function listen(title: string): () => void {
  const show = ({ i, n, name }: ModelEvents['loadProgress']): void => {
    // The conversion of a film may have taken the panel over.
    if (!U.progress._shown) U.progress.start(title);
    U.progress.block(true);
    U.progress.set((i / n) * 100, I18N.t('progress.loadProjectFile', { i: i + 1, n, name }));
  };
  S.on('loadProgress', show);
  return () => (S._listeners.loadProgress = S._listeners.loadProgress?.filter((f) => f !== show));
}

/** What the parser says of a damaged file helps nobody. */
const whyNotOpened = (error: unknown): string =>
  error instanceof SyntaxError ? I18N.t('state.brokenProject') : reason(error);

/** True when the project is open; otherwise the user has been told why it isn't. Ask `confirmReplaceProject` before. */
export async function loadProjectJson(
  json: string,
  path: string | null,
  { errorKey = 'app.loadError', name = '' }: LoadOptions = {},
): Promise<boolean> {
  // A widget may have been opened while the user was choosing the file.
  if (S._loading || widgetIsOpen()) return false;
  closeDialog('welcomeModal');
  const shown = path ? projectName(path) : name;
  const title = I18N.t('progress.loadProject') + (shown && ` — ${shown}`);
  const stopListening = listen(title);
  try {
    const isFromLater = await undisturbed(title, () => ProjectFile.load(json, path));
    S.projectPath = path;
    state._laterFile = isFromLater ? path : null;
    if (path) pushRecent(path, S.project.name);
    // Those that the project brings along lie beside it.
    await Plugins.reload();
    // May take minutes, in which the user can work already.
    void restoreWorkFiles();
    return true;
  } catch (error) {
    console.warn('load:', error);
    U.toast(`${I18N.t(errorKey)} ${whyNotOpened(error)}`, true);
    return false;
  } finally {
    stopListening();
  }
}
