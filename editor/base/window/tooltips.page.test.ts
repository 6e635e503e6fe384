/*
 * Drives the tooltips with a real pointer and keyboard on one small page. The page is built and
 * the listeners are attached once, so the tests share the tooltip box and its state and run in
 * order. Moving the mouse onto the untitled paragraph is how a test ends a hover: it closes the
 * tooltip and hands the title back to its owner. The last test fills that paragraph with controls
 * of its own.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../styles/editor.css';
import { initTooltips, setTitle } from './tooltips';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const shown = (): string | undefined => document.querySelector('.tooltip.open')?.textContent;

beforeAll(() => {
  document.body.innerHTML = `<div id="row" title="Row" style="padding: 30px">
    <button id="inner" title="Inner">1</button><button id="greyed" title="Not yet" disabled>2</button>
    <input id="name" /></div><p id="else">3</p>`;
  initTooltips();
});

test('the element under the mouse shows its title, and has it back afterwards', async () => {
  for (const [id, text] of [
    ['inner', 'Inner'],
    ['greyed', 'Not yet'],
    ['row', 'Row'],
  ] as const) {
    // The row is hovered inside its padding of 30 px, because over one of its buttons that
    // button's own title would win.
    await userEvent.hover(find(id), id === 'row' ? { position: { x: 5, y: 5 } } : {});
    await vi.waitFor(() => expect(shown()).toBe(text));
    expect(find(id).title).toBe('');
  }
  await userEvent.hover(find('else'));
  // No wait is needed here: leaving closes the box within the mouse event itself, while opening
  // goes through a timer.
  expect(shown()).toBeUndefined();
  expect([find('row').title, find('inner').title, find('greyed').title]).toEqual(['Row', 'Inner', 'Not yet']);
});

test('the keyboard shows the title of what it reaches, and leaves it to screen readers', async () => {
  find('name').focus();
  // Going backwards from the field skips the disabled button and lands on the first one. The Tab
  // press is noted before the focus moves, and without it the focus would open nothing.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  await vi.waitFor(() => expect(shown()).toBe('Inner'));
  expect(find('inner').title).toBe('Inner');
  // The page has scrolled under the mouse.
  find('else').dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
  // The event made by hand has a movement of 0 in both directions, so it counts as a resting mouse
  // and doesn't end the walk by keyboard.
  expect(shown()).toBe('Inner');
  await userEvent.keyboard('{Escape}');
  expect(shown()).toBeUndefined();
});

test('a title that changes under the mouse stays changed', async () => {
  await userEvent.hover(find('inner'));
  // The title is empty at this moment, its text being kept aside. On leaving, the kept text goes
  // back only if the title is still empty, so it can't overwrite this one.
  find('inner').title = 'Changed';
  await userEvent.hover(find('else'));
  expect(find('inner').title).toBe('Changed');
});

test('a title for a part of an element goes when the mouse leaves that part', async () => {
  const change = async (title: string, x: number): Promise<void> => {
    setTitle(find('inner'), title);
    await userEvent.hover(find('inner'), { position: { x, y: 5 } });
  };
  await change('Part', 5);
  await vi.waitFor(() => expect(shown()).toBe('Part'));
  // Clearing the owner's title ends its hold first, so the old text isn't put back later. The step
  // from 5 to 8 makes the mouse move, and the search then climbs to the row.
  await change('', 8);
  await vi.waitFor(() => expect(shown()).toBe('Row'));
  await userEvent.hover(find('else'));
  expect(find('inner').title).toBe('');
});

test('who writes a name is not told about what the field stands in', async () => {
  await userEvent.hover(find('row'), { position: { x: 5, y: 5 } });
  expect(find('row').title).toBe('');
  find('name').focus();
  await userEvent.hover(find('name'));
  // The row gave up its title when it was hovered; entering the focused field must return it,
  // although the field lies inside the row.
  expect(find('row').title).toBe('Row');
  expect(shown()).toBeUndefined();
});

test('what can be read anyway is not said again, and a list that cuts its text says all of it', async () => {
  // The heart is left out of the comparison, so the first button counts as readable. The second
  // has the same words but is too narrow for them.
  find('else').innerHTML = `<button id="read" title="Golden hour">Golden hour ❤</button>
    <button id="cut" title="Golden hour" style="width: 40px; overflow: hidden">Golden hour</button>
    <select id="list" style="width: 90px"><option>Normal (no blending)</option></select>`;
  for (const [id, text] of [
    ['cut', 'Golden hour'],
    ['list', 'Normal (no blending)'],
  ] as const) {
    await userEvent.hover(find(id));
    await vi.waitFor(() => expect(shown()).toBe(text));
    // So soon after another, a tooltip would come at once.
    await userEvent.hover(find('read'));
    expect(shown()).toBeUndefined();
  }
  // The list's text came from its selected option, so there is no title to give back.
  expect(find('list').title).toBe('');
});
