/*
 * Drives the colour picker in a browser page, from opening it on a colour field to the events that
 * the page hears. Each test gets a fresh field inside `main`, whose listeners write every bubbling
 * "input" and "change" with its value to `heard`. Tests then press, type or use keys, and compare
 * the field's value, `heard` and the recent colours.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { settings } from '../../base/settings/settings';
import '../../styles/editor.css';
import { ColorPick } from './colour-picker';
import { MODE_KEY } from './draw';
import { install } from './field-value';
import { open } from './open';
import { _pushRecent, _recent, RECENT_KEY } from './recent';
import { close } from './send';

const find = <T extends HTMLElement>(selector: string): T => document.querySelector<T>(selector)!;
const colour = (): HTMLInputElement => find<HTMLInputElement>('#colour');
const isOpen = (): boolean => !find('#colorPick').hidden;
const heard: string[] = [];

beforeAll(() => {
  ColorPick.wire();
  document.body.insertAdjacentHTML('beforeend', '<main></main>');
  // The listeners sit on `main` because the field is replaced before each test, while `main`
  // stays.
  for (const type of ['input', 'change'] as const)
    find('main').addEventListener(type, ({ target }) => {
      heard.push(`${type} ${(target as HTMLInputElement).value}`);
    });
});

beforeEach(() => {
  // Closing comes first, while the field of the previous test still stands. That may raise events,
  // so `heard` is emptied last.
  close(false);
  for (const key of [RECENT_KEY, MODE_KEY]) settings.removeItem(key);
  find('main').innerHTML = '<label>Colour <input type="color" id="colour" value="#336699"></label>';
  heard.length = 0;
});

/** Presses, and lets go, at a share of the width and height. */
function press(selector: string, x: number, y = 0.5): void {
  const { left, top, width, height } = find(selector).getBoundingClientRect();
  const at = { clientX: left + x * width, clientY: top + y * height, pointerId: 1, bubbles: true };
  // The browser knows no active pointer with this id, as the event is made by hand; the real
  // method would throw. One "pointerdown" is enough, since the picker sets the colour on the press
  // itself.
  find(selector).setPointerCapture = () => {};
  find(selector).dispatchEvent(new PointerEvent('pointerdown', at));
}

