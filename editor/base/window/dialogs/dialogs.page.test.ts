import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../../styles/editor.css';
import { underCover } from './cover';
import { closeDialog, enterDialog, openDialog, wireModals } from './dialogs';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const focused = (): string => document.activeElement!.id;
const apply = vi.fn<() => void>();

const dialog = (name: string): string => `
  <div class="modal" id="${name}">
    <div class="modal-box">
      <header class="modal-head"><button data-close="${name}">x</button></header>
      <div class="modal-body"><input type="text" id="${name}Name"><select id="${name}List"></select></div>
      <footer class="modal-foot"><button class="primary" id="${name}Apply">Apply</button></footer>
    </div>
  </div>`;

beforeAll(() => {
  wireModals();
  document.addEventListener('keydown', (press) => press.key === 'Enter' && enterDialog(press));
});

beforeEach(() => {
  apply.mockReset();
  document.body.innerHTML = `<div id="topbar"><button id="opener">Open</button></div>${dialog('lower')}${dialog('upper')}`;
  find('opener').addEventListener('click', () => openDialog('lower'));
  for (const name of ['lower', 'upper'])
    find(`${name}Apply`).addEventListener('click', () => {
      apply();
      closeDialog(name);
    });
});

test('the keyboard goes into a dialog, and back to the control that opened it', async () => {
  find('opener').focus();
  await userEvent.keyboard('{Enter}{Tab}');
  expect(focused()).toBe('lowerName');
  // The same press must not reach the opener, which would open the dialog again.
  await userEvent.keyboard('{Enter}');
  expect([focused(), apply.mock.calls.length, find('lower').className]).toEqual(['opener', 1, 'modal']);
});

test('a dialog of the system gives the keys back to who works with them, not to what the mouse has clicked', async () => {
  find('topbar').innerHTML = '<button id="save">Save</button>';
  const save = find('save');
  let saved: Promise<unknown>;
  save.addEventListener('click', () => void (saved = underCover(async () => {})));
  await userEvent.click(save);
  await saved!;
  expect(focused()).toBe('');
  await userEvent.keyboard('{Tab}');
  save.focus();
  await userEvent.keyboard('{Enter}');
  await saved!;
  expect(focused()).toBe('save');
});

test('Enter belongs to the uppermost dialog, and there to a list that has the focus', async () => {
  openDialog('lower');
  find('lowerName').focus();
  openDialog('upper');
  find('upperList').focus();
  await userEvent.keyboard('{Enter}{Escape}');
  expect(apply).not.toHaveBeenCalled();
  (document.activeElement as HTMLElement).blur();
  await userEvent.keyboard('{Enter}');
  expect([find('lower').className, find('upper').className]).toEqual(['modal open', 'modal']);
  expect(focused()).toBe('lowerName');
});
