// Puts a film or a picture before everything else.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { placeChosen } from './chosen-file';
import { freeLayer } from './free-layer';
import { lengthOf } from './place';
import { addClip } from './track-clips';

function apply(item: MediaItem): void {
  const duration = lengthOf(item);
  S.beginChange();
  // Locked tracks too: the film stays in step.
  for (const { clips } of S.project.tracks) for (const clip of clips) clip.start += duration;
  const clip = S.makeClip(item, 0, duration);
  addClip(freeLayer('video', clip, 0, S.project.tracks.length), clip);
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
