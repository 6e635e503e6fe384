/*
 * Checks what a widget's definition and settings become at a given moment: layers, sounds,
 * timeline marks and inputs for the logic. Most tests build a small definition through one helper
 * and look at the layers that come back, without drawing them. Expected numbers are written out,
 * so a change in timing, in the order of steps or in the random row shows up here. The last tests
 * cover cut pieces, which must go on like the whole, and inputs that must stay unchanged.
 */
import { expect, test } from 'vitest';
import type { WidgetDefinition } from '../../../common/bridge';
import { fields, instance, layer, param, widget } from '../../../tests/plugins/widget';
import type { Clip } from '../../model/types';
import { _los, _szum } from './behaviours';
import { shiftTimes } from './instance';
import { PWEngine } from './pw-engine';
import { cond, source } from './sources';

/** The layers of a widget of 8 s at a moment. */
const built = (def: Partial<WidgetDefinition>, T: number, params = {}) =>
  PWEngine.build(widget(def), instance(8, params), T).warstwy;
/**
 * Takes the first layer only, so the widget has to show at least one at that moment.
 */
const placeOf = (...at: Parameters<typeof built>) => built(...at)[0].clip.transform;

const shape = (more: object = {}) => layer('s', 'shape', more);
/**
 * The template is made as long as the widget, 8 s, so that its seconds and the clip's are the same
 * in these tests.
 */
const behaving = (...behaviors: object[]) => ({ layers: [shape({ behaviors })], time: { ...time, dur: 8 } });
const time = { dur: 5, in: 0, out: 0, mode: 'hold' as const };

test('a layer is there within its own seconds of the template, where the compositor finds them', () => {
  const layers = [
    layer('early', 'shape', { clip: { type: 'shape', start: 2, duration: 1 } }),
    layer('late', 'text', { clip: { type: 'text', start: 3 } }),
    layer('never', 'text', { hidden: true }),
  ];
  const at = (T: number) => built({ layers, time }, T).map(({ id }) => id);
  // A moment 5e-10 s too early still counts as the start, which absorbs rounding, while a whole
  // microsecond doesn't. At 3 the early layer has ended, as its end is no longer part of it, and
  // the late one begins.
  expect([1.999999, 2 - 5e-10, 2.5, 3].map(at)).toEqual([[], ['early'], ['early'], ['late']]);
  expect(built({ layers, time }, 2.5)[0]).toMatchObject({
    klucz: 'w~early',
    lt: 0.5,
    clip: { id: 'w~early', start: 2, duration: 1 },
  });
});

test('a list repeats a layer for each item, shifted from where bindings put it', () => {
  // Two columns, 100 apart, and rows 60 apart: the third item starts the second row at 0, 60.
  const def = {
    params: [param('rows', 'list', { fields: fields('name text', 'x number', 'pic image'), max: 9 })],
    layers: [
      layer('row', 'image', { asset: 'assets/a.png', repeat: { param: 'rows', dx: 100, dy: 60, cols: 2 } }),
    ],
    bindings: [
      { layer: 'row', to: 'transform.x', from: 'item.x' },
      {
        layer: 'row',
        to: 'text.content',
        from: 'const',
        value: 'x',
        map: { format: '{item.number}. {item.name}' },
      },
      { layer: 'row', to: 'asset', from: 'item.pic' },
    ],
  };
  const rows = [
    { name: 'A', x: 5 },
    { name: 'B', pic: 'assets/b.png' },
    { name: 'C', pic: { mediaId: 'm' } },
  ];
  // The first item's x of 5 comes from its binding. The others have none and show the bare shift
  // of the grid.
  const made = built(def, 1, { rows });
  expect(
    made.map(
      ({
        clip: {
          transform: { x, y },
          text,
        },
      }) => [x, y, text!.content],
    ),
  ).toEqual([
    [5, 0, '1. A'],
    [100, 0, '2. B'],
    [0, 60, '3. C'],
  ]);
  // An item's own picture takes the place of the layer's, also one of the media library.
  expect(made.map(({ klucz, asset, mediaId }) => [klucz, asset, mediaId])).toEqual([
    ['w~row#0', 'assets/a.png', undefined],
    ['w~row#1', 'assets/b.png', undefined],
    ['w~row#2', undefined, 'm'],
  ]);
  // An empty list leaves no copy, not even the layer itself.
  expect(built(def, 1, { rows: [] })).toEqual([]);
});

