// Goes on with a copy when a film breaks down in the middle of an export, because its file is damaged.
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { hasWorkFile } from '../../model/clips/clip-span';
import { Playback } from '../../playback/playback';
import { state } from '../state';
import type { SourceWatch } from './source-watch';
import type { Wanted } from '../../playback/wanted';

type BrokenFilm = Error & { film?: Wanted };

/** Its text is for the user, in case there is no copy either. */
export const brokenFilm = (film: Wanted): BrokenFilm =>
  Object.assign(new Error(I18N.t('export.sourceDamaged', { name: film.media.name })), { film });

/** Resolves when the film that failed can be asked for the same frame again; every other failure is thrown on. */
export async function replaceBroken(error: BrokenFilm, sources: SourceWatch): Promise<void> {
  const { film } = error;
  if (!film) throw error;
  // One that is gone looks damaged too.
  await sources.check();
  if (await sources.wasSilent()) return;
  if (hasWorkFile(film.clip) || !(await Media.convertBroken(film.media, true))) throw error;
  Playback.forgetMedia(film.media.id);
  // The copy can be decoded again.
  state._seqFailed.delete(film.clip.id);
}
