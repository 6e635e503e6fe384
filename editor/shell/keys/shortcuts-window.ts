// The shortcuts window: a list of all keys, in which the user adds own combinations to commands.
import { zx } from '../../base/bridge';
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId, el, nameAfter, textEl } from '../../base/window/elements';
import { Keys, type Command, type Gesture, type ShortcutEntry } from '../../base/keys/keys';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';

/** The command that waits for a combination. */
let capturing: string | null = null;

function textElement(tag: 'span' | 'td' | 'th', key: TextKey, className = ''): HTMLElement {
  const element = textEl(tag, className, I18N.t(key));
  element.dataset.i18n = key;
  return element;
}

/** What is pressed together stays on one line. */
function together(...content: HTMLElement[]): HTMLElement {
  const sequence = el('span', 'combo');
  sequence.append(...content);
  return sequence;
}

const caps = (combination: string): HTMLElement[] =>
  Keys.parts(combination).map((part) => textEl('kbd', '', Keys.keyLabel(part)));

const gestureKeys = ({ show }: Gesture): HTMLElement[] =>
  show.map((tokens) =>
    together(
      ...tokens.flatMap((token) =>
        typeof token === 'string' ? caps(token) : textElement('span', token.word),
      ),
    ),
  );

function smallButton(sign: string, title: TextKey, className = ''): HTMLButtonElement {
  const button = textEl('button', className, sign);
  button.title = I18N.t(title);
  return button;
}

function ownCombination(id: string, combination: string): HTMLElement {
  const own = together(...caps(combination));
  own.classList.add('own');
  own.title = I18N.t('modalShortcuts.custom');
  const remove = smallButton('✕', 'modalShortcuts.removeCustom');
  remove.addEventListener('click', () => {
    Keys.removeCustom(id, combination);
    render();
  });
  own.append(remove);
  return own;
}

const commandKeys = ({ id, def }: Command): HTMLElement[] => [
  ...def.map((combination) => together(...caps(combination))),
  ...(Keys.custom.get(id) ?? []).map((combination) => ownCombination(id, combination)),
];

function keysCell(sequences: HTMLElement[]): HTMLElement {
  const cell = el('td');
  cell.append(...sequences.flatMap((sequence, i) => (i > 0 ? [' / ', sequence] : sequence)));
  if (sequences.length === 0) cell.append('—');
  return cell;
}

function addButton(id: string): HTMLButtonElement {
  const add = smallButton('＋', 'modalShortcuts.add', 'icon-btn');
  add.dataset.add = id;
  add.addEventListener('click', () => (capturing === id ? stopCapture() : startCapture(id)));
  return add;
}

function row(entry: ShortcutEntry): HTMLElement {
  const line = el('tr');
  const isCommand = 'run' in entry;
  const keys = isCommand ? commandKeys(entry) : gestureKeys(entry);
  if (capturing === entry.id) {
    line.classList.add('capturing');
    keys.push(textElement('span', 'modalShortcuts.press', 'keys-press'));
  }
  const add = el('td');
  line.append(keysCell(keys), textElement('td', entry.desc), add);
  if (isCommand) add.append(addButton(entry.id));
  nameAfter(I18N.t(entry.desc), line.querySelectorAll('button'));
  return line;
}

function heading(caption: TextKey): HTMLElement {
  const line = el('tr');
  const cell = textElement('th', caption) as HTMLTableCellElement;
  cell.colSpan = 3;
  line.append(cell);
  return line;
}

function render(): void {
  const table = byId('keysTable');
  const line = document.activeElement?.closest('#keysTable tr');
  const focused = line?.querySelector<HTMLElement>('[data-add]')?.dataset.add;
  table.replaceChildren(...Keys.GROUPS.flatMap(({ cap, items }) => [heading(cap), ...items.map(row)]));
  if (focused) table.querySelector<HTMLElement>(`[data-add="${focused}"]`)?.focus();
  byId<HTMLButtonElement>('keysReset').disabled = Keys.custom.size === 0;
}

function openModal(): void {
  stopCapture();
  render();
  openDialog('shortcutsModal');
}

function startCapture(id: string): void {
  capturing = id;
  render();
}

function stopCapture(): void {
  if (capturing === null) return;
  capturing = null;
  render();
}

const nameOf = (id: string): string => I18N.t(Keys.byId.get(id)!.desc);

function bind(id: string, combination: string): void {
  const added = Keys.addCustom(id, combination);
  const combo = Keys.label(combination);
  if (added.ok) U.toast(`⌨️ ${I18N.t('modalShortcuts.added', { combo, name: nameOf(id) })}`);
  else if (added.why === 'conflict')
    U.toast(I18N.t('modalShortcuts.conflict', { combo, name: nameOf(added.other) }), true);
  else if (added.why === 'reserved') U.toast(I18N.t('modalShortcuts.reserved', { combo }), true);
  else if (added.why === 'limit') U.toast(I18N.t('modalShortcuts.limit', { n: Keys.MAX_CUSTOM }), true);
}

/** While a command waits, nobody else sees a key. */
function captureKey(press: KeyboardEvent): void {
  if (capturing === null) return;
  press.preventDefault();
  press.stopImmediatePropagation();
  const id = capturing;
  const combination = press.key === 'Escape' ? null : Keys.combo(press);
  if (!combination && press.key !== 'Escape') return;
  capturing = null;
  if (combination) bind(id, combination);
  render();
}

async function reset(): Promise<void> {
  if (!(await zx.confirmLoss(I18N.t('modalShortcuts.resetConfirm'), I18N.t('modalShortcuts.reset')))) return;
  Keys.resetCustom();
  render();
}

function init(): void {
  window.addEventListener('keydown', captureKey, { capture: true });
  window.addEventListener(
    'click',
    ({ target }) => {
      if (!(target as Element).closest?.('[data-add]')) stopCapture();
    },
    { capture: true },
  );
  byId('keysReset').addEventListener('click', () => void reset());
  I18N.onChange(render);
}

export const ShortcutsWindow = { init, openModal };
