import { beforeAll, beforeEach, expect, test } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { Recent } from '../../base/settings/recent';
import { settings } from '../../base/settings/settings';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import preview from '../../preview/view/preview.html?raw';
import { TextClips } from '../../text/text-clips';
import { addMyEmoji, MY_KEY, myEmoji } from './my-emoji';
import html from './stickers-pane.html?raw';
import { Stickers } from './stickers';

const FAMILY = '👨‍👩‍👧‍👦';
const FLAG = '🏳️‍🌈';

const find = (selector: string): HTMLElement => document.querySelector<HTMLElement>(selector)!;
const all = (selector: string): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(selector)];
const notice = (): string => find('#toast').textContent;
const recent = (): (string | undefined)[] => all('.last-used [data-look]').map(({ dataset }) => dataset.look);

beforeAll(TextClips.init);
beforeEach(() => {
  document.body.innerHTML = `${preview}${html}<div id="toast"></div>`;
  settings.removeItem(MY_KEY);
  Recent.clear();
  film('text 0-4', 'video 0-60', 'audio');
  Stickers.render();
  Preview.init();
});

function type(text: string): void {
  const input = find('.sticker-add input') as HTMLInputElement;
  input.value = text;
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', cancelable: true }));
}

test('pasted emoji are kept one by one, however many characters each has', () => {
  type(` 😀${FAMILY} ${FLAG}😀`);
  expect(notice()).toBe('Added to “My emoji”: 3');
  expect(myEmoji()).toEqual([FLAG, FAMILY, '😀']);
  expect(all('.star.on').length).toBe(4);

  for (const nothing of [`${FAMILY}😀`, '   ', '']) {
    type(nothing);
    expect(notice()).toMatch(/^Nothing added/);
  }
  find('.remove').click();
  expect(myEmoji()).toEqual([FAMILY, '😀']);
  expect(S._undo).toHaveLength(0);
});

test('the list of own emoji has an end, and a damaged one is read as far as it goes', () => {
  addMyEmoji(Array.from({ length: 130 }, (_, i) => String.fromCodePoint(0x1f300 + i)).join(''));
  expect(myEmoji()).toHaveLength(120);
  expect(myEmoji()[0]).toBe(String.fromCodePoint(0x1f300 + 129));
  for (const [stored, read] of [
    ['["😀", 5, "", null]', ['😀']],
    ['{"a": 1}', []],
    ['[', []],
  ] as const) {
    settings.setItem(MY_KEY, stored);
    expect(myEmoji()).toEqual(read);
  }
});

test.each<[look: string, about: Partial<Clip>]>([
  ['s:ring', { type: 'shape', shape: expect.objectContaining({ kind: 'ring' }) }],
  ['f:cross', { type: 'shape', shape: expect.objectContaining({ kind: 'frame', style: 'cross' }) }],
  ['c:blur-circle', { type: 'censor', censor: { shape: 'blur-circle', pixels: 14, bw: false, blur: 50 } }],
  ['b:subBell', { type: 'text', animIn: { type: 'pop', duration: 0.45, ease: 'auto', amount: 1 } }],
  ['e:☝️', { type: 'text', text: expect.objectContaining({ content: '☝️', font: 'Segoe UI Emoji' }) }],
])('a click on %s puts it over the film at the playhead, in one step', (look, about) => {
  const click = (): void => find(`[data-look="${look}"]`).click();
  S.playhead = 4;
  click();
  expect(written()).toEqual(['text 0-4 4-8', 'video 0-60', 'audio']);
  expect(S.selectedClips()[0].clip).toMatchObject(about);
  S.playhead = 2;
  click();
  expect(written()).toEqual(['text 2-6', 'text 0-4 4-8', 'video 0-60', 'audio']);
  S.undo();
  S.undo();
  expect(written()).toEqual(['text 0-4', 'video 0-60', 'audio']);
});

test('stickers used last come first, without those that are no more', () => {
  for (const item of ['b:gone', 'f:gone', 's:gone', 'b:wow', 'f:film', 's:bar', `e:${FAMILY}`])
    Recent.push('sticker', item);
  Stickers.render();
  expect(recent()).toEqual([`e:${FAMILY}`, 's:bar', 'f:film', 'b:wow']);
});
