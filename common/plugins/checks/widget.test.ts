/*
 * Runs `sprawdzWidget` on small definitions and compares both the normalised widget and the exact
 * Polish errors. The helpers `check`, `errors`, `param`, `list` and `layer` each wrap a few fields
 * in a definition that is otherwise valid, so an error can come only from the fields under test.
 * They all use the same `files`, which decide which assets and logic exist. Errors are mostly
 * compared as whole lists, so changing the order of the checks breaks tests as surely as changing
 * a text does.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { czysteDane } from '../format';
import { sprawdzWidget } from './widget';

/**
 * Names outside these sets, such as assets/c.png or assets/none.png, serve below as missing files.
 */
const files = {
  assets: new Set(['assets/a.png', 'assets/b.png', 'assets/a.mp3']),
  logika: new Set(['logic/a.js']),
};
/**
 * The least that passes as a layer. Bindings, states and sounds are tested on top of it.
 */
const shape = { id: 's', clip: { type: 'shape' } };

/**
 * `fields` are spread last and may replace the id or the layers. When no widget comes back, the
 * spread adds nothing and only `bledy` is left.
 */
const check = (fields: object, expectedId?: string) => {
  const { widget, bledy } = sprawdzWidget({ id: 'a', layers: [shape], ...fields }, files, expectedId);
  return { ...widget!, bledy };
};
const errors = (fields: object) => check(fields).bledy;

test('a definition written by hand needs little', () => {
  // The path is relative to the working directory, so the tests have to be started from the
  // directory that holds `tests`.
  const written = JSON.parse(readFileSync('tests/plugins/lower-third/widgets/name.json', 'utf8'));
  const { widget, bledy } = sprawdzWidget(written, files, 'name');
  expect(bledy).toEqual([]);
  // An empty object matches any object, but the lengths of the arrays must agree: four parameters,
  // four layers and four states.
  expect(widget).toMatchObject({
    canvas: [1920, 1080],
    place: 'keep',
    params: [{ key: 'person', multiline: false }, { label: { pl: '@role' } }, {}, { default: false }],
    layers: [{ name: 'bar' }, {}, {}, {}],
    states: [{ ease: 'ease-out' }, {}, {}, {}],
  });
});

test('what is no record is no widget', () => {
  for (const value of [null, [], 'x'])
    expect(sprawdzWidget(value)).toEqual({ bledy: ['widżet: to nie jest obiekt'] });
});

test('errors name their places', () => {
  // The first layer is dropped for lack of text, yet its id still counts. That is why the second
  // "t" is a repeat, and why the binding to "t" is accepted.
  const { bindings, bledy } = check(
    {
      id: 'b',
      layers: [
        { id: 't', clip: { type: 'text' } },
        { id: 't', clip: { type: 'shape' } },
      ],
      bindings: [{ layer: 't', to: 'visible', from: 'progress' }],
    },
    'a',
  );
  expect(bledy).toEqual([
    'id: „b" w pliku a.json',
    'layers[0]: warstwa tekstowa bez pola text',
    'layers[1].id: powtórzone t',
  ]);
  // A dropped layer is known all the same.
  expect(bindings).toHaveLength(1);
});

test('size and time are brought into their limits', () => {
  // Nine characters are one too many for an icon. A canvas that is no array gives the default size
  // without an error, and `dur` 0.1 is raised to 0.2.
  expect(check({ canvas: 'big', icon: 'x'.repeat(9), time: { dur: 0.1, in: -1 } })).toMatchObject({
    canvas: [1920, 1080],
    icon: '🧩',
    time: { dur: 0.2, in: 0, out: 0, mode: 'stretch' },
    bledy: [],
  });
  // 1.5 + 1 is 2.5, more than the 2 seconds of `dur`. Both times are reported but kept, and so is
  // the width, cut to a whole number.
  expect(check({ canvas: [1920.5, 1080], time: { dur: 2, in: 1.5, out: 1 } })).toMatchObject({
    canvas: [1920, 1080],
    time: { in: 1.5, out: 1 },
    bledy: ['canvas: [szerokość, wysokość] 160–7680', 'time: wejście + wyjście dłuższe niż cały widżet'],
  });
  // The object counts as 0 and 1e9 is above the limit, but both sides share one error.
  expect(errors({ canvas: [{}, 1e9] })).toHaveLength(1);
});

