// Reads the samples of one fragment of an MP4 stream.
import type { Bytes } from '../../../common/bytes';
import { _dzieci, fieldsFrom, viewOf } from './boxes';

/** Times are in units of the track. */
export interface SeqSample {
  /** When it is decoded. */
  dts: number;
  /** When it is shown. */
  pts: number;
  dur: number;
  key: boolean;
  /** Shares the memory of its fragment. */
  data: Bytes;
}

const NOT_KEY = 0x10000;

/** `fragment` is a "moof" box, `moofLength` bytes long, with its "mdat" right behind it. */
export function _parseMoof(fragment: Bytes, moofLength: number, errors: string[]): SeqSample[] {
  const samples: SeqSample[] = [];
  _dzieci(fragment, 8, moofLength, (type, from, to) => {
    if (type === 'traf') readTrack(fragment, from, to, samples, errors);
  });
  return samples;
}

function readTrack(
  fragment: Bytes,
  start: number,
  end: number,
  samples: SeqSample[],
  errors: string[],
): void {
  const view = viewOf(fragment);
  const flagsAt = (at: number) => view.getUint32(at) & 0xffffff;
  const defaults = { duration: 0, size: 0, flags: 0 };
  let place = 0;
  let dts = 0;
  const runs: number[] = [];
  _dzieci(fragment, start, end, (type, from) => {
    if (type === 'trun') runs.push(from);
    if (type === 'tfdt') dts = fieldsFrom(view, from + 4)[view.getUint8(from) === 1 ? 'u64' : 'u32']();
    if (type !== 'tfhd') return;
    const flags = flagsAt(from);
    const fields = fieldsFrom(view, from + 8);
    if (flags & 0x1) place = fields.u64();
    if (flags & 0x2) fields.skip(4);
    if (flags & 0x8) defaults.duration = fields.u32();
    if (flags & 0x10) defaults.size = fields.u32();
    if (flags & 0x20) defaults.flags = fields.u32();
  });

  const base = place;
  for (const run of runs) {
    const flags = flagsAt(run);
    const fields = fieldsFrom(view, run + 4);
    const count = fields.u32();
    // Without a place of its own a run follows the one before.
    if (flags & 0x1) place = base + fields.i32();
    const firstFlags = flags & 0x4 ? fields.u32() : null;
    const shift = view.getUint8(run) ? fields.i32 : fields.u32;
    for (let i = 0; i < count; i++) {
      const dur = flags & 0x100 ? fields.u32() : defaults.duration;
      const size = flags & 0x200 ? fields.u32() : defaults.size;
      const ownFlags = flags & 0x400 ? fields.u32() : defaults.flags;
      const pts = dts + (flags & 0x800 ? shift() : 0);
      if (place < 0 || place + size > fragment.length) {
        errors.push('próbka poza mdat');
        return;
      }
      const key = !(((i ? null : firstFlags) ?? ownFlags) & NOT_KEY);
      samples.push({ dts, pts, dur, key, data: fragment.subarray(place, place + size) });
      place += size;
      dts += dur;
    }
  }
}
