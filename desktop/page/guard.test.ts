/*
 * Tries the guard in a real window, from outside: the tests send scripts into the page with
 * evaluate and compare what comes back. The set-up leaves two helpers there, one that presses a
 * key and one that drops something, and both report whether the guard cancelled the event. All
 * tests share this one window and run in order, so what one leaves in the page is there for the
 * next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openTrialWindow } from '../fixtures/trial-window';

let trial: Awaited<ReturnType<typeof openTrialWindow>>;
beforeAll(async () => {
  trial = await openTrialWindow('/guarded');
  // The helpers are assigned without a declaration, which makes them globals that later scripts
  // can call. The guard listens in the capture phase and the listener here in the bubble phase, so
  // a key that the guard stops leaves "seen" false. The closing 0 makes the script's result a
  // plain number instead of a function.
  await trial.evaluate(`
    document.body.insertAdjacentHTML('beforeend', '<textarea></textarea><p>clip</p>');
    addEventListener('keydown', () => (seen = true));
    press = (target, init) => {
      seen = false;
      const event = new KeyboardEvent('keydown', { bubbles: true, cancelable: true, ...init });
      target.document.body.dispatchEvent(event);
      return (seen ? 'seen' : 'unseen') + (event.defaultPrevented ? ', cancelled' : '');
    };
    drag = (selector, type) => {
      const dataTransfer = new DataTransfer();
      if (type === 'Files') dataTransfer.items.add(new File([''], 'film.mp4'));
      else dataTransfer.setData(type, 'https://drop.example/');
      const event = new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer });
      document.querySelector(selector).dispatchEvent(event);
      return event.defaultPrevented;
    }; 0`);
});
afterAll(() => trial.end());

const control = { ctrlKey: true };
const both = { ctrlKey: true, shiftKey: true };

// "seen" alone means the guard left the key alone; "seen, cancelled" means the editor gets it but
// the browser does not act; "unseen" is for developer tools. Shift matters: Control+C stays with
// the text fields, while Control+Shift+C is cancelled. The macOS rows hold on other systems too,
// because the developer tools check accepts Command everywhere. With Option held the key is
// another character, so that row is recognised by its code.
test.each([
  ['an editor key', { key: 'a' }, 'seen'],
  ['copy', { key: 'c', ...control }, 'seen'],
  ['select all', { key: 'a', ...control }, 'seen'],
  ['delete a word', { key: 'Delete', ...control }, 'seen'],
  ['undo', { key: 'z', ...control }, 'seen'],
  ['a Polish letter typed with AltGr', { key: 'ł', ctrlKey: true, altKey: true }, 'seen'],
  ['reload', { key: 'F5' }, 'seen, cancelled'],
  ['reload without cache', { key: 'R', ...both }, 'seen, cancelled'],
  ['close', { key: 'w', ...control }, 'seen, cancelled'],
  ['zoom', { key: '+', ...control }, 'seen, cancelled'],
  ['back', { key: 'ArrowLeft', altKey: true }, 'seen, cancelled'],
  ['developer tools', { key: 'F12' }, 'unseen, cancelled'],
  ['developer tools', { key: 'I', ...both }, 'unseen, cancelled'],
  ['inspect', { key: 'c', ...both }, 'seen, cancelled'],
  ['console on macOS', { key: 'J', metaKey: true, shiftKey: true }, 'unseen, cancelled'],
  ['developer tools on macOS', { key: 'ˆ', code: 'KeyI', metaKey: true, altKey: true }, 'unseen, cancelled'],
])('%s %o is %s', async (_, init, outcome) => {
  expect(await trial.evaluate(`press(window, ${JSON.stringify(init)})`)).toBe(outcome);
});

test('the detached window has the same guard', async () => {
  // The guard opens a real window only for about:blank under the editor's window name; other calls
  // go to openExternal and return null. The value of the last line, the key press, is what
  // evaluate returns.
  const cancelled = await trial.evaluate(`
    child = open('about:blank', 'zx-kfeditor');
    child.document.body.append(document.querySelector('a').cloneNode());
    child.document.querySelector('a').click();
    press(child, { key: 'F12' })`);
  expect(cancelled).toBe('unseen, cancelled');
  // Compares the whole list, so a test before this one that sends an address outside would break
  // it.
  expect(await trial.evaluate('external')).toEqual(['https://link.example/']);
});

test('drops that nobody takes are refused, but text reaches a text field', async () => {
  const drops = [
    ['p', 'Files'],
    ['p', 'text/uri-list'],
    ['textarea', 'Files'],
    ['textarea', 'text/plain'],
  ];
  // True means refused. Only plain text over the text field is left for the browser to insert; a
  // file is refused even there.
  expect(await trial.evaluate(`${JSON.stringify(drops)}.map((drop) => drag(...drop))`)).toEqual([
    true,
    true,
    true,
    false,
  ]);
});

test('a minimised window opens films too', async () => {
  await trial.window.minimise();
  // The player must be created while the page is hidden, or the test would prove nothing.
  await expect.poll(() => trial.evaluate('document.visibilityState')).toBe('hidden');
  const film = 'data:audio/wav;base64,UklGRicAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQMAAACAgIA=';
  // Resolves with the name of whichever event comes first, so a stalled load shows up as "stalled"
  // in the comparison.
  const outcome = await trial.evaluate(`new Promise((resolve) => {
    const player = Object.assign(new Audio(), { preload: 'auto', src: '${film}' });
    player.onloadeddata = player.onstalled = ({ type }) => resolve(type);
  })`);
  expect(outcome).toBe('loadeddata');
});
