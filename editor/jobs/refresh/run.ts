// Refreshes a film, or the part that the timeline uses, into a new one.
import type { RefreshParams, RefreshResult } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { byId } from '../../base/window/elements';
import { longJob } from '../../base/window/long-job';
import { reason, wasCancelled } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { chosenRange, close } from './dialog';
import { isSeenThrough, tellMade } from '../transparency';
import { setMode } from './mode';
import { keepSettings } from './settings';
import { state, type Range } from './state';
import { swap } from './swap';

const withoutEnding = (name: string): string =>
  Media.typeOf(name) ? name.slice(0, name.lastIndexOf('.')) : name;

interface Wish {
  media: MediaItem;
  /** The part of the film to refresh; null means the whole. */
  range: Range | null;
  params: RefreshParams;
  /** Of the new film. */
  name: string;
  /** The clips of the old film are to play the new one. */
  replaces: boolean;
}

function render({ media, range, params, name }: Wish): Promise<RefreshResult> {
  const stretch = range && { start: range.a, duration: range.b - range.a };
  const { projectPath } = S;
  return longJob({ title: `${I18N.t('progress.refresh')} — ${media.name}`, host: 'refresh' }, () =>
    zx.refresh({ src: media.path, ...stretch, params, projectPath, name, sample: false }),
  );
}

/** Answers what to tell the user; null when that has happened. */
async function take({ out, start }: RefreshResult, wish: Wish): Promise<string | null> {
  const { media, range, name } = wish;
  const { project } = S;
  // The library may have it since an earlier run.
  const item = await Media.entryOf(out);
  if (S.project !== project) return I18N.t('refresh.doneFile', { name, file: out });
  if (!item) throw new Error(out);
  item.name = name;
  redraw('library');
  if (!wish.replaces) return I18N.t('refresh.done', { name });

  let failure: unknown = null;
  // The new film may begin a little earlier: with a whole picture.
  const held = range && { a: start ?? range.a, b: range.b };
  const { done: n, noisy } = await swap(media, item, held, (error) => (failure = error));
  if (failure) throw failure;
  return noisy > 0 ? null : I18N.t('refresh.doneReplaced', { name, n });
}

/** The dialog's command. */
export async function apply(): Promise<void> {
  const { _media: media, _mode: running } = state;
  if (!media || running) return;
  const wish: Wish = {
    media,
    range: chosenRange(),
    params: keepSettings(),
    name: `${withoutEnding(media.name || 'film')} — ${I18N.t('refresh.suffix')}`,
    replaces: byId<HTMLInputElement>('rfReplace').checked,
  };
  close();
  setMode('full');
  const { project } = S;
  try {
    const film = await render(wish);
    const isElsewhere = S.project !== project;
    const text = isElsewhere
      ? I18N.t('refresh.doneFile', { name: wish.name, file: film.out })
      : await take(film, wish);
    if (text) tellMade(`🧽 ${text}`, isSeenThrough(media));
  } catch (error) {
    if (wasCancelled(error)) return U.toast(I18N.t('refresh.cancelled'));
    console.warn('refresh:', error);
    U.toast(I18N.t('refresh.failed', { msg: reason(error) }), true);
  } finally {
    setMode(null);
  }
}
