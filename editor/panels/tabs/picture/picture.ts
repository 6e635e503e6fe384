// The picture tab: all that can be done to what a clip shows.
import { isSound, type PanelTab } from '../tab';
import { correction } from './correction';
import { advancedColours } from './grading';
import { effects } from './effects';
import { following } from './following';
import { fades, shadow, vignette } from './light';
import { cutOut, flatBackground, greenScreen } from './keying';
import { mask } from './mask';
import { quality } from './quality';
import { steadying } from './steady';
import { transform } from './transform';

export const pictureTab: PanelTab = {
  id: 'video',
  caption(shown) {
    const { type } = shown.clip;
    // Texts have a tab of their own under this id.
    if (type === 'text' || type === 'bg' || isSound(shown)) return null;
    return type === 'pwidget' ? 'propTab.effects' : 'propTab.video';
  },
  build(box, shown) {
    const { clip } = shown;
    effects(box, clip);
    transform(box, clip);
    fades(box, clip);
    correction(box, clip);
    advancedColours(box, clip);
    shadow(box, clip);
    vignette(box, clip);
    following(box, shown);
    quality(box, shown);
    steadying(box, shown);
    flatBackground(box, shown);
    greenScreen(box, shown);
    cutOut(box, clip);
    mask(box, clip);
  },
};
