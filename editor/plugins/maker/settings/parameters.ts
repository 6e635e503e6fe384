// The parameters of the widget: the fields that its users see in the panel.
import { isPicture } from '../../../../common/plugins/entries';
import { isKey } from '../../../../common/plugins/patterns';
import type { WidgetParam } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { Plugins } from '../../plugins';
import { zbierz } from '../collect';
import { _warstwyEdycji } from '../layers';
import { _tmpObraz } from '../package-pictures';
import { type MadeWidget, markerOf, state, targetPlugin } from '../state';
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
import { _nowyParametr, type OfferedType, _TYPY } from './new-parameter';
import { _dodatkiParametru } from './parameter-details';
import { _tekstNaNazwe } from './texts';

/**
 * The prefix is cut off only for the label; the stored value keeps it.
 */
const ASSETS = 'assets/';

/** Files of the plugin by what they are called there. */
export const packageFiles = (fitsIn: (name: string) => boolean): Options =>
  Object.keys(targetPlugin()?.sciezki ?? {})
    .filter((path) => path.startsWith(ASSETS) && fitsIn(path))
    .map((path) => [path, path.slice(ASSETS.length)]);

/** Everything in the widget that would otherwise lose the parameter. */
function rename(def: MadeWidget, p: WidgetParam, key: string): void {
  // Kept because the search below needs the old key after `p.key` has changed.
  const before = p.key;
  p.key = key;
  // "param.speed", "event.hit.count", and as the moment of a sound "event:hit" or "item:rows.at".
  const naming = new RegExp(`^((?:param|event)\\.|(?:event|item):)${before}(?=\\.|$)`);
  // The old key must be followed by a dot or the end. Renaming "speed" to "tempo" turns
  // "event.speed.count" into "event.tempo.count" and "item:speed.at" into "item:tempo.at", but
  // leaves "param.speedy" alone.
  const renamed = (source: string): string => source.replace(naming, `$1${key}`);
  // Bindings and the conditions of states both name their source in `from`, so one loop serves
  // both.
  for (const read of [...def.bindings, ...def.states.map(({ when }) => when)]) read.from = renamed(read.from);
  // A sound may also begin at a number, which names no parameter and is left as it is.
  for (const sound of def.sounds) if (typeof sound.at === 'string') sound.at = renamed(sound.at);
  const { layers, slotMedia } = state._ed!;
  for (const marker of layers.values()) {
    if (marker.slot === before) marker.slot = key;
    if (marker.repeat?.param === before) marker.repeat.param = key;
  }
  // `slotMedia` is keyed by parameter too; what was chosen there moves to the new key, and the old
  // entry goes.
  if (!Object.hasOwn(slotMedia, before)) return;
  slotMedia[key] = slotMedia[before];
  delete slotMedia[before];
}

/** The layers that it fills show it too: what they show is what the widget comes with. */
function setPicture(p: Extract<WidgetParam, { type: 'image' }>, asset: string): void {
  // The default is set even if no layer shows this parameter; the steps after it are for the
  // layers that do.
  p.default = asset;
  // Chosen in a test; the next one would still show it.
  delete state._ed!.slotMedia[p.key];
  const plugin = targetPlugin();
  const path = own(plugin?.sciezki, asset) as string | undefined;
  // A picture that isn't among the files of the plugin gives null, which leaves the layers below
  // without a picture.
  const mediaId = path ? _tmpObraz(path, asset, plugin!.klucz) : null;
  const filled = _warstwyEdycji().filter((clip) => markerOf(clip).slot === p.key);
  // Without such layers the project isn't edited, so no change is recorded in it for nothing.
  if (filled.length === 0) return;
  // All the layers change within one edit, which undo takes back. The default in `p` is not part
  // of that edit.
  S.edit(() => filled.forEach((clip) => (clip.mediaId = mediaId)));
  redraw('panel');
}

/**
 * Null means that the type has no field for a default here, and the card then leaves that column
 * out.
 */
