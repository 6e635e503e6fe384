/*
 * Runs small pieces of logic source through the real interpreter and checks what comes back. A
 * text goes through `PLogic.load` and becomes an entry; `prepare`, `frame` and `draw` then take
 * that entry with a clip id and an input. The interpreter has to be compiled before the first
 * load, or each entry would carry an error instead of running. The tests share the log and the
 * `creatorMode` switch of `PLogic`, so the log is emptied before each test and the switch is put
 * back by the test that sets it.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { logicTemplate } from '../../../common/plugins/logic-template';
import quad from '../../../tests/plugins/ride/logic/quad.js?raw';
import rider from '../../../tests/plugins/ride/logic/rider.js?raw';
import type { LogicInput } from '../engine/types';
import { PLogic } from './logic';
import type { PluginLogic } from './load';
import type { LogicEntry } from './state';

const FILE = 'logic/main.js';
/**
 * The numbers are used in the expectations: at time 2 the hits 1 and 2 are past and 4 is still to
 * come, and `speed + w` is 7 + 200 = 207.
 */
const INPUT: LogicInput = {
  time: 2,
  timeLeft: 3,
  progress: 0.4,
  dur: 5,
  recTime: 2,
  tt: 2,
  params: { speed: 7 },
  events: { hit: [1, 2, 4] },
  w: 200,
  h: 100,
};

/**
 * Each load starts a thread, so what was loaded is kept here until it can be ended after the test.
 */
const loaded: PluginLogic[] = [];
async function logic(code: string): Promise<LogicEntry> {
  const files = await PLogic.load('pl.test', { [FILE]: code });
  loaded.push(files);
  // There is an entry even for a file that fails, with the reason in `blad`, so the lookup finds
  // one either way.
  return files.get(FILE)!;
}

beforeAll(() => PLogic.init());
beforeEach(() => void PLogic.logi.splice(0));
// `splice(0)` empties the list while handing it over, so no later test ends the same threads
// again.
afterEach(() => loaded.splice(0).forEach(PLogic.unload));

/** With time enough for a busy computer. */
const frame = (entry: LogicEntry, input = INPUT, id = 'clip', ms = 10_000) =>
  PLogic.frame(entry, id, input, ms);

/** What `f` gives there: the body of a `frame`. */
async function inFrame(body: string, input = INPUT) {
  const result = frame(await logic(`export default { frame(f) { ${body} } }`), input);
  // The error text takes the place of the outputs, so a comparison that fails shows why the logic
  // stopped.
  return result.ok ? result.wartosci : result.blad;
}

test('a frame has the outputs of the logic', async () => {
  const entry = await logic(`export default {
    outputs: { a: "number" },
    prepare: () => (x) => x * 2,
    frame: (f) => ({ a: f.cache(21), b: [1], "9c": 1, r: f.rand(42)(), t: f.fmt(-5, { time: "mm:ss.d" }) }),
  }`);
  expect(entry).toMatchObject({
    blad: null,
    info: { outputs: { a: 'number' }, prepare: true, frame: true, draw: false },
  });
  // What `prepare` returns here is a function, which can't be sent as JSON. It stays inside the
  // interpreter, and the frame below calls it as `f.cache(21)` to get 42.
  expect(PLogic.prepare(entry, 'clip', INPUT)).toMatchObject({ ok: true });
  expect(frame(entry)).toMatchObject({ wartosci: { a: 42, r: 0.3077305785845965, t: '-00:05.0' } });
});

test('only numbers, texts and switches come out, under plain names', async () => {
  expect(
    await inFrame(
      'return { speed: 1, label: "x".repeat(5000), ok: true, list: [1], none: NaN, constructor: 2, "a b": 3 }',
    ),
  ).toEqual({ speed: 1, label: 'x'.repeat(4000), ok: true });
  // Of 300 outputs at least the first 200 get through, `a0` to `a199`.
  expect(
    await inFrame('return Object.fromEntries(Array.from({ length: 300 }, (_, i) => ["a" + i, i]))'),
  ).toHaveProperty('a199');
  // A list is no set of named outputs: it counts as an empty answer, not as an error.
  expect(await inFrame('return [1]')).toEqual({});
});

