// One field of a list's item.
import type { ListField } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { redraw } from '../../../base/redraw';
import { fmtTime } from '../../../base/values/time-texts';
import { explain, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { _color } from '../../../panels/kit/colour';
import { step } from '../../../panels/kit/gesture';
import { _check, _select } from '../../../panels/kit/simple';
import { _textRow } from '../../../widgets/core/panel/rows';
import { onClear } from '../fields/moments';
import { _opcjeObrazow, choiceList, NONE, pictureKey, pictureOf } from '../options';
import { _miniatura } from '../pictures';
import { labelOf, _lokalnie, type Param, read, type Subject, write } from '../subject';
import { itemsOf } from './items';

/**
 * Adds to a row the control for one field of the item at index i. The type of the field picks the
 * control, which reads through get and writes through set; set stores a new list in which only
 * that item is replaced by a changed copy. Moments and pictures also redraw the panel, because
 * their button text and thumbnail are made once. The index is fixed when the row is built, so rows
 * must be built again when items are added, moved or removed.
 */
export function itemField(
  row: HTMLElement,
  subject: Subject,
  p: Param<'list'>,
  i: number,
  field: ListField,
): void {
  const { clip } = subject;
  const { key } = field;
  const label = labelOf(subject, field);
  const get = (): unknown => own((read(subject, p) as unknown[])[i], key);
  // Built on itemsOf rather than on read, so that keys which this version of the plugin doesn't
  // know survive a change to one field.
  const set = (value: unknown): void =>
    write(
      clip,
      p.key,
      itemsOf(subject, p).map((item, at) => (at === i ? { ...item, [key]: value } : item)),
    );

  switch (field.type) {
    case 'text':
      _textRow(row, label, get, set, { placeholder: label });
      break;
    case 'number':
      // A comma counts as the decimal point, so "1,5" stores 1.5. Text that is no number gives
      // NaN, which becomes 0, as does an empty field.
      _textRow(row, label, get, (text) => set(Number(text.replace(',', '.')) || 0), { placeholder: label });
      break;
    case 'color':
      _color(row, label, () => get() as string, set);
      break;
    case 'bool':
      _check(row, label, get, set);
      break;
    case 'choice':
      choiceList(row, subject, field, label, get, set);
      break;
    case 'moment': {
      const time = get() as number | null;
      // The write is wrapped in a step, and the redraw then replaces the button, whose text was
      // fixed when it was made.
      const store = (moment: number | null): void => {
        step(() => set(moment));
        redraw('panel');
      };
      const here = textEl('button', 'btn small ghost num', time === null ? '📍' : fmtTime(time));
      here.addEventListener('click', () => store(_lokalnie(clip)));
      onClear(here, () => store(null));
      row.append(here);
      break;
    }
    case 'image': {
      const options = [NONE, ..._opcjeObrazow(subject)];
      // The thumbnail goes in before the list, as the tip below is given to the last element of
      // the row.
      row.append(_miniatura(subject, get()));
      _select(
        row,
        label,
        options,
        () => pictureKey(get()),
        (option) => {
          set(pictureOf(option));
          redraw('panel');
        },
      );
    }
  }
  // Relies on each case having added its main control last; anything appended after it would take
  // the tip instead.
  const made = row.lastElementChild as HTMLElement;
  explain(made, field.type === 'moment' ? `${label} — ${I18N.t('pwidget.hereTip')}` : label);
}
