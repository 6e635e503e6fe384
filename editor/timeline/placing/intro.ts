// Puts a film or a picture before everything else.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { placeChosen } from './chosen-file';
import { lengthOf } from './place';
import { addClip } from './track-clips';

/** The first one where the intro is seen, else a new one. */
function pictureTrack(): TimelineTrack {
  const { tracks } = S.project;
  const present = tracks.find((track) => track.type === 'video' && S.takesClips(track) && !track.hidden);
  if (present) return present;
  const track = S.nextTrack('video');
  tracks.unshift(track);
  return track;
}

function apply(item: MediaItem): void {
  const duration = lengthOf(item);
  S.beginChange();
  // Locked tracks too: the film stays in step.
  for (const { clips } of S.project.tracks) for (const clip of clips) clip.start += duration;
  const clip = S.makeClip(item, 0, duration);
  addClip(pictureTrack(), clip);
  S.commitAfter();
  S.select([clip.id]);
  Playback.seek(0);
  U.toast(`🎬 ${I18N.t('bg.introInserted')} ${U.durShort(duration)}`);
}

const pick = (): Promise<void> =>
  placeChosen((item) => {
    if (item.type === 'audio') U.toast(I18N.t('bg.introMustBeVideoOrImage'), true);
    else apply(item);
  });

export const Intro = { pick, apply };
