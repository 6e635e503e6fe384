// The one place where clips get another speed: each goes on showing the same stretch of its source.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { StabFx } from '../../jobs/stab-fx';
import { sourceLength } from '../../jobs/work-files';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { step } from '../kit/gesture';
import { _siblings } from '../kit/subject';

/** Pictures and frozen frames last as long as before. */
const isStill = (clip: Clip, media = S.mediaById(clip.mediaId)): boolean =>
  clip.freeze || (!S.isCompound(clip) && (!media || media.type === 'image'));

/** Also for the other selected clips of its kind. */
export function _setSpeed(clip: Clip, _media: MediaItem | undefined, speed: number): void {
  const isLocked = S.findClip(clip.id)?.track.locked !== false;
  const clips = [...(isLocked ? [] : [clip]), ..._siblings(clip)];
  if (clips.length === 0) return U.toast(I18N.t('tl.trackLocked'));
  step(() => {
    for (const changed of clips) {
      const span = sourceLength(changed);
      changed.speed = speed;
      if (!isStill(changed)) changed.duration = span / speed;
    }
  });
  redraw('panel', 'timeline');
  Playback.refreshGains();
  StabFx.speedChanged(clips).catch((error: unknown) => console.warn('speedChanged:', error));
}
