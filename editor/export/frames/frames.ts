// Gives every frame of the film the source pictures that belong to its time.
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { hasLostFile } from '../../playback/players';
import { cutOut } from '../../playback/send-to';
import type { Wanted } from '../../playback/wanted';
import { cutsOutPeople } from '../../preview/clip/opaque';
import { Preview } from '../../preview/preview';
import type { Drawable } from '../../preview/types';
import { brokenFilm } from './broken-film';
import { filmsAt } from './in-range';
import { _atFrame, _seekVideo, hasFailed, isStopped } from './players';
import { _preOpenSeq, _seqFrame, _seqUsable } from './seq-path';
import { checkMedia } from './source-watch';
import { state } from '../state';

const MOST_SEEKS = 2;

/**
 * Puts all films on their frames for this time: those with a decoding stream, those with a player, or both. Rejects with
 * a `brokenFilm`.
 */
export async function _prepareFrame(time: number, advance = true, seek = true): Promise<void> {
  const all = filmsAt(time).map((wanted) => ({
    ...wanted,
    isSeq: _seqUsable(wanted.clip, wanted.media),
  }));
  const chosen = all.filter(({ isSeq }) => (isSeq ? advance : seek));
  for (const { clip } of chosen) state._lru.set(clip.id, state._frame);
  const ready = chosen.map(async (wanted) => {
    if (wanted.isSeq && (await _seqFrame(wanted.clip, wanted.media, wanted.t))) return null;
    return (await standAt(wanted)) ? null : wanted;
  });
  if (advance) _preOpenSeq(time);
  const broken = (await Promise.all(ready)).find((wanted) => wanted !== null);
  if (broken) throw brokenFilm(broken);
  if (advance) await Promise.all(openingAt(time));
  // What fails here is tried again when the frame is drawn.
  for (const wanted of chosen) if (!isStopped()) await cutOut(wanted);
}

/** A picture is opened when it's first asked for, and the frames until it is there would lack it. */
function openingAt(time: number): Promise<void>[] {
  const opening: Promise<void>[] = [];
  Preview.forEachVisual(time, (clip) => {
    const media = S.mediaById(clip.mediaId);
    if (media?.type !== 'image' || media.missing) return;
    const { img } = Playback._entryFor(clip, media);
    // One that can't be opened stays empty.
    if (img && !img.complete)
      opening.push(
        img
          .decode()
          .catch(() => {})
          .then(() => checkMedia([media])),
      );
  });
  return opening;
}

/** False when the film can't be played. One that doesn't get to its frame in time is shown as it stands. */
async function standAt(wanted: Wanted): Promise<boolean> {
  for (let i = 0; i < MOST_SEEKS && !isStopped() && !_atFrame(wanted); i++) {
    await _seekVideo(wanted);
    if (hasFailed(wanted)) return isStopped();
  }
  if (!isStopped() && !_atFrame(wanted))
    console.warn(`${wanted.media.name}: klatka ${state._frame + 1} nie stoi na ${wanted.t.toFixed(3)} s`);
  return true;
}

export const _frameUsesBgRemove = (time: number): boolean =>
  filmsAt(time).some(({ clip }) => cutsOutPeople(clip));

/** The picture that `_prepareFrame` has made ready. */
export function getFrame(clip: Clip, media: MediaItem, time: number): Drawable | null {
  if (state._filmless.has(clip.id)) return null;
  const opened = state._seq.get(clip.id)?.source;
  if (opened?.klatka) return opened.obraz();
  const { img, video } = Playback._entryFor(clip, media);
  if (img) return Playback.pictureAt(img, media, Playback.sourceTime(clip, time));
  const copy = state._fast ? state._snap.get(clip.id) : undefined;
  if (copy?.width) return copy;
  return video && !hasLostFile(video) ? video : null;
}