test('a picture or film that the user chooses fills its layer; without one the layer is left out', () => {
  const def = {
    params: [param('pic', 'image', { default: '' }), param('film', 'media', { default: null })],
    layers: [layer('p', 'image', { slot: 'pic' }), layer('f', 'video', { slot: 'film' })],
  };
  // Both fields are at their defaults, which choose nothing, so neither layer appears.
  expect(built(def, 1)).toEqual([]);
  const [picture, film] = built(def, 1, { pic: { mediaId: 'p1' }, film: { mediaId: 'f1', in: 7 } });
  expect([picture.mediaId, picture.asset, picture.clip.mediaId]).toEqual(['p1', undefined, 'p1']);
  // The film fills the widget's 8 s and starts at its own second 7, as chosen in the settings.
  expect(film.clip).toMatchObject({ id: 'w~f', type: 'video', mediaId: 'f1', start: 0, duration: 8, in: 7 });
});

test('of two bindings the later wins, and one without a value leaves the field', () => {
  // The third binding finds no value and must not wipe out the 2 that the second has set. The last
  // one writes to a path whose objects don't exist yet and have to be made on the way.
  const bindings = [
    { layer: 's', to: 'transform.x', from: 'const', value: 1 },
    { layer: 's', to: 'transform.x', from: 'const', value: 2 },
    { layer: 's', to: 'transform.x', from: 'logic.none' },
    { layer: 's', to: 'shape.own.field', from: 'time' },
  ];
  const [{ clip }] = built({ layers: [shape()], bindings }, 4);
  expect([clip.transform.x, clip.shape]).toEqual([2, { own: { field: 4 } }]);
  // The text "false" hides the layer just as the boolean would, although a text that isn't empty
  // is truthy in JavaScript.
  const hide = { layer: 's', to: 'visible', from: 'const', value: 'false' };
  expect(built({ layers: [shape()], bindings: [hide] }, 4)).toEqual([]);
});

test('a state is entered in its own time and left at once', () => {
  const when = (op: '>=' | '<') => ({ from: 'time', op, value: 2 }) as const;
  const state = { layer: 's', set: { 'transform.x': 100 }, dur: 0.5, ease: 'linear' as const };
  const x = (op: '>=' | '<', T: number) =>
    Math.round(placeOf({ layers: [shape()], states: [{ ...state, when: when(op) }] }, T).x);
  // Entered at 2 with a linear change of 0.5 s, the state is half done at 2.25 and complete at
  // 2.5.
  expect([1.99, 2.25, 2.5, 7].map((T) => x('>=', T))).toEqual([0, 50, 100, 100]);
  // A state that holds from the very beginning is complete at 0, without its change. At 2 the
  // condition fails and x is back at 0 with no way in between.
  expect([0, 1.99, 2].map((T) => x('<', T))).toEqual([100, 100, 0]);

  const hidden = { ...state, when: when('>='), set: { visible: false } };
  const seen = (T: number) => built({ layers: [shape()], states: [hidden] }, T).length;
  // Visibility can't be blended, so it switches in the middle of the change, at 2.25.
  expect([2.24, 2.26].map(seen)).toEqual([1, 0]);
});

test('conditions compare numbers as numbers; texts are only equal or not', () => {
  const { sc } = PWEngine.build(
    widget({ params: [param('t', 'text', { default: '10' }), param('n', 'number', { default: 10 })] }),
    instance(8),
    1,
  );
  const holds = (from: string, op: string, value: unknown) =>
    cond({ from, op, value } as Parameters<typeof cond>[0], sc);
  // As texts "10" would come before "9"; as numbers 10 is greater. The text parameter equals 10
  // because both read the same once written out.
  expect([holds('param.n', '>', '9'), holds('param.n', '==', '10.0'), holds('param.t', '==', 10)]).toEqual([
    true,
    true,
    true,
  ]);
  // A text has no order, "10" and "10.0" differ as texts, and a parameter that doesn't exist
  // fulfils no comparison, not even with 0.
  expect([holds('param.t', '>', 9), holds('param.t', '==', '10.0'), holds('param.none', '>=', 0)]).toEqual([
    false,
    false,
    false,
  ]);
});

