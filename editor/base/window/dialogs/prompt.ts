// Asks the user for a line of text, over whatever dialog is open.
import { closeDialog, openDialog } from './dialogs';
import { byId } from '../elements';

/** Null when the user cancelled. */
export function prompt(question: string, value = ''): Promise<string | null> {
  const text = byId<HTMLInputElement>('promptText');
  byId('promptLabel').textContent = question;
  text.value = value;
  openDialog('promptModal');
  text.focus();
  text.select();
  const answered = new AbortController();
  return new Promise((resolve) => {
    const answer = (typed: () => string | null) => () => {
      answered.abort();
      closeDialog('promptModal');
      resolve(typed());
    };
    byId('promptOk').addEventListener(
      'click',
      answer(() => text.value),
      answered,
    );
    byId('promptCancel').addEventListener(
      'click',
      answer(() => null),
      answered,
    );
  });
}