/** Types into a number field as a whole. */
function type(key: string, text: string): void {
  const field = find<HTMLInputElement>(`#colorPick [data-key="${key}"]`);
  field.value = text;
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

const shown = (key: string): string => find<HTMLInputElement>(`#colorPick [data-key="${key}"]`).value;

// An alpha of ff is left out as fully opaque, short forms double their digits, and text that is no
// colour gives black.
test.each([
  ['#11223380', '#11223380', '#112233'],
  ['#112233ff', '#112233', '#112233'],
  ['#ABC', '#aabbcc', '#aabbcc'],
  ['nothing', '#000000', '#000000'],
])('a colour field that is given %s holds %s, or %s without transparency', (text, own, opaque) => {
  install();
  colour().value = text;
  expect(colour().value).toBe(own);
  // The value isn't written again, so the transparency has to be dropped when it is read.
  colour().dataset.noAlpha = '';
  expect(colour().value).toBe(opaque);
});

test('a colour that must be opaque is offered no transparency', async () => {
  colour().dataset.noAlpha = '';
  await userEvent.click(colour());
  const isSeen = ['.cp-hue', '.cp-alpha', '[data-key="a"]'].map((part) => find(part).checkVisibility());
  expect(isSeen).toEqual([true, false, false]);
});

test('looking at the picker changes nothing', async () => {
  await userEvent.click(colour());
  expect(isOpen()).toBe(true);
  await userEvent.click(colour());
  expect([isOpen(), heard, _recent()]).toEqual([false, [], []]);
});

// #336699 has the hue 210, so the corner of full saturation and brightness gives #0080ff. The
// second press there changes nothing and stays silent. Half of the alpha strip adds 80, and the
// click outside ends the pick with the only "change".
test('a pick raises "input" for each new colour and one "change" at its end', async () => {
  await userEvent.click(colour());
  press('.cp-square', 1, 0);
  press('.cp-square', 1, 0);
  press('.cp-alpha', 0.5);
  await userEvent.click(document.body);
  expect(heard).toEqual(['input #0080ff', 'input #0080ff80', 'change #0080ff80']);
  expect(_recent()).toEqual(['#0080ff80']);
});

// Hue 0 turns #112233 into #331111 and leaves the alpha alone. `cancelled` is true only while the
// old colour is being put back, so a listener can tell that "input" from a pick, and false again
// afterwards.
test('Escape gives the old colour back and says that it was cancelled', async () => {
  const cancelled: boolean[] = [];
  colour().addEventListener('input', () => cancelled.push(ColorPick.cancelled));
  colour().value = '#11223380';
  await userEvent.click(colour());
  press('.cp-hue', 0);
  await userEvent.keyboard('{Escape}');
  expect(heard).toEqual(['input #33111180', 'input #11223380', 'change #11223380']);
  expect([cancelled, ColorPick.cancelled]).toEqual([[false, true], false]);
  expect(_recent()).toEqual([]);
});

// The first Enter meets an unchanged colour and raises nothing. With `data-off` set, the same
// colour counts as a new choice, so the one pair of events comes from the second Enter.
test('Enter takes a colour that was switched off as it is shown', async () => {
  await userEvent.click(colour());
  await userEvent.keyboard('{Enter}');
  colour().dataset.off = '';
  await userEvent.click(colour());
  await userEvent.keyboard('{Enter}');
  expect(heard).toEqual(['input #336699', 'change #336699']);
});

test('a colour is typed as it comes: what is none yet waits', async () => {
  await userEvent.click(colour());
  await userEvent.fill(find('#colorPick [data-key="hex"]'), '');
  // Letter by letter, "#123" and "#1234" are already colours in short form, "#12345" is none and
  // raises nothing, and "#123456" is one again.
  await userEvent.type(find('#colorPick [data-key="hex"]'), '#123456');
  expect(heard).toEqual(['input #112233', 'input #11223344', 'input #123456']);
  // An emptied alpha field counts as 0, hence the 00 at the end.
  type('a', '');
  expect(colour().value).toBe('#12345600');
});

// The last column is the hue shown afterwards. Grey has none of its own, so it keeps that of the
// step before: with r and g at 128 the colour is #808099, hue 240. A hue of 400 wraps round to 40,
// while 999 for green is cut to 255.
test.each([
  ['rgb', { r: '128', g: '128', b: '128' }, '#808080', '240'],
  ['hsl', { h: '400' }, '#997733', '40'],
  ['rgb', { g: '999' }, '#33ff99', '150'],
])('numbers as %s: %o', async (mode, numbers, result, hue) => {
  await userEvent.click(colour());
  await userEvent.selectOptions(find('.cp-mode'), mode);
  for (const [key, text] of Object.entries(numbers)) type(key, text);
  expect(colour().value).toBe(result);
  await userEvent.selectOptions(find('.cp-mode'), 'hsl');
  expect(shown('h')).toBe(hue);
});

test('the colours picked last are kept once each, the newest first', () => {
  // The stored list holds two entries that are no colours, which must be skipped, and #ABCDEF,
  // which must be recognised as #abcdef and move to the front instead of appearing twice.
  settings.setItem(RECENT_KEY, '["#000001", "no", 5, "#ABCDEF"]');
  for (const text of ['#abcdef', 'nothing']) _pushRecent(text);
  expect(_recent()).toEqual(['#abcdef', '#000001']);
  // Adds #111110 to #111126, one more than the 16 that are kept, so the oldest of them drops out
  // and #111111 is last.
  for (let i = 0; i < 17; i++) _pushRecent(`#1111${10 + i}`);
  expect([_recent().length, _recent().at(-1)]).toEqual([16, '#111111']);
});

test('no key reaches the film while the picker is open', async () => {
  const onKey = vi.fn<() => void>();
  document.addEventListener('keydown', onKey);
  await userEvent.click(colour());
  await userEvent.keyboard('{Delete} ');
  // The field lies outside the popup, so its keys don't pass the popup's own handler and have to
  // be stopped as well.
  colour().focus();
  await userEvent.keyboard('{Delete} ');
  expect([onKey.mock.calls.length, isOpen()]).toEqual([0, true]);
  document.removeEventListener('keydown', onKey);
});

test('Tab leads round through the picker, in both directions', async () => {
  await userEvent.click(colour());
  const [first, last] = [find('#colorPick button'), find('#colorPick [data-key="a"]')];
  // Right after opening, going backwards must already wrap to the last control, the alpha field.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(document.activeElement).toBe(last);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe(first);
});

test('a field that is gone hears nothing, and the picker closes', async () => {
  await userEvent.click(colour());
  // Takes the field away while its picker is open; the next press has nowhere to send a colour.
  find('main').replaceChildren();
  press('.cp-hue', 0);
  expect([isOpen(), heard]).toEqual([false, []]);
});

test.each([
  ['below its field', 20, 20],
  ['above a field at the bottom', 20, innerHeight - 40],
  ['within the window at its right edge', innerWidth - 20, 20],
])('the picker opens %s', (_, left, top) => {
  colour().style.cssText = `position: fixed; left: ${left}px; top: ${top}px`;
  open(colour());
  const box = find('#colorPick').getBoundingClientRect();
  const field = colour().getBoundingClientRect();
  // The left edges line up unless the box would come closer than 6 pixels to the window's right
  // edge. With a window of 800 and a box of 240, a field at 780 gets its box at 554.
  expect(box.left).toBe(Math.min(left, innerWidth - box.width - 6));
  // 4 pixels stay between field and box, on whichever side it opens.
  expect(box.top).toBe(top === 20 ? field.bottom + 4 : field.top - 4 - box.height);
});