test('events and moments of items tell how long ago they were', () => {
  const params = [param('hit', 'events'), param('rows', 'list', { fields: fields('at moment'), max: 9 })];
  const rows = { repeat: { param: 'rows', dx: 0, dy: 0, cols: 1 } };
  const at = (T: number) => {
    // The events are out of order on purpose, and the second item has no moment.
    const set = { hit: [5, 3], rows: [{ at: 4 }, {}] };
    const { sc, warstwy } = PWEngine.build(widget({ params, layers: [shape(rows)] }), instance(8, set), T);
    // Sources that begin with "item." need the item in their scope, so each repeated layer lends
    // its own.
    const of = (i: number, name: string) => source(name, { ...sc, item: warstwy[i].item });
    return [
      ...['count', 'last', 'since'].map((what) => source(`event.hit.${what}`, sc)),
      of(0, 'item.atAgo'),
      of(1, 'item.atAgo'),
      of(1, 'item.at'),
    ];
  };
  // Before the first event the count is 0, the last is -1 and the time since is very large. An
  // item's moment at 4 lies 2 s ahead, hence -2; a missing one gives -1e9 and -1.
  expect(at(2)).toEqual([0, -1, 1e9, -2, -1e9, -1]);
  // An event counts from its very moment on: at 5 both have happened, the latest 0 s ago.
  expect(at(5)).toEqual([2, 5, 0, 1, -1e9, -1]);
});

// Each row gives a behaviour, the field that it moves and the expected values by second. A period
// of 0 falls back to the usual one instead of dividing by zero. The spin lasts from 1 to 2: half a
// second after its start it has turned 45 degrees, and after its end the turn is gone.
test.each([
  [{ type: 'blink', period: 1, min: 0.2 }, 'opacity', { 0.4: 1, 0.5: 0.2, 1: 1 }],
  [{ type: 'pulse', period: 0 }, 'scale', { 0.25: 1.1 }],
  [{ type: 'bounce' }, 'y', { 0.3: -30 }],
  [{ type: 'shake', amount: 10 }, 'x', { 0: 10 * _szum(0, 1) }],
  [{ type: 'spin', from: 1, to: 2 }, 'rotation', { 0.5: 0, 1.5: 45, 2.5: 0 }],
  [{ type: 'float' }, 'y', { 0.5: 10 }],
  [{ type: 'throw', fade: 2 }, 'y', { 1: 300 }],
  [{ type: 'throw', fade: 2 }, 'opacity', { 1: 0.5 }],
] as const)('%j moves %s', (behaviour, field, values) => {
  // Object keys are texts, so the moments have to be turned back into numbers.
  for (const [T, value] of Object.entries(values))
    expect(placeOf(behaving(behaviour), Number(T))[field]).toBeCloseTo(value, 6);
});

test('a sprite changes its picture like a film', () => {
  const frames = ['assets/0.png', 'assets/1.png', 'assets/2.png', 'assets/3.png'];
  const at = (T: number, more = {}) => built(behaving({ type: 'sprite', frames, ...more }), T)[0].asset;
  // A loop begins again with the first picture, while without one the last picture stays, even at
  // 7 s.
  expect([at(0.1), at(0.34), at(0.26, { loop: false }), at(7, { loop: false })]).toEqual([
    frames[1],
    frames[0],
    frames[3],
    frames[3],
  ]);
});

