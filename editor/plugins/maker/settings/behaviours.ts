// How a layer moves by itself.
import type { WidgetBehaviour } from '../../../../common/bridge';
import { textEl } from '../../../base/window/elements';
import { iconButton } from '../../../base/window/icons';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import type { LayerMarker } from '../state';
import { _dodaj, _input } from './controls';
import { COMMA, pairs, pairsText, parts } from './texts';

/** What a new one begins with, in the order in which they are offered. */
const _ZACH: Record<WidgetBehaviour['type'], Omit<WidgetBehaviour, 'type'>> = {
  blink: { period: 0.5, min: 0 },
  pulse: { amount: 0.1, period: 1 },
  bounce: { height: 30, period: 0.6, decay: 0 },
  shake: { amount: 8, freq: 20 },
  spin: { speed: 90 },
  float: { amount: 10, period: 2 },
  throw: { vx: 600, vy: -900, g: 2400, spin: 0 },
  sprite: { fps: 12, frames: [] },
  particles: {
    count: 30,
    speed: 600,
    life: 1.2,
    spread: 360,
    angle: -90,
    gravity: 1200,
    size: 0.4,
  },
};

const TYPES = Object.keys(_ZACH) as WidgetBehaviour['type'][];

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
  const box = U.el('div', 'pwe-chip');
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
  return box;
}

export function _zachowania(marker: LayerMarker, again: () => void): HTMLElement[] {
  const add = (type: string): void => {
    const start = _ZACH[type as WidgetBehaviour['type']];
    marker.behaviors.push({ type: type as WidgetBehaviour['type'], ...structuredClone(start) });
    again();
  };
  return [
    ...marker.behaviors.map((behaviour) => chip(marker, behaviour, again)),
    _dodaj(
      I18N.t('pwe.addBehavior'),
      TYPES.map((type) => [type, I18N.t(`pwe.beh.${type}`)] as const),
      add,
    ),
  ];
}
