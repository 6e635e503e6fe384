// The sounds of the widget, and when they are heard.
import { isSound } from '../../../../common/plugins/entries';
import { clamp } from '../../../base/values/numbers';
import { textEl } from '../../../base/window/elements';
import { fileName } from '../../../base/values/paths';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { Plugins } from '../../plugins';
import { type MadeSound, type MadeWidget, targetPlugin } from '../state';
import {
  cardOf,
  hintText,
  labelled,
  listToAdd,
  numberInput,
  type Options,
  type Tab,
  _wiersz,
  _wybor,
} from './controls';
import { packageFiles } from './parameters';

/** Stands for a second of the template. */
const SECOND = 'num';
const LOUDEST = 2;

/**
 * Builds the choices for when a sound is heard, as pairs of a stored value and its label. A
 * parameter of type events gives one entry, a list gives one for each of its moment fields, and
 * other types give none. A list "steps" with a moment field "at" becomes "item:steps.at".
 */
function moments({ params }: MadeWidget): Options {
  const { t } = I18N;
  return [
    ['start', t('pwe.at.start')],
    ['end', t('pwe.at.end')],
    ...params.flatMap((p): Options => {
      const name = Plugins.t(targetPlugin(), p.label, p.key);
      if (p.type === 'events') return [[`event:${p.key}`, t('pwe.at.event', { name })]];
      if (p.type !== 'list') return [];
      return p.fields
        .filter(({ type }) => type === 'moment')
        .map(({ key }) => [`item:${p.key}.${key}`, t('pwe.at.item', { name: `${name} / ${key}` })]);
    }),
    [SECOND, t('pwe.at.time')],
  ];
}

function card(def: MadeWidget, sound: MadeSound, again: () => void): HTMLElement {
  const { t } = I18N;
  // A sound with _src shows a fixed name; only one that names a plugin file by its path can be
  // switched to another file here.
  const file = sound._src
    ? textEl('b', 'pwe-layer', `🔊 ${sound._name || fileName(sound._src)}`)
    : _wybor(packageFiles(isSound), sound.asset, (path) => (sound.asset = path));
  // sound.at is a number for a fixed second and one of the strings from moments() otherwise. The
  // choice can't list every number, so any number is shown as the SECOND entry.
  const isSecond = typeof sound.at === 'number';
  const when = _wybor(moments(def), isSecond ? SECOND : String(sound.at), (at) => {
    // A fixed second begins at 0. The redraw is needed because the field for the second is only
    // placed in the row while sound.at is a number.
    sound.at = at === SECOND ? 0 : at;
    again();
  });
  const second = numberInput(sound.at, (value) => (sound.at = Math.max(0, value)), { min: '0' });
  const volume = numberInput(sound.volume, (value) => {
    // A typed 3 is stored as 2 and -1 as 0; the redraw then shows the stored value.
    sound.volume = clamp(value, 0, LOUDEST);
    again();
  });
  return cardOf(
    [_wiersz(file, when, ...(isSecond ? [second] : []), labelled(t('pwe.volume'), volume))],
    () => {
      // Compared by identity, so of two sounds with equal settings only this one goes.
      def.sounds = def.sounds.filter((other) => other !== sound);
      again();
    },
  );
}

export const _tabDzwieki: Tab = (def, again) => {
  const library = S.media.filter(({ type, path }) => type === 'audio' && isSound(path));
  const add = (value: string): void => {
    // The list mixes ids of library media with paths of plugin files. A value that matches no
    // library id is taken as a path.
    const media = library.find(({ id }) => id === value);
    const file = media ? { asset: '', _src: media.path, _name: media.name } : { asset: value };
    def.sounds.push({ ...file, at: 'start', volume: 1 });
    again();
  };
  return [
    hintText(I18N.t('pwe.soundsHint')),
    ...def.sounds.map((sound) => card(def, sound, again)),
    listToAdd(
      I18N.t('pwe.addSound'),
      [
        ...packageFiles(isSound).map(([path, name]) => [path, `🧩 ${name}`] as const),
        ...library.map(({ id, name }) => [id, `📁 ${name}`] as const),
      ],
      add,
    ),
  ];
};