test('particles are the same in every drawing of a moment', () => {
  const at = (T: number, more = {}) => built(behaving({ type: 'particles', ...more }), T);
  const made = at(0.5);
  expect(made).toHaveLength(30);
  const { x, y, rotation, scale, opacity } = made[0].clip.transform;
  // These values depend on the order in which random numbers are drawn for a particle, so another
  // order fails here.
  [74.693698, 251.983781, 11.376096, 0.31281, 0.583333].forEach((value, i) =>
    expect([x, y, rotation, scale, opacity][i]).toBeCloseTo(value, 5),
  );
  // The second build must equal the first in every layer, not only in the one measured above.
  expect([made[29].klucz, at(0.5)]).toEqual(['w~s*29', made]);
  // A count of 1000 is cut to 300, and the kept layer makes 301. At 2 s the particles' life is
  // over: nothing is left, or just the layer if it is kept.
  expect([at(0.5, { count: 1000, keep: true }).length, at(2).length, at(2, { keep: true }).length]).toEqual([
    301, 0, 1,
  ]);
  const random = _los(7);
  expect([random(), random()]).toEqual([0.8993907461408526, 0.035618846071884036]);
});

test('keyframes of the template are the base that everything else moves', () => {
  const kf = {
    x: [
      { t: 0, v: 0, e: 'linear' },
      { t: 2, v: 100 },
    ],
    maskCx: [{ t: 0, v: 1 }],
  };
  const [{ clip }] = built({ layers: [shape({ clip: { type: 'shape', kf } })], time }, 1);
  // Halfway between 0 and 100 the x is 50. That keyframe track is worked into the transform and
  // removed, while the one for the mask stays on the clip.
  expect([clip.transform.x, Object.keys(clip.kf)]).toEqual([50, ['maskCx']]);
});

test('a widget that would hang the window is drawn in part', () => {
  // Uncapped, 200 layers × 200 items × 12 bursts × 300 particles would make 144 million copies.
  const items = Array.from({ length: 200 }, () => ({}));
  const behaviors = Array.from({ length: 12 }, () => ({ type: 'particles', count: 300, life: 9 }));
  const def = {
    params: [param('rows', 'list', { fields: fields('a text'), max: 200, default: items })],
    layers: Array.from({ length: 200 }, () =>
      shape({ repeat: { param: 'rows', dx: 0, dy: 0, cols: 1 }, behaviors }),
    ),
  };
  expect(built(def, 1)).toHaveLength(10_000);
});

test('the logic gets the moment, and its outputs move layers', () => {
  const def = widget({
    logic: 'logic/a.js',
    canvas: [640, 360],
    params: [param('hit', 'events')],
    layers: [shape()],
    bindings: [{ layer: 's', to: 'transform.x', from: 'logic.x' }],
  });
  const inputs: object[] = [];
  // The clip starts at 10 and is built for 12, so the logic sees second 2 of 8.
  const { warstwy } = PWEngine.build(def, { ...instance(8, { hit: [1] }), start: 10 }, 12, {
    // Doubles the span it is asked for: a recTime of 4 shows that it was asked about 2 s.
    recTime: (from, to) => 2 * (to - from),
    logika: (input) => {
      inputs.push(input);
      return { x: 42 };
    },
  });
  expect(warstwy[0].clip.transform.x).toBe(42);
  const events = { hit: [1] };
  const times = { time: 2, timeLeft: 6, progress: 0.25, dur: 8, recTime: 4, tt: 1.25 };
  // A single entry also proves that the logic ran once for this build.
  expect(inputs).toEqual([{ ...times, params: events, events, w: 640, h: 360 }]);
});

