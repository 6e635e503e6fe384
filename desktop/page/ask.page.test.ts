/*
 * Puts questions on a real page and answers them with key presses and clicks, because focus,
 * Escape and button activation come from the browser's own dialog. Calling ask opens the box at
 * once, but its promise settles only when the box closes. So each test keeps the promise, acts on
 * the box, and awaits the index of the chosen button last.
 */
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ask } from './ask';

const question = {
  message: '<b>Film</b>',
  detail: 'Na pewno?',
  buttons: ['Tak', 'Nie', 'Anuluj'],
  cancel: 2,
};

// A box left by a failed test would be the first "dialog" that the next test finds.
afterEach(() => document.body.replaceChildren());

test('keys and clicks choose a button, and the focus returns', async () => {
  const field = document.createElement('input');
  const editorKeys: string[] = [];
  document.body.append(field);
  // Hears only what bubbles up to the document; the box stops its keydown events, so the list must
  // stay empty.
  document.addEventListener('keydown', (event) => editorKeys.push(event.key));
  field.focus();

  // Each round ends with the focus back in the field, which is also the starting point of the next
  // one.
  const choose = async (act: () => Promise<void>) => {
    const answer = ask(question);
    await act();
    const chosen = await answer;
    expect(document.querySelector('dialog')).toBeNull();
    expect(document.activeElement).toBe(field);
    return chosen;
  };
  expect(await choose(() => userEvent.keyboard('{Enter}'))).toBe(0);
  expect(await choose(() => userEvent.keyboard('{Escape}'))).toBe(2);
  // The first button has the focus when the box opens, so Enter alone gives 0 and one Tab before
  // it gives 1.
  expect(await choose(() => userEvent.keyboard('{Tab}{Enter}'))).toBe(1);
  expect(await choose(() => userEvent.click(document.querySelectorAll('dialog button')[1]))).toBe(1);
  expect(editorKeys).toEqual([]);
});

test('a held key that raised the question does not answer it', async () => {
  const button = document.createElement('button');
  document.body.append(button);
  let answer: Promise<number> | undefined;
  button.addEventListener('click', () => void (answer = ask(question)));
  button.focus();
  // Two keydowns, then the release. The first clicks the button and opens the question; the second
  // is a repeat that lands in the box and would answer 0 if it were not cancelled.
  await userEvent.keyboard('{Enter>2/}');
  expect(document.querySelector('dialog')).not.toBeNull();
  await userEvent.keyboard('{Escape}');
  expect(await answer).toBe(2);
});

test('a question without a way out waits for a button, and nothing is dropped past it', async () => {
  const answer = ask({ message: 'Restore?', buttons: ['Yes', 'No'] });
  // With no cancel index the box must ignore Escape; if it closed, the promise would resolve to 0
  // and no button would be left to click.
  await userEvent.keyboard('{Escape}');
  const drop = new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer: new DataTransfer() });
  document.querySelector('dialog')!.dispatchEvent(drop);
  expect(drop.defaultPrevented).toBe(true);
  await userEvent.click(document.querySelectorAll('dialog button')[1]);
  expect(await answer).toBe(1);
});

test('texts are shown as they are, never as markup', async () => {
  const answer = ask(question);
  const box = document.querySelector('dialog')!;
  expect(box.querySelector('b')).toBeNull();
  expect(box.textContent).toBe('<b>Film</b>Na pewno?TakNieAnuluj');
  await userEvent.keyboard('{Escape}');
  await answer;
});

// A question mark inside quotes does not end the headline. In the last row it ends the text, so
// nothing remains and no detail paragraph is made: hence undefined.
test.each([
  ['Save first?\nIt takes a moment.', 'Save first?', 'It takes a moment.'],
  ['Copy 4 files into “Why? Now”? They take room.', 'Copy 4 files into “Why? Now”?', 'They take room.'],
  ['Nobody saved it. Open another?', 'Nobody saved it. Open another?', undefined],
])('the question itself is the headline: %s', async (message, headline, rest) => {
  const answer = ask({ message, buttons: ['Yes'], cancel: 0 });
  expect(document.querySelector('.ask-message')!.textContent).toBe(headline);
  expect(document.querySelector('.ask-detail')?.textContent).toBe(rest);
  await userEvent.keyboard('{Escape}');
  await answer;
});
