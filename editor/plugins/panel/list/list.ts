// The editor of a parameter that is a list: its items in rows, which can be added, copied, moved and removed.
import type { ListItem } from '../../../../common/bridge';
import { redraw } from '../../../base/redraw';
import { deepClone } from '../../../base/values/deep-clone';
import { el, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { step } from '../../../panels/kit/gesture';
import { signButton } from '../../../panels/kit/simple';
import { listowo, panel } from '../../frames/panel';
import { Plugins } from '../../plugins';
import { emptyLine, listBox } from '../fields/moments';
import { type Editor, write } from '../subject';
import { _zPlikow } from './from-files';
import { itemField } from './item-field';
import { itemsOf, newItem } from './items';

/** With more fields than these, each shows its name. */
const FIELDS_IN_A_ROW = 4;

/**
 * Shows one row for each item and lets the buttons store a changed copy of the whole list. Adding,
 * copying, moving and removing go through store, whose redraw builds the rows again with fresh
 * indexes. Changes within an item are left to itemField, which writes by itself.
 */
export const list: Editor<'list'> = (section, subject, p, label) => {
  if (p.frames) {
    // A parameter with frames gets their panel first, and the rows follow only if listowo answers
    // true for this clip.
    panel(section, subject, p, label);
    if (!listowo(subject.clip, p)) return;
  }
  const { t } = I18N;
  const { clip, plugin } = subject;
  const items = itemsOf(subject, p);
  // Holds for adding, for files and for copying, since each would make the list longer; moving and
  // removing stay possible.
  const isFull = items.length >= p.max;
  const store = (changed: ListItem[]): void => {
    step(() => write(clip, p.key, changed));
    redraw('panel');
  };

  const addition = Plugins.t(plugin, p.add?.label, t('pwidget.addItem'));
  const add = textEl('button', `btn ${p.add?.main ? 'primary' : 'small ghost'}`, `＋ ${addition}`);
  add.disabled = isFull;
  add.addEventListener('click', () => store([...items, newItem(p)]));
  // A main button stands in the box below the head, so it is kept out of the head's buttons here
  // and appended after the box is made.
  const buttons = p.add?.main ? [] : [add];
  // Files can become items only if there is a picture field to hold them; _zPlikow takes the first
  // such field for granted.
  if (p.fields.some(({ type }) => type === 'image')) {
    const files = textEl('button', 'btn small ghost', `📁 ${t('pwidget.fromFiles')}`);
    files.title = t('pwidget.fromFilesTip');
    files.disabled = isFull;
    files.addEventListener('click', () => void _zPlikow(clip, p));
    buttons.push(files);
  }
  const box = listBox(section, label, ...buttons);
  if (p.add?.main) box.append(add);

  for (const [i, item] of items.entries()) {
    const row = el('div', `pw-item ${p.fields.length > FIELDS_IN_A_ROW ? 'long' : ''}`);
    Object.assign(row, { role: 'group', ariaLabel: String(i + 1) });
    row.append(textEl('span', 'dim num', String(i + 1)));
    for (const field of p.fields) itemField(row, subject, p, i, field);
    // The copy lands right after its original. It is a deep clone, so the two share no nested
    // values.
    const copy = signButton('⧉', t('pwidget.duplicateItem'), () =>
      store(items.toSpliced(i + 1, 0, deepClone(item))),
    );
    copy.disabled = isFull;
    // Replaces this item and the one above by the same two in reverse: for the third of a, b, c it
    // puts c, b at index 1, which gives a, c, b.
    const up = signButton('▲', t('recipes.moveUp'), () =>
      store(items.toSpliced(i - 1, 2, item, items[i - 1])),
    );
    // The first has nothing above it, and an index of -1 would make toSpliced count from the end
    // of the list.
    up.disabled = i === 0;
    row.append(
      copy,
      up,
      signButton('✕', t('widget.itemDelete'), () => store(items.toSpliced(i, 1))),
    );
    box.append(row);
  }
  if (items.length === 0) box.append(emptyLine('pwidget.listEmpty'));
};