function _domyslna(p: WidgetParam, again: () => void): HTMLElement | null {
  const { t } = I18N;
  const title = t('pwe.defaultTip');
  switch (p.type) {
    case 'bool':
      return tickField('', p.default, (on) => (p.default = on));
    case 'color':
      return _input(p.default || '#ffffff', (value) => (p.default = value), { type: 'color', title });
    case 'number':
    case 'duration':
      return numberInput(p.default, (value) => (p.default = value), { title });
    case 'choice':
      return _wybor(
        p.options.map(([value, label]) => [value, Plugins.t(targetPlugin(), label, value)] as const),
        p.default,
        (value) => (p.default = value),
      );
    case 'text':
    case 'font':
      return _input(p.default, (text) => (p.default = text), { placeholder: t('pwe.defaultPh') });
    case 'image': {
      // Read from the collected widget, not from `p.default`. After an undo the layer shows its
      // earlier picture while `p.default` still names the later one, and the collected widget
      // gives the one that is shown.
      const now = zbierz().widget.params.find(({ key }) => key === p.key)!.default as string;
      return _wybor([['', '—'], ...packageFiles(isPicture)], now, (asset) => {
        setPicture(p, asset);
        again();
      });
    }
    default:
      return null;
  }
}

function card(def: MadeWidget, p: WidgetParam, again: () => void): HTMLElement {
  const { t } = I18N;
  // As a key it keeps its translations.
  const label = Plugins.t(null, p.label, p.key);
  // A key that is invalid or belongs to another parameter is refused with a message. The tab is
  // built anew either way, so a refused text gives way to the key still in use.
  const key = _input(p.key, (typed) => {
    const wanted = typed.trim();
    const isTaken = def.params.some((other) => other !== p && other.key === wanted);
    if (!isKey(wanted) || isTaken) U.toast(t('pwe.badKey'), true);
    else rename(def, p, wanted);
    again();
  });
  // The new parameter takes the same place in the list and keeps the key, so sources that name it
  // still find it. Everything that belonged to the old type starts afresh, and the rebuild
  // replaces this card, whose handlers still hold the old object.
  const type = _wybor(typeOptions(), p.type, (value) => {
    delete state._ed!.slotMedia[p.key];
    def.params[def.params.indexOf(p)] = _nowyParametr(value as OfferedType, p.key, label);
    again();
  });
  const shown = _input(Plugins.t(null, p.label), (typed) => (p.label = _tekstNaNazwe(typed)), {
    placeholder: t('pwe.labelPh'),
  });
  const value = _domyslna(p, again);
  return cardOf(
    [
      _wiersz(
        labelled(t('pwe.key'), key, t('pwe.keyTip')),
        labelled(t('pwe.type'), type),
        labelled(t('pwe.label'), shown),
        ...(value ? [labelled(t('pwe.default'), value)] : []),
      ),
      ..._dodatkiParametru(p, again),
    ],
    () => {
      def.params = def.params.filter((other) => other !== p);
      // Keys are given out again, as `add` takes the first free number, so media left here would
      // turn up in a later parameter of the same key.
      delete state._ed!.slotMedia[p.key];
      again();
    },
  );
}

const typeOptions = (): Options => _TYPY.map((type) => [type, I18N.t(`pwe.ptype.${type}`)]);

export const _tabParametry: Tab = (def, again) => {
  const add = (type: OfferedType, label: string): void => {
    const isTaken = (key: string): boolean => def.params.some((p) => p.key === key);
    let n = 1;
    // Looks for the first gap instead of counting: with number1 and number3 there, the next is
    // number2. Counting would give number3 a second time.
    while (isTaken(`${type}${n}`)) n++;
    def.params.push(_nowyParametr(type, `${type}${n}`, label));
    again();
  };
  const buttons = el('div', 'pwe-buttons');
  buttons.append(
    textEl('span', 'dim', I18N.t('pwe.addParam')),
    ..._TYPY.map((type) => {
      // The translated name of the type is also the first label of the new parameter.
      const label = I18N.t(`pwe.ptype.${type}`);
      return smallButton(label, () => add(type, label));
    }),
  );
  return [hintText(I18N.t('pwe.paramsHint')), ...def.params.map((p) => card(def, p, again)), buttons];
};
