import { expect, test } from 'vitest';
import { MAX_MESSAGE, pack, unpack, type ToHost } from './wire';

const cross = (...args: unknown[]) => (unpack(pack({ name: 'x', args })) as ToHost).args;

test('plain data and byte arrays arrive as they were, wherever they stand', () => {
  const args = [
    { clip: { name: 'Żółw "1"', start: 1.5, hidden: false, none: null }, list: [[], {}] },
    undefined,
    '\u{feff}Zażółć 🎬'.repeat(9999),
    -Infinity,
    [NaN, Infinity, undefined, 0],
    new Uint8Array(0),
    { sound: { left: new Uint8Array([1, 2, 3]), right: new Uint8Array([4]) }, rest: 'end' },
    JSON.parse('{"__proto__": "a clip named so", "0": [1]}'),
  ];
  const arrived = cross(...args);
  expect(arrived).toStrictEqual(args);
  expect(Object.hasOwn(arrived[7] as object, '__proto__')).toBe(true);
});

test('every kind of buffer arrives as its own bytes only, in memory of its own', () => {
  const memory = Uint8Array.from({ length: 64 }, (_, i) => i);
  const samples = new Float32Array([0.5, -0.5]);
  const kinds = [memory.subarray(8, 12), Buffer.from(memory.buffer, 8, 4), memory.slice(8, 12).buffer];
  const packed = Buffer.from(pack({ name: 'x', args: [...kinds, samples] }));
  const [a, b, c, d] = (unpack(packed) as ToHost).args as Uint8Array[];
  packed.fill(0);
  for (const bytes of [a, b, c]) {
    expect(bytes).toStrictEqual(new Uint8Array([8, 9, 10, 11]));
    expect(bytes.buffer.byteLength).toBe(4);
  }
  expect(new Float32Array(d.buffer)).toStrictEqual(samples);
});

test("sending changes nothing in the sender's records", () => {
  const bytes = new Uint8Array(3);
  const clip = { bytes, level: -Infinity, inner: [undefined] };
  cross(clip);
  expect(clip).toStrictEqual({ bytes, level: -Infinity, inner: [undefined] });
});

const crafted = (marks: unknown) => {
  const json = Buffer.from(JSON.stringify([{ name: 'x', args: [] }, marks]));
  const length = Buffer.alloc(4);
  length.writeUInt32LE(json.length);
  return Buffer.concat([length, json]);
};

test('damaged and crafted messages are refused', () => {
  expect(() => unpack(crafted([[['__proto__', 'polluted'], 'NaN']]))).toThrow('Damaged');
  expect(() => unpack(crafted([[['constructor', 'prototype', 'polluted'], 'NaN']]))).toThrow('Damaged');
  expect(({} as Record<string, unknown>).polluted).toBeUndefined();
  expect(() => unpack(Buffer.from('hi'))).toThrow();
  expect(() => cross(new Uint8Array(MAX_MESSAGE))).toThrow('too large');
});
