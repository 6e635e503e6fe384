// The text tab: the words of a title and their look. For a widget its own settings come first.
import { I18N } from '../../../i18n/i18n';
import { panelKinds } from '../../kinds';
import { _section } from '../../kit/section';
import { percent } from '../formats';
import { placeFields } from '../placement';
import type { PanelTab } from '../tab';
import { content } from './content';
import { font } from './font';
import { animation, effects, shadow } from './looks';
import { styles } from './style';
import type { Clip } from '../../../model/types';

function position(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `📍 ${I18N.t('propSection.position')}`, 'Położenie');
  placeFields(
    section,
    clip,
    ['x', 'y', 'scale', 'scaleX', 'scaleY', 'rotation'],
    ['prop.scale', [0.2, 3, 0.01], percent],
  );
}

/**
 * `hasLines` goes only to the parts that depend on it; styles and shadow are built alike for all.
 */
function look(box: HTMLElement, clip: Clip, hasLines: boolean): void {
  styles(box, clip);
  font(box, clip, hasLines);
  shadow(box, clip);
  effects(box, clip, hasLines);
  animation(box, clip, hasLines);
}

export const textTab: PanelTab = {
  id: 'text',
  caption({ clip }) {
    if (clip.type !== 'text') return null;
    return clip.text?.widget ? 'propTab.widget' : 'propTab.text';
  },
  build(box, { clip }) {
    // Falsy for a plain title, and also while no widget kind is registered; both then get the
    // fields for the words.
    const widget = clip.text?.widget && panelKinds.widget;
    if (widget) widget.build(box, clip);
    else content(box, clip);
    // A plain title has no `widget`, so `isGraphic` isn't asked and `hasLines` is true. A widget
    // without text skips the look and gets only its own settings and the position.
    if (!widget || widget.hasText(clip)) look(box, clip, !widget?.isGraphic(clip));
    position(box, clip);
  },
};
