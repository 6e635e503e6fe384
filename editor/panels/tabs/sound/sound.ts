// The audio tab: all that can be done to what a clip lets hear.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { hasSound } from '../../../media/kinds';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { detachAudio } from '../../../timeline/edits/detach';
import { step } from '../../kit/gesture';
import { _section } from '../../kit/section';
import { _btnRow } from '../../kit/simple';
import { percent, seconds } from '../formats';
import { isSound, type PanelTab, type Shown } from '../tab';
import { hear, soundSlider } from './fields';
import { effects, filters } from './filters';
import { loudness, sync } from './loudness';
import { noise } from './noise';

const note = (section: HTMLElement, text: TextKey): void => section.append(textEl('p', 'hint', I18N.t(text)));

function volume(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🔊 ${I18N.t('propSection.volume')}`, 'Głośność');
  const set = (value: number): void => void (clip.volume = value);
  soundSlider(section, 'prop.volume', [0, 3, 0.01], () => clip.volume, set, percent);
  note(section, 'propHint.volumeDragHint');
  if (S.isCompound(clip)) note(section, 'propHint.compoundVolumeExplain');
}

function fades(box: HTMLElement, { audio }: Clip): void {
  const section = _section(box, `🎚️ ${I18N.t('propSection.fadeAudio')}`, 'Fade in / Fade out');
  const fade = (label: TextKey, field: 'fadeIn' | 'fadeOut'): void =>
    soundSlider(
      section,
      label,
      [0, 8, 0.05],
      () => audio[field],
      (value) => (audio[field] = value),
      seconds,
    );
  fade('prop.fadeIn', 'fadeIn');
  fade('prop.fadeOut', 'fadeOut');
  note(section, 'propHint.audioFadeExplain');
}

function detaching(box: HTMLElement, { clip, media }: Shown): void {
  if (media?.type !== 'video' || !media.hasAudio || clip.audioOnly) return;
  const section = _section(box, `✂️ ${I18N.t('propSection.detach')}`, 'Rozdzielanie');
  if (!clip.detached) {
    _btnRow(section, [[I18N.t('prop.btn.detachAudioFromVideo'), detachAudio, 'accent']]);
    return note(section, 'propHint.detachExplain');
  }
  note(section, 'propHint.audioDetached');
  const restore = (): void => {
    step(() => (clip.detached = false));
    redraw('panel');
    hear();
  };
  _btnRow(section, [[I18N.t('prop.btn.restoreAudioInClip'), restore]]);
}

export const soundTab: PanelTab = {
  id: 'audio',
  caption(shown) {
    const { clip, media } = shown;
    if (['text', 'bg', 'pwidget'].includes(clip.type)) return null;
    return isSound(shown) || hasSound(media) || S.isCompound(clip) ? 'propTab.audio' : null;
  },
  build(box, shown) {
    const { clip } = shown;
    volume(box, clip);
    if (S.isCompound(clip)) return;
    fades(box, clip);
    detaching(box, shown);
    noise(box, shown);
    filters(box, clip);
    effects(box, clip);
    sync(box);
    loudness(box, clip);
  },
};
