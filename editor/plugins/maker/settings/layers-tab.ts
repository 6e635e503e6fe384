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
import { behaviourChips } from './behaviours';
import {
  cardOf,
  hintText,
  _input,
  labelled,
  numberInput,
  type Options,
  smallButton,
  type Tab,
  tickField,
  _wiersz,
  _wybor,
} from './controls';

/**
 * The key is the value that gets stored, the label is just what is shown; the key also serves as
 * the fallback for the label.
 */
const paramsOf = ({ params }: MadeWidget, wanted: string): Options =>
  params
    .filter(({ type }) => type === wanted)
    .map(({ key, label }) => [key, Plugins.t(targetPlugin(), label, key)]);

const ANCHORS = ['center', 'left', 'right'] as const;

/** Where the text stays put when its words change. */
function anchor({ id, text }: Clip): HTMLElement {
  const { t } = I18N;
  // The clip is looked up by its id at the moment of the change instead of using the one the card
  // was drawn with. If it is gone by then, nothing happens.
  const set = (value: string): void => {
    const now = S.findClip(id)?.clip.text;
    if (!now) return;
    // The change goes through S.edit because it alters a clip of the project. The centre is stored
    // as no anchor at all, which is also how the list below reads a missing one.
    S.edit(() => {
      if (value === 'center') delete now.anchor;
      else now.anchor = value;
    });
  };
  const options = ANCHORS.map((one) => [one, t(`pwe.anchor.${one}`)] as const);
  return labelled(t('pwe.anchor'), _wybor(options, text!.anchor ?? 'center', set));
}

/**
 * Without a chosen list there is only the choice itself; the spacing and the columns appear after
 * the rebuild that follows a choice.
 */
function repeater(def: MadeWidget, clip: Clip, again: () => void): HTMLElement[] {
  const { t } = I18N;
  const marker = markerOf(clip);
  const { repeat } = marker;
  const list = _wybor([['', '—'], ...paramsOf(def, 'list')], repeat?.param ?? '', (param) => {
    // The order of the spreads matters: defaults first, then what was set before, then the new
    // list. Going from list1 with dy 90 to list2 gives dx 0, dy 90, cols 1. Choosing "—" stores
    // null, so the spacing starts from the defaults next time.
    marker.repeat = param ? { dx: 0, dy: 70, cols: 1, ...repeat, param } : null;
    again();
  });
  const choice = labelled(t('pwe.repeat'), list);
  if (!repeat) return [choice];
  const setColumns = (value: number): void => {
    // Whole columns, at least one: -3 becomes 1 and 2.9 becomes 2. The rebuild shows the corrected
    // number.
    repeat.cols = Math.max(1, Math.trunc(value));
    again();
  };
  return [
    choice,
    labelled(
      t('pwe.dx'),
      numberInput(repeat.dx, (value) => (repeat.dx = value)),
    ),
    labelled(
      t('pwe.dy'),
      numberInput(repeat.dy, (value) => (repeat.dy = value)),
    ),
    labelled(t('pwe.cols'), numberInput(repeat.cols, setColumns)),
  ];
}

function card(def: MadeWidget, clip: Clip, again: () => void): HTMLElement {
  const { t } = I18N;
  const marker = markerOf(clip);
  const type = typeOfLayer(clip);
  const name = _input(
    marker.name,
    (text) => {
      // Cut to 60 characters. The timeline is redrawn, but the tab isn't, as no other row in it
      // depends on the name.
      marker.name = text.slice(0, 60);
      redraw('timeline');
    },
    { placeholder: t('pwe.layerNamePh') },
  );
  // The list needs a text for "no parameter", so null is shown as the empty choice and turned back
  // into null when that is chosen.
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
  head.append(tickField(t('pwe.hidden'), marker.hidden, (on) => (marker.hidden = on)));
  const moves = el('div', 'pwe-buttons');
  moves.append(textEl('span', 'dim', t('pwe.behaviors')), ...behaviourChips(marker, again));
  // The anchor needs `clip.text`, which `anchor` reads without a check, so the condition here must
  // stay. Only images can be filled by a parameter, while any layer can be repeated for a list.
  return cardOf([
    head,
    _wiersz(
      ...(clip.text ? [anchor(clip)] : []),
      ...(type === 'image' ? [labelled(t('pwe.imageSlot'), slot)] : []),
      ...repeater(def, clip, again),
    ),
    moves,
  ]);
}

export const _tabWarstwy: Tab = (def, again) => {
  const { t } = I18N;
  const addDrawing = (): void => {
    // A layer of this type is added only once the widget has a script; before that there is just a
    // message.
    if (!def.logic) return U.toast(t('pwe.needLogic'), true);
    const name = t('pwe.logicLayer');
    const { dur } = zbierz().widget.time;
    // The spread comes first so that `type` and `id` replace those of the new clip. It begins at 0
    // and lasts as long as the widget does now.
    addLayer({ ...S.makeClip(null, 0, dur), type: 'logic', id: newLayerId('rysunek') }, name);
    again();
  };
  // The uppermost layer is last in the list but stands first here. `toReversed` makes a copy, so
  // the order of the layers themselves isn't touched.
  return [
    hintText(t('pwe.layersHint')),
    ..._warstwyEdycji()
      .toReversed()
      .map((clip) => card(def, clip, again)),
    smallButton(`＋ ${t('pwe.addLogicLayer')}`, addDrawing, t('pwe.addLogicLayerTip')),
  ];
};
