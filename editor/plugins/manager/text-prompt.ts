// A dialog with text fields, over whatever dialog is open.
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { el, textEl } from '../../base/window/elements';
import { iconButton } from '../../base/window/icons';
import { uid } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';

interface PromptField<Key extends string> {
  /** Names the field's text in the answer. */
  klucz: Key;
  /** Its label; may be empty. */
  etykieta: string;
  wartosc: string;
  /** Several lines. */
  wiele?: boolean;
}

interface Prompt<Key extends string> {
  title: string;
  hint?: string;
  fields: PromptField<Key>[];
  /** Answers false to keep the dialog open, with what was typed. */
  confirm(typed: Record<Key, string>): unknown;
}

/** An empty dialog, which is gone from the page once it's closed. */
export function makeDialog(
  title: string,
  onClose?: () => void,
): {
  dialog: HTMLElement;
  body: HTMLElement;
  foot: HTMLElement;
  close(): void;
} {
  const dialog = el('div', 'modal');
  dialog.id = uid();
  const close = (): void => {
    closeDialog(dialog.id);
    dialog.remove();
    onClose?.();
  };
  const box = el('div', 'modal-box');
  box.role = 'dialog';
  box.ariaModal = 'true';
  box.ariaLabel = title;
  const head = el('header', 'modal-head');
  head.append(textEl('h2', '', title), iconButton('x', I18N.t('plugins.close'), close));
  const body = el('div', 'modal-body');
  const foot = el('footer', 'modal-foot');
  box.append(head, body, foot);
  dialog.append(box);
  document.body.append(dialog);
  openDialog(dialog.id);
  return { dialog, body, foot, close };
}

export function button(text: string, run: () => unknown, look = ''): HTMLButtonElement {
  const made = textEl('button', `btn ${look}`, text);
  made.addEventListener('click', () => void run());
  return made;
}

/** Keys belong to the text: Enter in it confirms nothing. */
export function keepKeys(field: HTMLElement): void {
  field.addEventListener('keydown', (press) => press.stopPropagation());
}

export function _oknoTekstu<Key extends string>({ title, hint, fields, confirm }: Prompt<Key>): HTMLElement {
  const { dialog, body, foot, close } = makeDialog(title);
  if (hint) body.append(textEl('p', 'hint', hint));
  const typed = fields.map(({ klucz, etykieta, wartosc, wiele }) => {
    const field = el(wiele ? 'textarea' : 'input');
    field.value = wartosc;
    field.spellcheck = false;
    keepKeys(field);
    const row = el('label', 'field');
    if (etykieta) row.append(textEl('span', '', etykieta));
    row.append(field);
    body.append(row);
    return [klucz, field] as const;
  });
  const ok = button(
    'OK',
    async () => {
      // A second click would make a second plugin.
      ok.disabled = true;
      const answer = Object.fromEntries(typed.map(([key, { value }]) => [key, value])) as Record<Key, string>;
      if ((await confirm(answer)) === false) ok.disabled = false;
      else close();
    },
    'primary',
  );
  foot.append(button(I18N.t('plugins.cancel'), close), ok);
  // What is typed takes the place of the suggestion.
  const first = typed[0]?.[1];
  first?.focus();
  first?.select();
  return dialog;
}
