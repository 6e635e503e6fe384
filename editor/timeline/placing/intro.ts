// Puts a film or a picture before everything else.
import { U } from '../../base/u';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { placeChosen } from './chosen-file';
import { freeLayer } from './free-layer';
import { lengthOf } from './place';
import { addClip } from './track-clips';

export function apply(item: MediaItem): void {
  const duration = lengthOf(item);
  const clip = S.makeClip(item, 0, duration);
  S.edit(() => {
    // Locked tracks too: the film stays in step.
    for (const other of clipsOf(S.project.tracks)) other.start += duration;
    addClip(freeLayer('video', clip, 0, S.project.tracks.length), clip);
  });
  S.select([clip.id]);
  Playback.seek(0);
  U.toast(`🎬 ${I18N.t('bg.introInserted')} ${durShort(duration)}`);
}

const pick = (): Promise<void> =>
  placeChosen((item) => {
    if (item.type === 'audio') U.toast(I18N.t('bg.introMustBeVideoOrImage'), true);
    else apply(item);
  });

export const Intro = { pick };
