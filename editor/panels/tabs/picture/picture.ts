// The picture tab: all that can be done to what a clip shows.
import { isSound, type PanelTab } from '../tab';
import { advancedColours, correction } from './colours';
import { effects } from './effects';
import { following } from './following';
import { fades, shadow, vignette } from './light';
import { quality } from './quality';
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
    for (const section of [
      effects,
      transform,
      fades,
      correction,
      advancedColours,
      shadow,
      vignette,
      following,
    ])
      section(box, clip);
    quality(box, shown);
    // not built yet: stabilisation, flat backgrounds, chroma key, cut-outs and masks
  },
};
