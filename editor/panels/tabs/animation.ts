// The animation tab: how a clip comes in and goes.
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Clip, ClipAnimation } from '../../model/types';
import { Preview } from '../../preview/preview';
import { _hint } from '../kit/hint';
import { _section } from '../kit/section';
import { _select } from '../kit/simple';
import { numberField } from './fields';
import { percent, seconds } from './formats';
import type { PanelTab } from './tab';

type Side = 'animIn' | 'animOut';

function animation(section: HTMLElement, clip: Clip, side: Side): void {
  const record = (): ClipAnimation => clip[side];
  const { t } = I18N;
  _select(
    section,
    t('prop.type'),
    Preview.animGroupedOptions(),
    () => record().type,
    (type) => (record().type = type),
  );
  numberField(section, 'prop.duration', [0.1, 4, 0.05], record, 'duration', seconds);
  _select(
    section,
    t('prop.easing'),
    Preview.easeOptions(),
    () => record().ease,
    (ease) => (record().ease = ease),
  );
  numberField(section, 'prop.animAmount', [0.2, 2, 0.05], record, 'amount', percent);
}

function side(box: HTMLElement, clip: Clip, which: Side, icon: string, key: string): HTMLElement {
  const title: TextKey = `propSection.${which}`;
  const section = _section(box, `${icon} ${I18N.t(title)}`, key);
  animation(section, clip, which);
  return section;
}

export const animationTab: PanelTab = {
  id: 'anim',
  caption: () => 'propTab.anim',
  build(box, { clip }) {
    side(box, clip, 'animIn', '📥', 'Animacja wejścia');
    _hint(side(box, clip, 'animOut', '📤', 'Animacja wyjścia'), I18N.t('propHint.animEase'));
  },
};
