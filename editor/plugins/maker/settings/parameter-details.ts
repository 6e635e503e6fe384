// What only parameters of some types have.
import type { ChoiceOption, ListField, WidgetParam } from '../../../../common/bridge';
import { TYPY_POL_LISTY } from '../../../../common/plugins/checks/lists';
import { LIM } from '../../../../common/plugins/format';
import { isKey } from '../../../../common/plugins/patterns';
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import { Plugins } from '../../plugins';
import { _input, labelled, numberInput, tickField, _wiersz, _wybor } from './controls';
import { parts, _tekstNaNazwe } from './texts';

type Choice = Extract<WidgetParam, { type: 'choice' }>;
type List = Extract<WidgetParam, { type: 'list' }>;
type Number_ = Extract<WidgetParam, { type: 'number' | 'duration' }>;

/**
 * The form that setOptions reads back, such as "s=Small; m=m". Both must change together, or
 * editing one option would spoil the others.
 */
const optionsText = ({ options }: Choice): string =>
  options.map(([value, label]) => `${value}=${Plugins.t(null, label, value)}`).join('; ');

/** An option that still reads the same keeps its translations. */
function setOptions(p: Choice, text: string): void {
  // "s=Small; m; l=Large=X" gives three options: "m" has no label and is called "m", and only the
  // first two halves of the last are used, so "X" is lost. An item without a value is skipped.
  const options = parts(text, ';').flatMap((item): ChoiceOption[] => {
    const [value, label] = item.split('=').map((half) => half.trim());
    if (!value) return [];
    // Value and label are compared with what optionsText showed. On a match the old pair itself is
    // reused; a changed label makes a new one, whose value is cut to 60 characters.
    const known = p.options.find(
      ([old, name]) => old === value && Plugins.t(null, name, old) === (label || value),
    );
    return [known ?? [value.slice(0, 60), _tekstNaNazwe(label || value)]];
  });
  // If nothing usable was typed, the old options stay and the rebuild shows them again. This also
  // guarantees that `options[0]` exists below.
  if (options.length === 0) return;
  p.options = options;
  // The default must be one of the options, so when its option is gone the first one takes over.
  if (!options.some(([value]) => value === p.default)) p.default = options[0][0];
}

/** A field that keeps its key and type keeps everything else: its label, its choices. */
function setFields(p: List, text: string): void {
  // A field without a type is a text. From "tekst:text, 9x:number, when:moment, col:colour" only
  // `tekst` and `when` remain: "9x" is no valid key and "colour" no known type.
  const fields = parts(text, ',').flatMap((item): ListField[] => {
    const [key, given = 'text'] = item.split(':').map((half) => half.trim());
    const type = TYPY_POL_LISTY.find((one) => one === given);
    if (!isKey(key) || !type) return [];
    return [
      p.fields.find((old) => old.key === key && old.type === type) ?? { key, type, label: { pl: key } },
    ];
  });
  // A list keeps at least one field; a line with none that is valid changes nothing.
  if (fields.length > 0) p.fields = fields;
}

function limits(p: Number_): HTMLElement[] {
  return (['min', 'max', 'step'] as const).map((field) => {
    // Uses _input and not numberInput, for which an emptied field is 0. Here an emptied field, or
    // one that isn't a finite number, removes the limit, while a typed 0 is a real limit.
    const set = (text: string): void => {
      if (text === '' || !Number.isFinite(Number(text))) delete p[field];
      else p[field] = Number(text);
    };
    return labelled(I18N.t(`pwe.${field}`), _input(p[field], set, { type: 'number' }));
  });
}

/**
 * Edits the parameter in place. Handlers that may correct or drop part of what was typed call
 * `again`, so the field shows what was really stored.
 */
function own(p: WidgetParam, again: () => void): HTMLElement[] {
  const { t } = I18N;
  switch (p.type) {
    case 'number':
    case 'duration':
      return limits(p);
    case 'choice': {
      const set = (text: string): void => {
        setOptions(p, text);
        again();
      };
      return [labelled(t('pwe.options'), _input(optionsText(p), set), t('pwe.optionsTip'))];
    }
    case 'list': {
      const set = (text: string): void => {
        setFields(p, text);
        again();
      };
      const text = p.fields.map(({ key, type }) => `${key}:${type}`).join(', ');
      const setMost = (value: number): void => {
        // Made whole first, then held between 1 and the limit for lists: 0 becomes 1, 7.9 becomes
        // 7, and 500 becomes 200.
        p.max = clamp(Math.trunc(value), 1, LIM.pozycjiListy);
        again();
      };
      return [
        labelled(t('pwe.fields'), _input(text, set), t('pwe.fieldsTip')),
        labelled(t('pwe.max'), numberInput(p.max, setMost)),
      ];
    }
    case 'media': {
      const accepted = [
        ['video', t('pwe.acceptVideo')],
        ['image', t('pwe.acceptImage')],
        ['any', t('pwe.acceptAny')],
      ] as const;
      const set = (value: string): void => void (p.accept = value as typeof p.accept);
      return [labelled(t('pwe.accept'), _wybor([...accepted], p.accept, set))];
    }
    case 'text':
      return [tickField(t('pwe.multiline'), p.multiline, (on) => (p.multiline = on))];
    default:
      return [];
  }
}

/** Parameters of one group share a section of the panel. */
function group(p: WidgetParam): HTMLElement {
  const set = (text: string): void => {
    // Cut to 40 characters; an emptied field removes the group instead of storing an empty name.
    if (text) p.group = text.slice(0, 40);
    else delete p.group;
  };
  const field = _input(Plugins.t(null, p.group), set, { placeholder: I18N.t('pwe.groupPh') });
  return labelled(I18N.t('pwe.group'), field, I18N.t('pwe.groupTip'));
}

/** What only parameters of this type have. */
export function _dodatkiParametru(p: WidgetParam, again: () => void): HTMLElement[] {
  const fields = own(p, again);
  return fields.length > 0 ? [_wiersz(...fields, group(p))] : [];
}
