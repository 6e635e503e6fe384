import { expect, test } from 'vitest';
import { diffLeaves, getPath, putBack, setPathIfExists } from './paths';

test('only existing single values are written', () => {
  const clip = { text: { size: 40, reveal: { type: 'none' } }, kf: [1], follow: null };
  const written = ['text.size', 'text.color', 'text.reveal', 'kf', 'shape.w', 'follow'].map((path) =>
    setPathIfExists(clip, path, 7),
  );
  expect(written).toEqual([true, false, false, false, false, true]);
  expect(clip).toEqual({ text: { size: 7, reveal: { type: 'none' } }, kf: [1], follow: 7 });
  expect(getPath(clip, 'text.reveal.type')).toBe('none');
});

test('names that reach what all records share lead nowhere', () => {
  const file = JSON.parse('{ "__proto__": { "speed": 9 }, "constructor": { "name": "x" } }') as object;
  expect(diffLeaves({}, file)).toEqual([]);
  const before: unknown = Object.getPrototypeOf({});
  for (const path of ['__proto__.speed', 'constructor.name', 'toString'])
    expect([getPath({}, path), setPathIfExists({}, path, 9)]).toEqual([undefined, false]);
  expect(Object.getPrototypeOf({})).toBe(before);
});

test('what differs is found field by field, without lists and skipped fields', () => {
  const before = { a: 1, look: { b: 2, c: 3, own: 1 }, list: [1], old: 1 };
  const after = { a: 1, look: { b: 4, c: 3, own: 2, d: { e: null } }, list: [2], more: { f: 1 } };
  expect(diffLeaves(before, after, (key) => key === 'own')).toEqual([
    { path: ['look', 'b'], value: 4 },
    { path: ['look', 'd', 'e'], value: null },
    { path: ['more', 'f'], value: 1 },
  ]);
});

test('old values come back into the records that panels hold', () => {
  const look = { color: '#fff', extra: 1 } as Record<string, unknown>;
  const clip = { look, start: 5, added: 1 };
  putBack(clip, { look: { color: '#000' }, gone: 3, start: 2 }, ['look', 'gone', 'added']);
  // The order counts: undo steps are compared as texts.
  expect(JSON.stringify(clip)).toBe('{"look":{"color":"#000"},"gone":3,"start":5}');
  expect(clip.look).toBe(look);
});
