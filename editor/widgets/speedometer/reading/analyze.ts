// Reads the film under a speedometer, and keeps what was read.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { deepClone } from '../../../base/values/deep-clone';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { Media } from '../../../media/media';
import { playedFile } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import { Playback } from '../../../playback/playback';
import { watchCuts } from '../../../timeline/placing/pieces';
import type { WidgetClip } from '../../core/types';
import { WHOLE_FILM } from '../region/region';
import { readingOf, settingsOf } from '../settings';
import { state } from '../state';
import { _variant, playingClips } from '../values/film-clips';
import { changedParts, wholeFilm } from './plan';
import { fileToRead, srcRanges } from './ranges';
import { type Found, type Order, readFilm } from './read-film';
import { store } from './store';

const refuse = (text: TextKey, values?: Record<string, string>): false => {
  U.toast(I18N.t(text, values), true);
  return false;
};

/** The user is told why there are no readings. */
async function readOrTell(order: Order): Promise<Found> {
  await Media.exportEnded();
  Playback.pause();
  const found = await readFilm(order);
  if (found.failure !== null) refuse('widget.failed', { msg: found.failure });
  else if (found.results.length === 0 && !order.isPartial) U.toast(I18N.t('widget.cancelled'));
  return found;
}

/** With `partial` only the dirty stretches are read anew. True when readings were stored. */
export async function analyze(clip: WidgetClip, { partial = false } = {}): Promise<boolean> {
  const read = readingOf(clip.text.widget);
  if (!read) return false;
  if (state._busy) return refuse('widget.busy');
  const file = fileToRead(clip, read);
  const media = S.mediaById(file.mediaId);
  const stretches = srcRanges(clip, file);
  if (!media || stretches.length === 0) return refuse('widget.err.noVideo');
  if (media.missing) return refuse('media.fileMissing', { name: media.name });

  const isPartial = partial && file === read && read.segs.length > 0 && read.dirty.length > 0;
  const jobs = isPartial ? changedParts(read) : wholeFilm(stretches, settingsOf(clip.text.widget).rate);
  if (jobs.length === 0) {
    read.dirty = [];
    return false;
  }
  const [{ clip: film }] = playingClips(file);
  const order = {
    clip,
    pieces: watchCuts([clip]),
    read: deepClone(read),
    variant: _variant(film),
    media,
    path: playedFile(film, media),
    jobs,
    isPartial,
    outdated: file === read ? read.dirty : [WHOLE_FILM],
  };
  state._busy = clip.id;
  state._cancel = false;
  try {
    const found = await Media.beforeEdit(readOrTell(order));
    return !!found?.results.length && store(order, found);
  } finally {
    state._busy = null;
    redraw('panel');
  }
}