test.each([
  ['f.fmt(1234.5, { decimals: 1, thousands: " ", decimalSep: "," })', '1 234,5'],
  ['f.fmt("x", { prefix: "$", suffix: "!" })', '$0!'],
  ['f.fmt(75.25, { time: "mm:ss.cc" })', '01:15.25'],
  ['f.fmt(0.29, { time: "mm:ss.cc" })', '00:00.29'],
  ['f.fmt(3725, { time: "h:mm:ss" })', '1:02:05'],
  ['f.fmt(3725, { time: "hh:mm:ss.d" })', '01:02:05.0'],
  ['f.mix("ff0000", "#0000ff80", 0.5)', '#800080c0'],
  ['f.mix("no", "#ffffff", 1)', '#ffffff'],
  ['f.ease(2, "toString") + f.ease(0.5, "smooth")', 1.5],
  ['f.lerp(10, 20, 0.5) + f.clamp(9, 0, 5)', 20],
  ['JSON.stringify(f.events("hit"))', '{"list":[1,2,4],"count":2,"last":2,"since":0}'],
  ['String(f.events("toString").since)', 'Infinity'],
  ['f.params.speed + f.w', 207],
])('logic reads %s', async (code, value) => {
  // Some rows hold edge cases. An unknown curve name still gives 1 for a progress of 2, and with
  // 0.5 from "smooth" that makes 1.5. The event key "toString" must not find the method every
  // object inherits, so its `since` is Infinity.
  expect(await inFrame(`return { value: ${code} }`)).toEqual({ value });
});

test('there is no clock, no chance and no way out', async () => {
  for (const code of ['Math.random()', 'new Date()', 'Date()', 'Date.now()'])
    expect(await inFrame(code)).toMatch(/ jest wyłączone w logice widżetu/);
  const names = [
    'window',
    'self',
    'document',
    'fetch',
    'process',
    'require',
    'postMessage',
    'setTimeout',
    'performance',
  ];
  // `Function("return this")()` reaches the global object even from a module, where a plain `this`
  // is undefined. The names found are joined, so a failure tells which one is there.
  const found = `${JSON.stringify(names)}.filter((name) => name in Function("return this")()).join()`;
  expect(await inFrame(`return { found: ${found} }`)).toEqual({ found: '' });
});

test.each([
  ['({ frame() {} })', 'brak „export default { … }" w pliku logiki'],
  ['export default{}', 'brak „export default { … }" w pliku logiki'],
  ['export default { frame( }', /^SyntaxError: .*\n.*logic\/main\.js:1/],
  ['export default {}; throw new TypeError("no")', /^TypeError: no\n/],
  ['export default {}; for (;;);', 'logika liczyła za długo i została przerwana'],
])('a file that fails says why: %s', async (code, blad) => {
  // Loading doesn't reject for a broken file; the reason is in the entry, each frame repeats it,
  // and the log has it exactly once, with the path in front.
  const entry = await logic(code);
  expect(entry.blad).toEqual(typeof blad === 'string' ? blad : expect.stringMatching(blad));
  expect(frame(entry)).toMatchObject({ ok: false, blad: entry.blad });
  expect(PLogic.logi).toMatchObject([{ plugin: 'pl.test', tekst: `${FILE}: ${entry.blad}`, blad: true }]);
});

/**
 * Rows are compared with this very object further down: it selects the short time limit and also
 * says that `zaDlugo` has to be true.
 */