/**
 * For a dropped parameter `params[0]` is undefined, and the result holds only `bledy`.
 */
const param = (fields: object) => {
  const { params, bledy } = check({ params: [{ key: 'k', ...fields }] });
  return { ...params[0], bledy };
};

test('parameters are completed', () => {
  // The unusable default gives way to `min`; without `min`, as in the next case, it is 0.
  expect(param({ type: 'number', min: 5, default: 'x' })).toMatchObject({ default: 5, bledy: [] });
  expect(param({ type: 'number', min: 'x' })).toMatchObject({ default: 0, bledy: ['params[0].min: liczba'] });
  // The default is not cut to `maxLength`: three characters stay beside a limit of 2.
  expect(param({ type: 'text', default: 'abc', maxLength: 2 })).toMatchObject({
    default: 'abc',
    maxLength: 2,
  });
  expect(param({ type: 'text', maxLength: 10_000 })).toMatchObject({ maxLength: 4000 });
  // An empty text is a valid font and stays; only a missing one becomes Arial.
  expect(param({ type: 'font', default: '' })).toMatchObject({ default: '' });
  expect(param({ type: 'font' })).toMatchObject({ default: 'Arial' });
  // A whole number out of range is moved to the nearest limit, while a fraction drops the field.
  expect(param({ type: 'events', max: 0 })).toMatchObject({ default: [], max: 1 });
  expect(param({ type: 'events', max: 2.5 })).not.toHaveProperty('max');
  // Ż is a letter under `\p{L}` and is lowered with the rest; the space in "a b" rules that word
  // out.
  expect(param({ type: 'image', match: ['Oko', 'a b', 'Żuk'] })).toMatchObject({ match: ['oko', 'żuk'] });
  expect(param({ type: 'link', accept: ['a', 'b c'] })).toMatchObject({ accept: ['a'], bledy: [] });
  expect(param({ type: 'link', accept: 'a' })).toMatchObject({
    accept: [],
    bledy: ['params[0].accept: lista widżetów do powiązania'],
  });
  // The 5 is refused and "z" is no option, so the default is the first option kept.
  expect(param({ type: 'choice', options: ['x', ['y', { en: 'Y' }], 5], default: 'z' })).toMatchObject({
    options: [
      ['x', { pl: 'x' }],
      ['y', { en: 'Y' }],
    ],
    default: 'x',
    bledy: ['params[0].options: wartość to napis do 60 znaków'],
  });
});

test('parameters that nobody could set are dropped', () => {
  // "constructor" and "toString" are names that every plain object inherits. They must fail as a
  // key and as a type, just like a key that begins with a digit.
  const given = [
    5,
    { key: 'constructor' },
    { key: '1' },
    { key: 'a', type: 'toString' },
    { key: 'a', type: 'list' },
  ];
  const again = { key: 'c', type: 'color' };
  const { params, bledy } = check({ params: [...given, again, again] });
  // `toEqual` also proves that no hint, hidden flag or group is added when none was given.
  expect(params).toEqual([{ key: 'c', type: 'color', label: { pl: 'c' }, default: '#ffffff' }]);
  expect(bledy).toEqual([
    'params[0]: obiekt',
    'params[1].key: litery/cyfry/_ (do 40)',
    'params[2].key: litery/cyfry/_ (do 40)',
    'params[3].type: nieznany typ toString',
    'params[4].fields: 1–12 pól',
    'params: powtórzony klucz c',
  ]);
});

