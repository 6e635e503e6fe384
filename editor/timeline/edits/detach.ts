// Puts the sound of videos on tracks of its own.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { noTransition } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { freeLayer } from '../placing/free-layer';
import { _targets, sayWhyNot } from './groups';
import { addClip, pieceOf } from '../placing/track-clips';

export const canDetach = (clip: Clip): boolean => {
  const media = S.mediaById(clip.mediaId);
  const isSilent = clip.detached || clip.freeze;
  return media?.type === 'video' && media.hasAudio && !isSilent && !clip.audioOnly && !S.isCompound(clip);
};

/** On a track of its own; the caller holds the edit. */
export function addSoundOf(clip: Clip): Clip {
  const sound = pieceOf(clip, { audioOnly: true, transition: noTransition(), kf: {} });
  addClip(freeLayer('audio', sound, 0, S.project.tracks.length), sound);
  return sound;
}

export function detachAudio(): void {
  const clips = _targets()
    .map(({ clip }) => clip)
    .filter(canDetach);
  if (clips.length === 0) return sayWhyNot('tl.selectVideoClipWithAudio');
  const sounds = S.edit(() =>
    clips.map((clip) => {
      const { id } = addSoundOf(clip);
      clip.detached = true;
      return id;
    }),
  );
  S.select(sounds);
  U.toast(I18N.t('tl.audioDetached'));
}
