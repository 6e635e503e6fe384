// How a layer moves by itself.
import type { WidgetBehaviour } from '../../../../common/bridge';
import { BEHAVIOURS } from '../../../../common/plugins/behaviours';
import { el, nameAfter, textEl } from '../../../base/window/elements';
import { iconButton } from '../../../base/window/icons';
import { I18N } from '../../../i18n/i18n';
import type { LayerMarker } from '../state';
import { _input, listToAdd } from './controls';
import { COMMA, pairs, pairsText, parts } from './texts';

/** Left out of new ones, whose settings stand in one short line. */
const RARE = ['rotate', 'fade', 'loop', 'spinMax', 'seed', 'keep'];

const newBehaviour = (type: WidgetBehaviour['type']): WidgetBehaviour => ({
  type,
  ...Object.fromEntries(
    Object.entries(structuredClone(BEHAVIOURS[type])).filter(([name]) => !RARE.includes(name)),
  ),
});

/** In the order in which they are offered. */
const TYPES = Object.keys(BEHAVIOURS) as WidgetBehaviour['type'][];

/** Lists, like colours and frames, aren't written in one line with the numbers. */
const split = (behaviour: WidgetBehaviour, isList: boolean): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(behaviour).filter(([name, value]) => name !== 'type' && Array.isArray(value) === isList),
  );

function chip(marker: LayerMarker, behaviour: WidgetBehaviour, again: () => void): HTMLElement {
  const { type } = behaviour;
  const put = (changed?: WidgetBehaviour): void => {
    marker.behaviors = marker.behaviors.flatMap((one) => (one === behaviour ? (changed ?? []) : one));
    again();
  };
  const settings = _input(
    pairsText(split(behaviour, false), ','),
    (text) => put({ ...split(behaviour, true), ...pairs(text, COMMA), type }),
    { title: I18N.t('pwe.behTip') },
  );
  const box = el('div', 'pwe-chip');
  box.append(textEl('b', '', I18N.t(`pwe.beh.${type}`)), settings);
  if (type === 'sprite') {
    const set = (text: string): void =>
      put({ ...behaviour, frames: parts(text, ',').filter((path) => path.startsWith('assets/')) });
    box.append(
      _input(behaviour.frames?.join(', '), set, {
        placeholder: 'assets/a.png, assets/b.png',
        title: I18N.t('pwe.framesTip'),
      }),
    );
  }
  box.append(iconButton('x', I18N.t('pwf.delete'), () => put()));
  nameAfter(I18N.t(`pwe.beh.${type}`), box.querySelectorAll('button'));
  return box;
}

export function behaviourChips(marker: LayerMarker, again: () => void): HTMLElement[] {
  const add = (type: string): void => {
    marker.behaviors.push(newBehaviour(type as WidgetBehaviour['type']));
    again();
  };
  return [
    ...marker.behaviors.map((behaviour) => chip(marker, behaviour, again)),
    listToAdd(
      I18N.t('pwe.addBehavior'),
      TYPES.map((type) => [type, I18N.t(`pwe.beh.${type}`)] as const),
      add,
    ),
  ];
}
