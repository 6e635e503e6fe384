// The effects tab of titles and stickers: what the picture tab offers, in a shorter form.
import { I18N } from '../../../i18n/i18n';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { chips } from '../picture/chips';
import { correctionFields } from '../picture/correction';
import { effectControls } from '../picture/effects';
import { following } from '../picture/following';
import { fadeFields } from '../picture/light';
import type { PanelTab } from '../tab';

export const textEffectsTab: PanelTab = {
  // Whoever sees the effects of a clip sees those of the next one too.
  id: 'video',
  caption: ({ clip }) => (clip.type === 'text' ? 'propTab.effects' : null),
  build(box, shown) {
    const { clip } = shown;
    const section = (icon: string, title: string, key: string): HTMLElement =>
      _section(box, `${icon} ${title}`, key);
    const effects = section('✨', I18N.t('propSection.fxStickerText'), 'Efekty naklejki / tekstu');
    effectControls(effects, clip);
    _hint(effects, I18N.t('propHint.stickerFxSameAsVideo'));
    chips(effects, clip, ['filter', 'motion', 'overlay', 'blend', 'keyframes', 'following']);
    const colours = section('🎛️', I18N.t('propSection.colorCorrection'), 'Korekcja kolorów');
    correctionFields(colours, clip, () => [clip]);
    fadeFields(section('🌗', I18N.t('propSection.fadeInOut'), 'Pojawianie / zanikanie'), clip);
    following(box, shown, 'propHint.trackObjectStickerHint');
  },
};