test('a line on a picture needs the picture, and its piece two numbers', () => {
  const number = (key: string, more = {}) => ({ key, type: 'number', ...more });
  // "a" names a number as its picture and loses line and piece together. "b" has a real picture
  // but a piece whose `w` is that picture, so it loses only the piece.
  const { params, bledy } = check({
    params: [
      number('a', { lineOn: 'b', lineSeg: { x: 'b', w: 'b' } }),
      number('b', { lineOn: 'face', lineSeg: { x: 'a', w: 'face' } }),
      { key: 'face', type: 'image', default: 'assets/none.png' },
    ],
  });
  expect(params[0]).not.toHaveProperty('lineSeg');
  expect(params[1]).toMatchObject({ lineOn: 'face' });
  // The missing file comes first, though its parameter is last: files are checked while the list
  // is read, lines after it. The missing file doesn't cost "b" its line.
  expect(bledy).toEqual([
    'params.face: brak pliku assets/none.png',
    'params.a.lineOn: brak parametru obrazu b',
    'params.b.lineSeg: x i w muszą być parametrami liczbowymi',
  ]);
});

/**
 * The empty label of "walk" is part of the setup: the first test below expects the value to stand
 * in for it.
 */
const list = (fields: object) =>
  param({
    type: 'list',
    fields: [
      { key: 'state', type: 'choice', options: [['walk', '']] },
      { key: 'image', type: 'image' },
      { key: 'x', type: 'number' },
    ],
    ...fields,
  });

test('lists keep records only, as many as there may be', () => {
  // The list is cut to three before what is no record is dropped. So the fourth item, { x: 2 }, is
  // lost although only one of the first three stays.
  expect(list({ max: 3, default: [5, { x: 1 }, [], { x: 2 }] })).toMatchObject({
    fields: [{ options: [['walk', { pl: 'walk' }]] }, {}, {}],
    default: [{ x: 1 }],
    bledy: [],
  });
});

test('the frames of a character lose only what is wrong', () => {
  const frames = { state: 'state', image: 'image' };
  // `dx` names a choice where a number is needed and `custom` has no name. Each goes with its own
  // error, and the rest of `frames` stays.
  expect(list({ frames: { ...frames, dx: 'state', dy: 'x', custom: { param: 'p' } } })).toMatchObject({
    frames: { ...frames, dy: 'x' },
    bledy: [
      'params[0].frames.dx: klucz pola typu number',
      'params[0].frames.custom: { param, name, fps?, loop? } — klucze',
    ],
  });
  // `state` and `image` are required, so a wrong one costs the whole of `frames`, not just the
  // field.
  const wrong = list({ frames: { ...frames, state: 'x' } });
  expect(wrong).not.toHaveProperty('frames');
  expect(wrong.bledy).toEqual(['params[0].frames: { state: pole choice, image: pole image, … }']);

  // Both numbers are over their limits: 100 frames per second become 60, and 70 items are cut to
  // 60. An anchor of 7 becomes 1, and the one whose name lacks assets/ is dropped.
  const walk = { fps: 100, items: Array.from({ length: 70 }, (_, x) => ({ x })) };
  const { builtin, anchors } = (
    list({
      frames: { ...frames, builtin: { walk }, anchors: { 'assets/a.png': 7, 'a.png': 0 } },
    }) as never as {
      frames: { builtin: { walk: { items: unknown[] } }; anchors: object };
    }
  ).frames;
  expect(builtin.walk).toMatchObject({ fps: 60, loop: true });
  expect(builtin.walk.items).toHaveLength(60);
  expect(anchors).toEqual({ 'assets/a.png': 1 });
});

/**
 * `fields` go into the layer and `more` into the widget around it, such as the `params` or `logic`
 * that the layer refers to.
 */
const layer = (fields: object, more = {}) => {
  const { layers, bledy } = check({ layers: [{ id: 'l', ...fields }], ...more });
  return { ...layers[0], bledy };
};

test('layers lose what belongs to a project, and nothing else', () => {
  // `speed` holds a text on purpose: values of fields that stay are not checked here.
  const clip = { type: 'shape', mediaId: 'm', children: [], follow: {}, groupId: 'g', speed: 'fast' };
  expect(layer({ clip }).clip).toEqual({ type: 'shape', speed: 'fast' });
});

