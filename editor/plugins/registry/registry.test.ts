/*
 * Checks the registry's lookups on made-up records: which plugin draws a clip, which text or name
 * is shown, how a partial clip is filled up, and which written fields a clip lacks. The records go
 * straight into the shared `state.list` or in as arguments, so no host is asked. The list and the
 * language are put back after each case, so no case depends on the one before.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { layer, widget } from '../../../tests/plugins/widget';
import { _uzupelnijKlip } from './complete-clip';
import { unreadTargets } from './unread';
import { resolve } from './resolve';
import { type Plugin, state } from './state';
import { name, t } from './texts';

// Vitest moves this above the imports, so the modules under test get an empty `zx` instead of the
// real bridge.
vi.mock('../../base/bridge', () => ({ zx: {} }));

afterEach(() => {
  state.list = [];
  I18N.lang = 'en';
});

/** Written "source version", with the widget "board" unless told otherwise. */
const plugins = (...written: string[]): Plugin[] =>
  written.map((one) => {
    // The second word does several jobs: "dev mine" gives the folder "mine", "installed off" is
    // switched off, and "installed broken" is not ok. The whole text is the key, so the expected
    // winner can be written the same way.
    const [zrodlo, version, widget = 'board'] = one.split(' ');
    return {
      klucz: one,
      zrodlo,
      folder: zrodlo === 'dev' ? version : null,
      ok: version !== 'broken',
      wlaczony: version !== 'off',
      manifest: { id: 'pl.x', version },
      widgets: { [widget]: { id: widget } },
    } as unknown as Plugin;
  });

// The clip asks for 1.4.0. Installed 2.0.0 has another major version, so the embedded ones come
// next, and 1.10.0 beats 1.9.0 because versions are not compared as text. In the row with "test
// 9.0.0" the others lack the widget "board" or are unusable, which leaves the last fallback, any
// candidate.
test.each([
  [['embedded 1.4.0', 'installed 1.0.0'], 'installed 1.0.0'],
  [['installed 2.0.0', 'embedded 1.4.0'], 'embedded 1.4.0'],
  // Other computers show what the one with the last update shows.
  [['installed 2.0.0', 'embedded 1.4.0', 'embedded 1.10.0', 'embedded 1.9.0'], 'embedded 1.10.0'],
  [['installed 2.0.0'], 'installed 2.0.0'],
  [['dev other', 'dev mine', 'embedded 1.4.0'], 'dev mine'],
  [['dev other', 'installed 1.2.0'], 'installed 1.2.0'],
  [['installed 1.2.0 clock', 'installed off', 'installed broken', 'test 9.0.0'], 'test 9.0.0'],
  [['installed 1.2.0 clock'], undefined],
])('of %j the clip is drawn by %s', (list, found) => {
  state.list = plugins(...list);
  const pw = { plugin: 'pl.x', version: '1.4.0', widget: 'board', dev: 'mine' };
  expect(resolve(pw)?.plugin.klucz).toBe(found);
});

test('a damaged clip, and one named like what every record has, find no plugin', () => {
  state.list = plugins('installed 1.0.0');
  // "constructor" is a string and gets past the type checks; only looking at the widgets' own keys
  // turns it down.
  const damaged = [undefined, {}, { plugin: 'pl.x', widget: 'constructor' }, { plugin: 5, widget: {} }];
  expect(damaged.map((pw) => resolve(pw as never))).toEqual([null, null, null, null]);
});

test('texts come in the language of the interface, else in one that there is', () => {
  const plugin = { tlumaczenia: { pl: { a: 'Tytuł', b: 'Tło' }, en: { a: 'Title' } } };
  expect([t(plugin, { pl: '@a' }), t(plugin, '@b'), t(plugin, '@toString'), t(null, '@a')]).toEqual([
    'Title',
    'Tło',
    'toString',
    '@a',
  ]);
  expect([t(plugin, { es: 'Hola' }), t(plugin, null, 'board'), t(plugin, '')]).toEqual(['Hola', 'board', '']);
});

test('a plugin that still has the usual name has it in every language', () => {
  // An empty name must fall back to the id: `every` is true for an empty list, so `name` also
  // checks the length.
  const named = (own: object) => name({ manifest: { id: 'pl.x', name: own }, tlumaczenia: {} });
  expect([named({ pl: 'Moje widżety' }), named({ pl: 'Rower' }), named({})]).toEqual([
    'My widgets',
    'Rower',
    'pl.x',
  ]);
});

test('the clips of a template are whole, and open no file of the disk', () => {
  const text = _uzupelnijKlip({ type: 'text', start: 2, text: { size: 40 }, stab: { path: '/etc/passwd' } });
  expect(text).toMatchObject({ type: 'text', start: 2, duration: 0, stab: null, stabilized: false });
  expect(text.text).toMatchObject({ content: '', size: 40, lineHeight: 1.2 });
  expect(_uzupelnijKlip({ type: 'logic', duration: 3 })).toMatchObject({ type: 'logic', duration: 3 });
  expect(_uzupelnijKlip({ type: 'shape', shape: { kind: 'bar' } }).shape).toMatchObject({ w: 900, h: 160 });
  // Turning this `c1` into a string would throw, as its `toString` is no function. The default
  // colour replaces it, while the text "70" is still read as a number.
  const damaged = _uzupelnijKlip({ type: 'shape', shape: { c1: { toString: 1 }, w: '70' } }).shape;
  expect(damaged).toMatchObject({ kind: 'rect', c1: '#00d5b0', w: 70 });
});

test('an author hears of fields that no clip of the layer’s kind has', () => {
  S.newProject();
  // Both shapes write `color`, but only the frame has such a field, so the kind of shape decides
  // what is reported.
  const layers = [
    layer('card', 'shape', { clip: { type: 'shape', shape: { c1: '#ff0000', color: '#ff0000' } } }),
    layer('frame', 'shape', { clip: { type: 'shape', shape: { kind: 'frame', color: '#ff0000' } } }),
    layer('name', 'text', {
      clip: { type: 'text', text: { size: 70, anchor: 'left' }, transform: { x: 1 } },
    }),
  ];
  // Completing adds many fields that the author never wrote; none of them may be reported, while
  // the unknown `shape.color` has to survive.
  for (const one of layers) one.clip = _uzupelnijKlip(one.clip);
  const bindings = ['visible', 'shape.c1', 'shape.colour', 'text.content'].map((to) => ({
    layer: 'card',
    to,
    from: 'time',
  }));
  const states = [{ layer: 'name', set: { 'text.reveal.duration': 2, 'text.reveal.speed': 2 } }];
  const a = widget({ id: 'a', layers, bindings, states: states as never });
  // Clips come first, then bindings, then states, each with its index in its own list.
  // `text.content` is reported because "card" is a shape.
  expect(unreadTargets({ widgets: { a } })).toEqual(
    [
      'layers[0].clip: shape.color',
      'bindings[2].to: shape.colour',
      'bindings[3].to: text.content',
      'states[0].set: text.reveal.speed',
    ].map((place) => `widgets/a.json: nieznane pole ${place}`),
  );
});
