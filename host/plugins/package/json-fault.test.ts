/*
 * Takes the marker out of each sample, makes sure that `JSON.parse` refuses the rest, and expects
 * `jsonFault` to name the line and column where the marker stood, both counted from 1.
 */
import { expect, test } from 'vitest';
import { jsonFault } from './json-fault';

/** The fault stands behind "▸". */
test.each([
  '{\n  "a": 1,\n  ▸}',
  '{ "a": 1\n  ▸"b": 2 }',
  '{ "a": [1, 2, ▸], "b": 2 }',
  '{ "a": {}, "b": [], ▸// a comment\n }',
  '{ "a": ▸"open\n }',
  '{ ▸a: 1 }',
  '{ "a" ▸}',
  '{ "a": 0▸1 }',
  '{ "a": ▸True }',
  '{ "a": ▸\'b\' }',
  '{ "a": [1, { "b": "\\"}" }▸',
  '{ "a": -1.5e3, "b": [[true], null] }\n▸}',
  '▸',
])('%j', (marked) => {
  const text = marked.replace('▸', '');
  expect(() => JSON.parse(text)).toThrow();
  const lines = marked.slice(0, marked.indexOf('▸')).split('\n');
  expect(jsonFault(text)).toEqual({ line: lines.length, column: lines.at(-1)!.length + 1 });
});
