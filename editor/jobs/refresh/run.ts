// Refreshes a film, or the part that the timeline uses, into a new one.
import { zx } from '../../base/bridge';
import { byId } from '../../base/elements';
import { reason, wasCancelled } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { chosenRange, close } from './dialog';
import { setMode } from './mode';
import { keepSettings } from './settings';
import { state } from './state';
import { swap } from './swap';

const withoutEnding = (name: string): string =>
  Media.typeOf(name) ? name.slice(0, name.lastIndexOf('.')) : name;

const inLibrary = async (path: string): Promise<MediaItem> => {
  const item = S.media.find((one) => one.path === path) ?? (await Media.importPath(path));
  if (!item) throw new Error(path);
  return item;
};

/** The dialog's command. */
export async function apply(): Promise<void> {
  const { _media: media, _mode: running } = state;
  if (!media || running) return;
  const params = keepSettings();
  const range = chosenRange();
  const replaces = byId<HTMLInputElement>('rfReplace').checked;
  const name = `${withoutEnding(media.name || 'film')} — ${I18N.t('refresh.suffix')}`;
  close();

  const { project, projectPath } = S;
  setMode('full');
  state._showBar = () => U.progress.start(`${I18N.t('progress.refresh')} — ${media.name}`, zx.refreshCancel);
  state._showBar();
  try {
    const stretch = range && { start: range.a, duration: range.b - range.a };
    const { out, start } = await zx
      .refresh({
        src: media.path,
        ...stretch,
        params,
        projectPath,
        name,
        sample: false,
      })
      .finally(U.progress.done);
    if (S.project !== project) return U.toast(`🧽 ${I18N.t('refresh.doneFile', { name, file: out })}`);
    const item = await inLibrary(out);
    item.name = name;
    redraw('library');

    if (!replaces) return U.toast(`🧽 ${I18N.t('refresh.done', { name })}`);
    let failure: unknown = null;
    // The new film may begin a little earlier: with a whole picture.
    const held = range && { a: start ?? range.a, b: range.b };
    const { done: n, noisy } = await swap(media, item, held, (error) => (failure = error));
    if (failure) throw failure;
    if (noisy === 0) U.toast(`🧽 ${I18N.t('refresh.doneReplaced', { name, n })}`);
  } catch (error) {
    if (wasCancelled(error)) return U.toast(I18N.t('refresh.cancelled'));
    console.warn('refresh:', error);
    U.toast(I18N.t('refresh.failed', { msg: reason(error) }), true);
  } finally {
    setMode(null);
  }
}
