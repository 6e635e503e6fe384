import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Keys } from '../keys/keys';
import '../../styles/editor.css';
import { initMenus, wireMenu } from './menus';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const isOpen = (): boolean => find('menu').classList.contains('open');

beforeAll(initMenus);

beforeEach(() => {
  document.body.innerHTML = `<button id="arrow" style="position: fixed; inset: 0 auto auto 0; width: 20px; height: 20px"></button>
    <div class="dropmenu" id="menu" style="width: 200px; height: 90px"><button id="item"></button></div>`;
  wireMenu('arrow', 'menu');
});

test.each([
  ['below its arrow, flush right', 250, 100, 70, 124],
  ['inside the window at the left', 0, 100, 6, 124],
  ['inside the window at the right', innerWidth - 20, 100, innerWidth - 206, 124],
  ['above when there is no room below', 250, innerHeight - 60, 70, innerHeight - 154],
])('a menu opens %s', (_, x, y, left, top) => {
  find('arrow').style.translate = `${x}px ${y}px`;
  find('arrow').click();
  expect(find('menu').getBoundingClientRect()).toMatchObject({ left, top });
  find('arrow').click();
  expect(isOpen()).toBe(false);
});

test('the arrows walk through the open menu, and closing gives the focus back', () => {
  find('menu').innerHTML = `<button class="menu-item" id="first">1</button>
    <button class="menu-item" disabled>2</button><button class="menu-item" id="last">3</button>`;
  find('arrow').focus();
  find('arrow').click();
  const press = (key: string): string => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    return document.activeElement!.id;
  };
  expect(['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp', 'Escape'].map(press)).toEqual([
    'first',
    'last',
    'first',
    'last',
    'arrow',
  ]);
});

test('Space and Enter on a row and Escape mean the menu, and no command', () => {
  find('menu').innerHTML = '<button class="menu-item" id="row">1</button>';
  const heard: string[] = [];
  const hear = ({ key }: KeyboardEvent): unknown => heard.push(key);
  document.addEventListener('keydown', hear);
  find('arrow').click();
  find('row').focus();
  for (const key of ['x', ' ', 'Enter', 'Escape', 'Escape'])
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  document.removeEventListener('keydown', hear);
  expect(heard).toEqual(['x', 'Escape']);
});

test('it is closed before the clicked row acts', () => {
  const seen: boolean[] = [];
  find('item').addEventListener('click', () => seen.push(isOpen()));
  find('arrow').click();
  find('item').click();
  expect(seen).toEqual([false]);
});

test("a press elsewhere, Escape, a command's key and another window size close it, a press inside does not", () => {
  const items = [{ id: 'split', desc: 'sc.split' as const, def: ['B'], run: () => {} }];
  Keys.init([{ cap: 'modalShortcuts.grpEdit', items }], () => false);
  const type = (key: string): unknown =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  const press = (target: Element): unknown =>
    target.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  const closers = [
    () => press(document.body),
    () => type('Escape'),
    () => type('b'),
    () => window.dispatchEvent(new Event('resize')),
  ];
  for (const close of closers) {
    find('arrow').click();
    press(find('item'));
    expect(isOpen()).toBe(true);
    close();
    expect(isOpen()).toBe(false);
  }
});