const LATE = /^logika liczyła za długo/;
test.each([
  ['for (;;);', LATE],
  ['for (;;) try { for (;;); } catch {} finally { for (;;); }', LATE],
  ['/(a+)+b/.test("a".repeat(50))', LATE],
  ['const all = []; for (;;) all.push(new Uint8Array(1e6))', /32 MB/],
  ['const again = () => again(); again()', /stack overflow/],
  ['const o = { get a() { return [o].map(({ a }) => a) } }; o.a', /stack overflow/],
  ['return { text: "x".repeat(5e6) }', 'logika zwróciła za dużo danych'],
  ['throw { get message() { for (;;); } }', '[object Object]'],
  ['throw Object.assign(Error(), { message: "x".repeat(1e6) })', /^Error: x{500,1000}$/],
  ['throw null', 'null'],
  ['return { get a() { throw Error("no") } }', /^Error: no/],
  ['JSON.stringify = () => "{"; return {}', 'frame zwróciło coś, czego nie da się odczytać'],
  ['JSON.stringify = () => ({}); return {}', 'frame zwróciło coś, czego nie da się odczytać'],
])('only its own frame suffers from %s', async (code, blad) => {
  // The bad code runs only at time 2, so the same entry can be asked again at time 3 to show that
  // its interpreter still works.
  const entry = await logic(
    `export default { frame(f) { if (f.time === 2) { ${code} } return { ok: true } } }`,
  );
  // Endless rows get 50 ms to keep the test short. For the others `undefined` brings in the
  // helper's 10 seconds, so that they fail for their own reason and not for lack of time.
  const result = frame(entry, INPUT, 'clip', blad === LATE ? 50 : undefined);
  expect(result).toMatchObject({ ok: false, zaDlugo: blad === LATE });
  expect(result).toHaveProperty('blad', typeof blad === 'string' ? blad : expect.stringMatching(blad));
  // The JSON rows replace a function of the whole interpreter, which outlasts the frame, so a
  // healthy second frame can't be expected of them.
  if (!code.startsWith('JSON'))
    expect(frame(entry, { ...INPUT, time: 3 })).toMatchObject({ wartosci: { ok: true } });
});

test.each([
  ['a search', '"a".repeat(1 << 23).indexOf("a".repeat(1 << 22) + "b")', LATE],
  ['an endless list', '[].indexOf.call({ length: 2 ** 53 - 1 }, 1)', LATE],
  ['a deep text', 'JSON.parse("[".repeat(1e5))', /stack/],
])('%s that heeds no limit ends the plugin, and no other', async (_, code, blad) => {
  // Two loads mean two threads, although both use the same plugin name. That is why the second can
  // go on when the first is ended.
  const [bad, good] = [
    await logic(`export default { frame() { ${code} } }`),
    await logic('export default {}'),
  ];
  expect(PLogic.frame(bad, 'clip', INPUT)).toMatchObject({ ok: false, blad: expect.stringMatching(blad) });
  // At once from now on.
  expect(PLogic.frame(bad, 'clip', INPUT)).toMatchObject({
    ok: false,
    blad: expect.stringMatching(blad),
    ms: 0,
  });
  expect(frame(good)).toMatchObject({ ok: true });
});

test('each clip has what was prepared for it', async () => {
  const entry = await logic(
    'export default { prepare: (f) => f.params.speed, frame: ({ cache }) => ({ cache: String(cache) }) }',
  );
  for (const [id, speed] of Object.entries({ a: 1, __proto__: 2 }))
    PLogic.prepare(entry, id, { ...INPUT, params: { speed } });
  // Without a speed `prepare` returns undefined, which the frame sees as null. Clip "c", never
  // prepared, sees undefined, so the two cases stay apart.
  PLogic.prepare(entry, 'b', { ...INPUT, params: {} });
  const caches = () => ['a', 'b', 'c'].map((id) => frame(entry, INPUT, id));
  expect(caches()).toMatchObject([
    { wartosci: { cache: '1' } },
    { wartosci: { cache: 'null' } },
    { wartosci: { cache: 'undefined' } },
  ]);
  PLogic.forget(entry, 'a');
  expect(caches()[0]).toMatchObject({ wartosci: { cache: 'undefined' } });
});

test('thousands of frames leave nothing behind', async () => {
  // One entry serves all the frames, and its plugin has 32 MB. If the inputs stayed in memory, it
  // would run out before the loop ends.
  const entry = await logic('export default { frame: (f) => ({ n: f.params.text.length }) }');
  const input = { ...INPUT, params: { text: 'x'.repeat(50_000) } };
  // 50 MB in all.
  for (let i = 0; i < 1000; i++) expect(frame(entry, input)).toMatchObject({ wartosci: { n: 50_000 } });
});

