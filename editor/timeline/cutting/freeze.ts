// Holds the picture at the playhead for a while.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { inAfter } from '../../model/clips/clip-span';
import { noAnimation, noTransition } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { MASK_FIELD } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { QUICK } from '../../preview/motion/motion';
import { Preview } from '../../preview/preview';
import { _splitClipAt } from './cut';
import { keepFollowing } from '../placing/following';
import { _targets, sayWhyNot } from '../edits/groups';
import { straddles } from '../placing/overlap';
import { insertTogether } from '../placing/together';
import { pieceOf } from '../placing/track-clips';

/** Seconds. */
const FREEZE_LENGTH = 2;

/** Motion effects that run once, from the clip's start: a still would begin them anew. */
const ONCE = [...QUICK, 'kenburns'];

/** The clip as it looks at this moment of its time. */
function stillAt(clip: Clip, time: number): Clip {
  const still = pieceOf(clip, {
    start: clip.start + time,
    duration: FREEZE_LENGTH,
    in: inAfter(clip, time),
    freeze: true,
    transition: noTransition(),
    kf: {},
    videoFade: { in: 0, out: 0 },
    animIn: noAnimation(),
    animOut: noAnimation(),
  });
  Object.assign(still.audio, { fadeIn: 0, fadeOut: 0 });
  for (const property of KF.props)
    still.transform[property] = KF.value(clip, property, time, clip.transform[property]);
  if (ONCE.includes(clip.fx.type)) {
    // As the piece before it will end: Ken Burns takes the whole of each piece.
    const { dx, dy, scale } = Preview._fxState({ ...clip, duration: time }, clip.start + time);
    still.transform.x += dx;
    still.transform.y += dy;
    still.transform.scale *= scale;
    still.fx.type = 'none';
  }
  for (const [property, field] of Object.entries(MASK_FIELD)) {
    if (KF.has(clip, property)) Object.assign(still.mask, { [field]: KF.value(clip, property, time, 0) });
  }
  keepFollowing(still, clip.start);
  return still;
}

/** Cuts the video under the playhead, puts its frame between and moves the rest of that track; other tracks stay. */
export function freezeFrame(): void {
  const time = Playback.editTime();
  const target = _targets().find(
    ({ clip }) =>
      !S.isCompound(clip) &&
      !clip.audioOnly &&
      straddles(clip, time) &&
      S.mediaById(clip.mediaId)?.type === 'video',
  );
  if (!target) return sayWhyNot('tl.setPlayheadOnVideoClip');
  const { clip, track } = target;
  const still = stillAt(clip, time - clip.start);
  S.edit(() => {
    _splitClipAt(clip, track, time);
    insertTogether([{ clip: still, track }], time);
  });
  S.select([still.id]);
  U.toast(I18N.t('tl.frozeFrame'));
}
