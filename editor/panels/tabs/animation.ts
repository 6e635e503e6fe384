// The animation tab: how a clip comes in and goes.
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Clip, ClipAnimation } from '../../model/types';
import { Preview } from '../../preview/preview';
import { _hint } from '../kit/hint';
import { _section } from '../kit/section';
import { _select } from '../kit/simple';
import { _slider } from '../kit/slider';
import { percent, seconds } from './formats';
import type { PanelTab } from './tab';

type Side = 'animIn' | 'animOut';

function animation(section: HTMLElement, clip: Clip, side: Side): void {
  const set =
    <Field extends keyof ClipAnimation>(field: Field) =>
    (value: ClipAnimation[Field]): void =>
      void (clip[side][field] = value);
  _select(section, I18N.t('prop.type'), Preview.animGroupedOptions(), () => clip[side].type, set('type'));
  _slider(
    section,
    I18N.t('prop.duration'),
    0.1,
    4,
    0.05,
    () => clip[side].duration,
    set('duration'),
    seconds,
  );
  _select(section, I18N.t('prop.easing'), Preview.easeOptions(), () => clip[side].ease, set('ease'));
  _slider(section, I18N.t('prop.animAmount'), 0.2, 2, 0.05, () => clip[side].amount, set('amount'), percent);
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
