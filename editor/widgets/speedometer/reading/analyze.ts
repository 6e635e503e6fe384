// Reads the film under a speedometer, and keeps what was read.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { deepClone } from '../../../base/values/deep-clone';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { Media } from '../../../media/media';
import { fileSize } from '../../../model/clips/clips';
import { S } from '../../../model/s';
import { Playback } from '../../../playback/playback';
import { watchCuts } from '../../../timeline/placing/pieces';
import type { WidgetClip } from '../../core/types';
import { readingOf, settingsOf } from '../settings';
import { state } from '../state';
import { fullVariant } from '../values/film-clips';
import { isOfOther } from '../values/speedos';
import { wholeFilm } from './plan';
import { changedIn, sourcesOf } from './ranges';
import { type Found, type Order, readFilm } from './read-film';
import { store } from './store';

/**
 * Always returns false, so that a caller can tell the user and give up in one statement.
 */
const refuse = (text: TextKey, values?: Record<string, string>): false => {
  U.toast(I18N.t(text, values), true);
  return false;
};

/** The user is told why there are no readings. */
async function readOrTell(order: Order): Promise<Found> {
  // Waits for a running export before it pauses playback and starts to read.
  await Media.exportEnded();
  Playback.pause();
  const found = await readFilm(order);
  // A failure is told with its message. The notice about cancelling is for a whole reading that
  // ended empty; a partial one ends quietly.
  if (found.failure !== null) refuse('widget.failed', { msg: found.failure });
  else if (found.results.length === 0 && !order.isPartial) U.toast(I18N.t('widget.cancelled'));
  return found;
}

/** With `partial` only the dirty stretches are read anew. True when readings were stored. */
export async function analyze(clip: WidgetClip, { partial = false } = {}): Promise<boolean> {
  const read = readingOf(clip.text.widget);
  if (!read) return false;
  if (state._busy) return refuse('widget.busy');
  const media = S.mediaById(read.mediaId);
  const sources = sourcesOf(clip, read);
  if (!media || sources.length === 0) return refuse('widget.err.noVideo');
  if (media.missing) return refuse('media.fileMissing', { name: media.name });

  // `partial` is only a wish: with no earlier readings, nothing dirty, or a reading of another
  // film, the whole film is read.
  const isPartial = partial && read.segs.length > 0 && read.dirty.length > 0 && !isOfOther(read);
  const changed = isPartial ? changedIn(sources, read) : null;
  const stretches = sources.map(({ stretch }) => stretch);
  // Null means a whole reading, while an empty list means that a partial one found nothing to do;
  // `??` keeps the two apart. Jobs and sources are matched by index, so wholeFilm must keep the
  // order of the stretches.
  const jobs =
    changed ??
    wholeFilm(stretches, settingsOf(clip.text.widget).rate).map((job, i) => ({ ...sources[i], ...job }));
  if (jobs.length === 0) {
    // Nothing is left to read, so the stretches stop counting as dirty, but no readings were
    // stored and the answer is false.
    read.dirty = [];
    return false;
  }
  // The reading is copied, so that changes to the clip's own during the long wait don't alter the
  // order.
  const order = {
    clip,
    pieces: watchCuts([clip]),
    read: deepClone(read),
    bytes: fileSize(media.id),
    variant: fullVariant(read),
    media,
    jobs,
    isPartial: changed !== null,
  };
  // Set before the first await, so a second call meanwhile is refused by the check above.
  state._busy = clip.id;
  state._cancel = false;
  try {
    const found = await Media.beforeEdit(readOrTell(order));
    // No result at all counts as nothing found: store is not called, and the earlier readings
    // stay.
    return !!found?.results.length && store(order, found);
  } finally {
    // Also runs when reading throws; otherwise each later call would be refused as busy.
    state._busy = null;
    redraw('panel');
  }
}
