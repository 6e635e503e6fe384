// Names codecs for the decoder, after the records that MP4 files hold (ISO/IEC 14496-15), and what samples are made of.
import type { Bytes } from '../../../common/bytes';
import { viewOf } from './boxes';

const hex = (byte: number): string => byte.toString(16).padStart(2, '0');

/** Null for a record without parameters: the decoder would not start. */
export const avcCodec = (record: Bytes): string | null =>
  record.length >= 7 && record[5] & 0x1f ? `avc1.${[...record.subarray(1, 4)].map(hex).join('')}` : null;

/** Null for a record without parameters. */
export function _hevcCodec(record: Bytes): string | null {
  if (record.length < 23 || !record[22]) return null;
  const profile = ['', 'A', 'B', 'C'][record[1] >> 6] + (record[1] & 0x1f);
  const bits = viewOf(record).getUint32(2).toString(2).padStart(32, '0');
  const compatibility = Number.parseInt([...bits].reverse().join(''), 2);
  const tier = record[1] & 0x20 ? 'H' : 'L';
  const constraints = [...record.subarray(6, 12)];
  while (constraints.at(-1) === 0) constraints.pop();
  return [
    'hvc1',
    profile,
    compatibility.toString(16),
    tier + record[12],
    ...constraints.map((byte) => byte.toString(16)),
  ]
    .map((part, i) => (i ? part.toUpperCase() : part))
    .join('.');
}

const UNITS_MAX = 8;

/** The types of a sample's first units, "?" where its structure is broken. */
export function _nal(data: Bytes, hevc: boolean): (number | '?')[] {
  const view = viewOf(data);
  const types: (number | '?')[] = [];
  for (let at = 0; at + 5 <= data.length && types.length < UNITS_MAX;) {
    const length = view.getUint32(at);
    if (!length || at + 4 + length > data.length) return [...types, '?'];
    types.push(hevc ? (data[at + 4] >> 1) & 0x3f : data[at + 4] & 0x1f);
    at += 4 + length;
  }
  return types;
}