test('who makes plugins reads their console', async () => {
  const entry = await logic(`export default { frame() {
    console.log("a", 1, { b: [2] }, () => {}, "!");
    console.warn("x".repeat(600));
    const loop = {}; loop.loop = loop;
    console.error(loop);
    for (let i = 0; i < 300; i++) console.log("more");
  } }`);
  frame(entry);
  // Outside creator mode the lines are not passed on to the log.
  expect(PLogic.logi).toEqual([]);
  PLogic.creatorMode = true;
  frame(entry);
  // Switched off before anything is compared, so a failed expectation can't leave it on for the
  // tests that follow.
  PLogic.creatorMode = false;
  const lines = PLogic.logi.map(({ tekst }) => tekst);
  // The frame writes 303 lines and the first 200 are kept. The sign counts towards the 500
  // characters of a line, which leaves 498 for the x's.
  expect(lines).toHaveLength(200);
  expect(lines.slice(0, 4)).toEqual([
    'a 1 {"b":[2]}  !',
    `⚠ ${'x'.repeat(498)}`,
    '✖ [object Object]',
    'more',
  ]);
});

test('logic notes down what it draws', async () => {
  const entry = await logic(`export default { draw(g, f) {
    g.scale(2); g.rect(1, "2", f.item.w, NaN, null); g.poly(new Float32Array([1, 2]), { open: true });
    g.alpha("x"); g.clip("M0 0", 5); g.text(7, 1, 2);
    if (f.layer === "many") for (let i = 0; i < 2e4; i++) g.save();
  } }`);
  const draw = (layer: string) =>
    PLogic.draw(entry, 'clip', { ...INPUT, layer, item: { w: 3 } } as LogicInput, 10_000);
  // Arguments are put right as they are noted: "2" becomes 2, NaN becomes 0, a null style becomes
  // an empty one, and a typed array becomes a plain list.
  expect(draw('few')).toMatchObject({
    polecenia: [
      ['scale', 2, 2],
      ['rect', 1, 2, 3, 0, {}],
      ['poly', [1, 2], { open: true }],
      ['alpha', 1],
      ['clip', 'M0 0', 'nonzero'],
      ['text', '7', 1, 2, {}],
    ],
  });
  // Six commands come before the loop, so its 20,000 saves make 20,006, more than the 20,000
  // allowed for one picture.
  expect(draw('many')).toMatchObject({
    blad: expect.stringContaining('za dużo poleceń rysowania w jednej klatce'),
  });
});

test.each(['pl', 'en', 'es'] as const)(
  'the first script of a new widget runs as it is (%s)',
  async (lang) => {
    // Its drawing waits in a comment.
    const entry = await logic(logicTemplate(lang).replaceAll('\n  // ', '\n  '));
    expect(frame(entry)).toMatchObject({ wartosci: { tekst: '40%', wartosc: 0.784 } });
    // The centre is half of the input's 200 by 100; the radius is left open.
    expect(PLogic.draw(entry, 'clip', INPUT, 10_000)).toMatchObject({
      polecenia: [['circle', 100, 50, expect.any(Number), { fill: '#00d5b0' }]],
    });
  },
);

test('a rider leans as fast as the quad goes that he is linked to', async () => {
  // The name has spaces around it on purpose: `model` must still find it, as the colour expected
  // of the quad shows.
  const params = { model: 'mine', speed: 40, own: [{ name: ' mine ', colour: '#123456' }] };
  const face = { face: { mediaId: 'm' }, mouth: 0.7, mouthX: 0.5, mouthW: 0.3, talks: null };
  const links = { quad: { widget: 'quad', params, time: 0, dur: 6 } };
  const moment = { ...INPUT, params: face, media: { m: { w: 300, h: 200 } }, links };
  expect(frame(await logic(rider), moment)).toMatchObject({ wartosci: { lean: 10 } });
  // As JSON texts the drawings can be searched for one command, wherever it stands among the
  // others.
  const drawings = [
    PLogic.draw(await logic(quad), 'clip', { ...INPUT, params }, 10_000),
    PLogic.draw(await logic(rider), 'clip', moment, 10_000),
  ].map((drawing) => JSON.stringify(drawing));
  expect(drawings[0]).toContain('"#123456"');
  expect(drawings[1]).toContain('["rotate",10]');
  // The picture is 300 by 200 and is drawn 1.3 times as large. The text stops before the last
  // argument, which may change freely.
  expect(drawings[1]).toContain('["image","media:m",0,0,390,260,');
});
