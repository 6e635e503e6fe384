/*
 * Renders the tiles into a real page from made-up plugins and reads back headings, texts, clicks
 * and pixels. `Plugins.list` is replaced before each render, and the call that adds a clip is
 * mocked, so a click only records its arguments.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { picture } from '../../../tests/page/pixels';
import { texts } from '../../../tests/page/panel';
import { widget } from '../../../tests/plugins/widget';
import { S } from '../../model/s';
import { type Plugin, Plugins } from '../plugins';
import { renderTiles } from './tiles';

/**
 * `vi.mock` is moved above the imports, so the array that its factory uses must be hoisted as
 * well.
 */
const added = vi.hoisted(() => [] as string[][]);
vi.mock('../clip/add', () => ({ add: (...ids: string[]) => added.push(ids) }));

/**
 * The manifest lists "b" before "a", which is the order expected of the tiles. "gone" has no
 * definition and "toString" exists only as an inherited method; neither may give a tile.
 */
const plugin = (klucz: string, changes: Partial<Plugin> = {}) =>
  ({
    klucz,
    zrodlo: 'installed',
    ok: true,
    wlaczony: true,
    manifest: { version: '1.0.0', name: { en: klucz }, widgets: ['b', 'gone', 'toString', 'a'] },
    tlumaczenia: { en: { said: 'Said' } },
    widgets: {
      a: widget({ id: 'a', name: { en: '<b>A</b>' } }),
      b: widget({ id: 'b', name: { en: '@said' }, description: { en: 'What it is' } }),
    },
    ...changes,
  }) as Plugin;

beforeAll(() => {
  document.body.innerHTML = '<div><div id="pluginTiles"></div></div>';
  S.newProject();
});

test('usable plugins show their widgets in their own order', () => {
  Plugins.list = [
    plugin('First'),
    plugin('Off', { wlaczony: false }),
    plugin('Broken', { ok: false }),
    plugin('Empty', { widgets: {} }),
    plugin('Mine', { zrodlo: 'dev' }),
    plugin('Theirs', { zrodlo: 'embedded' }),
  ];
  renderTiles();
  expect(texts('h3')).toEqual([
    '🧩 First 1.0.0',
    '🧩 Mine 1.0.0 · working',
    '🧩 Theirs 1.0.0 · from project',
  ]);
  expect(texts('.tile').slice(0, 2)).toEqual(['🧩 SaidWhat it is', '🧩 <b>A</b>']);
  document.querySelector<HTMLElement>('.tile')!.click();
  expect(added).toEqual([['First', 'b']]);
});

test('the author’s picture stands on the tile', async () => {
  const preview = new Image();
  // Half of 168 by 96, so the picture fills the tile without margins.
  preview.src = picture(84, 48, () => [255, 0, 0, 255]).toDataURL();
  await preview.decode();
  Plugins.list = [plugin('Drawn')];
  Plugins._loaded = new Map([['Drawn', { images: new Map([['previews/b.png', preview]]) }]]) as never;
  renderTiles();
  const canvas = document.querySelector('canvas')!;
  // The drawing may come after `renderTiles` returns, so the check is repeated. Row 100 lies
  // beyond the tile's 96 px and is there only because the canvas is sharper than its nominal size.
  await vi.waitFor(() =>
    expect([...canvas.getContext('2d')!.getImageData(100, 100, 1, 1).data]).toEqual([255, 0, 0, 255]),
  );
});
