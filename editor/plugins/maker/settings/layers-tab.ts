// The layers: what they are called, what they show, how often, and how they move.
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Plugins } from '../../plugins';
import { zbierz } from '../collect';
import { addLayer } from '../enter';
import { typeOfLayer, _warstwyEdycji } from '../layers';
import { _etykieta, newLayerId } from '../names';
import { type MadeWidget, markerOf, targetPlugin } from '../state';
import { _zachowania } from './behaviours';
import {
  _input,
  _karta,
  _liczba,
  type Options,
  _podpowiedz,
  _pole,
  _przycisk,
  type Tab,
  _wiersz,
  _wybor,
  _znacznik,
} from './controls';

const paramsOf = ({ params }: MadeWidget, wanted: string): Options =>
  params
    .filter(({ type }) => type === wanted)
    .map(({ key, label }) => [key, Plugins.t(targetPlugin(), label, key)]);

const ANCHORS = ['center', 'left', 'right'] as const;

/** Where the text stays put when its words change. */
function anchor({ id, text }: Clip): HTMLElement {
  const { t } = I18N;
  const set = (value: string): void => {
    const now = S.findClip(id)?.clip.text;
    if (!now) return;
    S.edit(() => {
      if (value === 'center') delete now.anchor;
      else now.anchor = value;
    });
  };
  const options = ANCHORS.map((one) => [one, t(`pwe.anchor.${one}`)] as const);
  return _pole(t('pwe.anchor'), _wybor(options, text!.anchor ?? 'center', set));
}

function repeater(def: MadeWidget, clip: Clip, again: () => void): HTMLElement[] {
  const { t } = I18N;
  const marker = markerOf(clip);
  const { repeat } = marker;
  const list = _wybor([['', '—'], ...paramsOf(def, 'list')], repeat?.param ?? '', (param) => {
    marker.repeat = param ? { dx: 0, dy: 70, cols: 1, ...repeat, param } : null;
    again();
  });
  const choice = _pole(t('pwe.repeat'), list);
  if (!repeat) return [choice];
  const setColumns = (value: number): void => {
    repeat.cols = Math.max(1, Math.trunc(value));
    again();
  };
  return [
    choice,
    _pole(
      t('pwe.dx'),
      _liczba(repeat.dx, (value) => (repeat.dx = value)),
    ),
    _pole(
      t('pwe.dy'),
      _liczba(repeat.dy, (value) => (repeat.dy = value)),
    ),
    _pole(t('pwe.cols'), _liczba(repeat.cols, setColumns)),
  ];
}

function card(def: MadeWidget, clip: Clip, again: () => void): HTMLElement {
  const { t } = I18N;
  const marker = markerOf(clip);
  const type = typeOfLayer(clip);
  const name = _input(
    marker.name,
    (text) => {
      marker.name = text.slice(0, 60);
      redraw('timeline');
    },
    { placeholder: t('pwe.layerNamePh') },
  );
  const slot = _wybor(
    [['', t('pwe.imageFixed')], ...paramsOf(def, 'image')],
    marker.slot ?? '',
    (key) => (marker.slot = key || null),
  );
  const head = _wiersz(
    textEl('b', 'pwe-layer', _etykieta(clip)),
    name,
    textEl('span', 'dim', `id: ${clip.id}`),
  );
  head.append(_znacznik(t('pwe.hidden'), marker.hidden, (on) => (marker.hidden = on)));
  const moves = el('div', 'pwe-buttons');
  moves.append(textEl('span', 'dim', t('pwe.behaviors')), ..._zachowania(marker, again));
  return _karta([
    head,
    _wiersz(
      ...(clip.text ? [anchor(clip)] : []),
      ...(type === 'image' ? [_pole(t('pwe.imageSlot'), slot)] : []),
      ...repeater(def, clip, again),
    ),
    moves,
  ]);
}

export const _tabWarstwy: Tab = (def, again) => {
  const { t } = I18N;
  const addDrawing = (): void => {
    if (!def.logic) return U.toast(t('pwe.needLogic'), true);
    const name = t('pwe.logicLayer');
    const { dur } = zbierz().widget.time;
    addLayer({ ...S.makeClip(null, 0, dur), type: 'logic', id: newLayerId('rysunek') }, name);
    again();
  };
  return [
    _podpowiedz(t('pwe.layersHint')),
    ..._warstwyEdycji()
      .toReversed()
      .map((clip) => card(def, clip, again)),
    _przycisk(`＋ ${t('pwe.addLogicLayer')}`, addDrawing, t('pwe.addLogicLayerTip')),
  ];
};