test('layers need what they show', () => {
  const params = [{ key: 'p', type: 'image', default: '' }];
  const image = { clip: { type: 'image' } };
  // When both are given, a usable asset wins and the slot is dropped. With the bad path in the
  // next case, the slot takes over without an error.
  const both = layer({ ...image, asset: 'assets/a.png', slot: 'p' }, { params });
  expect(both).toMatchObject({ asset: 'assets/a.png', bledy: [] });
  expect(both).not.toHaveProperty('slot');
  expect(layer({ ...image, asset: 'assets/../a', slot: 'p' }, { params })).toMatchObject({
    slot: 'p',
    bledy: [],
  });
  expect(layer({ ...image, slot: 'toString' }).bledy).toEqual([
    'layers[0]: obraz potrzebuje asset (plik z assets/) albo slot (parametr typu image)',
  ]);
  // "p" exists but is a picture, and a video needs a parameter of type media.
  expect(layer({ clip: { type: 'video' }, slot: 'p' }, { params }).bledy).toEqual([
    'layers[0]: klip wideo potrzebuje slot (parametr typu media)',
  ]);
  // Two separate checks report this: one while the layers are read, the other in `sprawdzWidget`
  // once the logic file has been looked up.
  expect(layer({ clip: { type: 'logic' } }).bledy).toEqual([
    'layers[0]: warstwa „rysunek z logiki" wymaga pliku logiki widżetu',
    'layers.l: rysunek z logiki bez pliku logiki',
  ]);
  expect(layer({ clip: { type: 'logic' } }, { logic: 'logic/a.js' }).bledy).toEqual([]);
});

test('behaviours take numbers, switches and colours', () => {
  const { clip } = shape;
  // 1e9 is lowered to 100000 and "up" is reported as no number, while the colour "red" and
  // "url(x)" bring no error. A missing frame is reported, but its behaviour stays.
  expect(
    layer({
      clip,
      behaviors: [
        { type: 'shake', power: 1e9, on: true, way: 'up', color: 'red', colors: ['#000000', 'url(x)'] },
        { type: 'constructor' },
        { type: 'sprite', frames: ['assets/a.png', 'assets/c.png'] },
      ],
    }),
  ).toMatchObject({
    behaviors: [{ type: 'shake', power: 100_000, on: true, colors: ['#000000'] }, { type: 'sprite' }],
    bledy: [
      'layers[0].behaviors[0].way: liczba',
      'layers[0].behaviors[1]: nieznane zachowanie constructor',
      'layers[0]: brak klatki assets/c.png',
    ],
  });
});

const binding = { layer: 's', to: 'visible', from: 'progress' };

// The last column is the error without its `bindings[0]` prefix, or null where the binding is
// accepted. The first row passes though no parameter "hits" exists: events are tested by form,
// parameters by lookup.
test.each<[what: string, binding: object, error: string | null]>([
  ['an event', { from: 'event.hits.count' }, null],
  ['a key of 40 letters', { from: `logic.${'a'.repeat(40)}` }, null],
  ['an unknown parameter', { from: 'param.a' }, '.from: brak parametru a'],
  ['another question about events', { from: 'event.hits.first' }, '.from: nieznane źródło event.hits.first'],
  ['a third part', { from: 'item.a.b' }, '.from: nieznane źródło item.a.b'],
  ['an inherited name', { from: 'param.constructor' }, '.from: nieznane źródło param.constructor'],
  ['an inherited field', { to: 'transform.constructor' }, '.to: niedozwolone pole transform.constructor'],
  ['a whole record', { to: 'transform' }, '.to: niedozwolone pole transform'],
  ['a field too deep', { to: 'text.a.b.c' }, '.to: niedozwolone pole text.a.b.c'],
  ['a field outside the clip', { to: 'mediaId.x' }, '.to: niedozwolone pole mediaId.x'],
  ['a constant without a value', { from: 'const' }, '.value'],
  ['an unknown layer', { layer: {} }, '.layer: nieznana warstwa {}'],
])('a binding with %s', (_, fields, error) => {
  const { bindings, bledy } = check({ bindings: [{ ...binding, ...fields }] });
  expect(bledy).toEqual(error ? [`bindings[0]${error}`] : []);
  // A refused binding is dropped whole, not repaired.
  expect(bindings).toHaveLength(error ? 0 : 1);
});

