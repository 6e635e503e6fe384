// Puts the sound of videos on tracks of its own.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { noTransition } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { freeLayer } from '../placing/free-layer';
import { _targets, sayWhyNot } from './groups';
import { addClip, pieceOf } from '../placing/track-clips';

export const canDetach = (clip: Clip): boolean => {
  const media = S.mediaById(clip.mediaId);
  const isSilent = clip.detached || clip.freeze;
  return media?.type === 'video' && media.hasAudio && !isSilent && !clip.audioOnly && !S.isCompound(clip);
};

/** On a track of its own, a muted one when nobody heard the sound before; the caller holds the edit. */
export function addSoundOf({ clip, track: { muted } }: ClipEntry): Clip {
  const sound = pieceOf(clip, { audioOnly: true, transition: noTransition(), kf: {} });
  addClip(freeLayer('audio', sound, 0, S.project.tracks.length, { muted, hidden: false }), sound);
  return sound;
}

export function detachAudio(): void {
  const films = _targets().filter(({ clip }) => canDetach(clip));
  if (films.length === 0) return sayWhyNot('tl.selectVideoClipWithAudio');
  const sounds = S.edit(() =>
    films.map((film) => {
      const { id } = addSoundOf(film);
      film.clip.detached = true;
      return id;
    }),
  );
  S.select(sounds);
  U.toast(I18N.t('tl.audioDetached'));
}