test('the pieces of a cut widget go on as the whole did', () => {
  const def = widget({
    time: { dur: 5, in: 1, out: 1, mode: 'loop' },
    params: [
      param('hit', 'events'),
      param('film', 'media', { default: null }),
      param('never set', 'moment', { default: 4 }),
    ],
    layers: [shape(), layer('f', 'video', { slot: 'film', clip: { type: 'video', start: 0.5 } })],
    bindings: [
      { layer: 's', to: 'text.content', from: 'event.hit.since', map: { format: '{v} {time} {timeLeft}' } },
    ],
    sounds: ['start', 'end', 'event:hit'].map((at) => ({ asset: 'assets/a.ogg', at, volume: 1 })),
  });
  const whole = instance(8, { hit: [1, 6], film: { mediaId: 'f1', in: 2 } });
  // Cut at 3 s. The left piece notes that 5 s follow it, the right one that 3 s came before.
  const left = { ...structuredClone(whole), duration: 3 };
  const right = { ...structuredClone(whole), start: 3, duration: 5 };
  left.pw!._after = 5;
  right.pw!._before = 3;
  shiftTimes(def, right, 3);
  // Moments move back by the cut, so the hit at 1 becomes -2, before the piece begins. The film
  // starts 3 s later in itself. The moment that was never set gets its default written down as 4 -
  // 3 = 1, or the piece would go on reading 4.
  expect(right.pw!.params).toEqual({ hit: [-2, 3], film: { mediaId: 'f1', in: 5 }, 'never set': 1 });

  const shown = (piece: typeof whole, T: number) => {
    const { tt, warstwy } = PWEngine.build(def, piece, T);
    const [{ clip }, film] = warstwy;
    // The second of the film that is on show, whatever place the piece gives to the film's clip.
    const second = film.clip.in + T - film.clip.start;
    return [tt, clip.text!.content, second];
  };
  // The film comes at 0.5, so at that moment it shows the second that was chosen, 2.
  expect(shown(whole, 0.5)[2]).toBe(2);
  for (const T of [0.5, 2.9]) expect(shown(left, T)).toEqual(shown(whole, T));
  for (const T of [3, 5, 7.5]) expect(shown(right, T)).toEqual(shown(whole, T));
  const heard = (piece: typeof whole) => PWEngine.sounds(def, piece).map(({ t }) => piece.start + t);
  // The start sound belongs to the left piece alone and the end sound, 1 s before the end, to the
  // right one. Neither may be heard again at the cut.
  expect([heard(whole), heard(left), heard(right)]).toEqual([
    [0, 1, 6, 7],
    [0, 1],
    [6, 7],
  ]);
});

test('sounds come with the moments that they belong to', () => {
  const def = widget({
    time: { dur: 5, in: 1, out: 1, mode: 'stretch' },
    params: [param('rows', 'list', { fields: fields('at moment'), max: 9 })],
    sounds: ['end', 4, 'item:rows.at', 'event:rows', 9].map((at) => ({
      asset: 'assets/a.ogg',
      at,
      volume: 1,
    })),
  });
  const at = (seconds: number) =>
    PWEngine.sounds(def, instance(seconds, { rows: [{ at: 2 }, {}, { at: 99 }] })).map(({ t }) => t);
  // With 11 s the outro begins at 10, and second 4 of the template, where its outro begins too, is
  // stretched to the same place. The item at 2 keeps its time. Those without a moment or at 99,
  // the list used as events, and second 9 of a 5 s template give no sound. With 10 s both late
  // sounds come at 9.
  expect([at(11), at(10)]).toEqual([
    [2, 10, 10],
    [2, 9, 9],
  ]);
});

test('marks on the timeline name the moments that the settings hold', () => {
  const def = widget({
    params: [
      param('hit', 'events'),
      param('stop', 'moment', { default: null }),
      param('rows', 'list', { fields: fields('name text', 'at moment'), max: 9 }),
    ],
  });
  const marks = PWEngine.markers(
    def,
    instance(8, { hit: [5, 3], stop: 7, rows: [{ name: 'A' }, { name: 'B', at: 1 }] }),
  );
  // Events are sorted first and numbered afterwards, so the one at 3 gets 0 although it was given
  // second. An item keeps its place in the list, and one without a moment has no mark.
  expect(marks.map(({ t, key, idx, rodzaj, tytul }) => [t, key, idx, rodzaj, tytul])).toEqual([
    [3, 'hit', 0, 'event', undefined],
    [5, 'hit', 1, 'event', undefined],
    [7, 'stop', undefined, 'moment', undefined],
    [1, 'rows', 1, 'item', 'B'],
  ]);
});

test('the definition and the settings stay as they were', () => {
  const def = widget({
    ...behaving({ type: 'spin' }, { type: 'particles' }),
    bindings: [{ layer: 's', to: 'transform.x', from: 'time' }],
  });
  const clip = instance(8, { a: 1 }) as Clip;
  // Compared as text, since the build gets these very objects and a later build would start from
  // whatever it had changed.
  const before = JSON.stringify([def, clip]);
  PWEngine.build(def, clip, 1);
  expect(JSON.stringify([def, clip])).toBe(before);
});