test('maps keep what is valid', () => {
  // Gives the map as it was kept and the number of errors, since a faulty map doesn't cost the
  // binding.
  const map = (given: unknown) => {
    const { bindings, bledy } = check({ bindings: [{ ...binding, map: given }] });
    return [bindings[0].map, bledy.length];
  };
  expect(map({ in: [0, 1], out: ['#ff0000'] })).toEqual([{ in: [0, 1], out: ['#ff0000'] }, 0]);
  // Lengths that differ are reported, yet the map stays as given; in the next case the unusable
  // fields are dropped, and a `clamp` of 0 comes out as true.
  expect(map({ in: [0, 1, 2], out: [0, 1] })).toEqual([{ in: [0, 1, 2], out: [0, 1] }, 1]);
  expect(map({ in: ['0', 1], curve: 'toString', clamp: 0 })).toEqual([{ clamp: true }, 2]);
  expect(map({ clamp: false })).toEqual([{ clamp: false }, 0]);
  expect(map({})).toEqual([{}, 0]);
  expect(map([])).toEqual([undefined, 1]);
});

test('states have a condition and change fields', () => {
  // One field more than a state may set, so that the cut to 30 shows.
  const set = Object.fromEntries(Array.from({ length: 31 }, (_, i) => [`fx.a${i}`, i]));
  const { states, bledy } = check({
    states: [
      { layer: 's', when: { from: 'progress' }, set, dur: 99 },
      { layer: 's', when: { from: 'param.none' }, set: { id: 1 } },
      { layer: 's', when: { from: 'time', op: '=' }, set },
    ],
  });
  // A condition without `op` and `value` means "at least 1", and a `dur` of 99 is lowered to 30.
  // The second state stays with nothing to set; the third is dropped for its operator.
  expect(states).toMatchObject([
    { when: { from: 'progress', op: '>=', value: 1 }, dur: 30, ease: 'ease-out' },
    { set: {} },
  ]);
  expect(Object.keys(states[0].set)).toHaveLength(30);
  expect(bledy).toEqual(['states[1].set: id', 'states[2].when: {from, op, value}']);
});

test('sounds begin at moments', () => {
  const params = [{ key: 'hits', type: 'events' }];
  const at = (moment: unknown) => errors({ params, sounds: [{ asset: 'assets/a.mp3', at: moment }] });
  // "item:any.field" passes without any list in the widget, as only its form is checked, whereas
  // "event:hits" needs the parameter above.
  for (const moment of ['start', 'end', 1.5, 'event:hits', 'item:any.field']) expect(at(moment)).toEqual([]);
  for (const moment of ['event:none', 'event:toString', 'item:a', 'later', null])
    expect(at(moment)).toEqual(['sounds[0].at: start / end / sekundy / event:<parametr>']);
  // The picture is among the assets, so this error shows that being in the package is not enough
  // for a sound.
  expect(errors({ sounds: [{ asset: 'assets/a.png', at: 'end' }] })).toEqual([
    'sounds[0].asset: plik dźwiękowy z assets/',
  ]);
});

test('data from a package can harm nothing when copied', () => {
  // Builds 26 arrays around the 5. The copy keeps 25 and puts null in place of the innermost.
  const deep = JSON.parse(`${'[['.repeat(13)}5${']]'.repeat(13)}`);
  expect(JSON.stringify(czysteDane(deep))).toBe(`${'['.repeat(25)}null${']'.repeat(25)}`);
  // `JSON.parse` makes `__proto__` an own field, which the copy must leave out, and reads 1e999 as
  // Infinity, which becomes 0. An own field named "toString" is plain data and stays.
  expect(czysteDane(JSON.parse('{ "__proto__": 1, "toString": 2, "a": 1e999 }'))).toEqual({
    toString: 2,
    a: 0,
  });
});
