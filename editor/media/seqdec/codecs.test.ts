import { expect, test } from 'vitest';
import { bytes, hevcRecord, u32 } from '../../../tests/films/mp4';
import { _hevcCodec, _nal } from './codecs';

test.each([
  [hevcRecord(), 'hvc1.1.6.L93.B0'],
  [hevcRecord({ 1: 0xa2, 6: 0 }), 'hvc1.B2.6.H93'],
  [hevcRecord({ 8: 0x0a }), 'hvc1.1.6.L93.B0.0.A'],
  [hevcRecord({ 22: 0 }), null],
  [hevcRecord().slice(0, 22), null],
])('HEVC record %#', (record, codec) => expect(_hevcCodec(record)).toBe(codec));

test('the types of the units in a sample', () => {
  const unit = (type: number) => u32(2).concat(type, 0);
  expect(_nal(bytes(unit(9), unit(0x67)), false)).toEqual([9, 7]);
  expect(_nal(bytes(unit(0x26), u32(0, 0)), true)).toEqual([19, '?']);
  expect(_nal(bytes(...Array.from({ length: 10 }, () => unit(1))), false)).toHaveLength(8);
});
