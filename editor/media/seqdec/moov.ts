// Reads the description of a film's picture track from the "moov" box.
import type { Bytes } from '../../../common/bytes';
import { _dzieci, boxAt, fieldsFrom, typeAt, viewOf } from './boxes';
import { _hevcCodec, avcCodec } from './codecs';

export interface SeqTrack {
  /** Units of the track's times in a second. */
  timescale: number;
  /** For the decoder; "" when it can't decode this film. */
  codec: string;
  /** The decoder's configuration record. */
  description: Bytes | null;
  width: number;
  height: number;
  /** Width and height of a pixel when the film's file tells them. */
  pixel: [number, number] | null;
  /** Primaries, transfer and matrix as the film's file tells them, in the numbers of ISO/IEC 23091-2. */
  colours: [number, number, number] | null;
  /** The kind of samples, as "avc1". */
  fmt: string;
  /** Seconds before the first sample is shown. */
  przesuniecie: number;
  /** Time of the first sample to show, in track units. */
  mediaStart: number;
}

const DEFAULT_TIMESCALE = 1000;

const CODECS: Record<string, { record: string; codec: (record: Bytes) => string | null }> = {
  avc1: { record: 'avcC', codec: avcCodec },
  avc3: { record: 'avcC', codec: avcCodec },
  hvc1: { record: 'hvcC', codec: _hevcCodec },
  hev1: { record: 'hvcC', codec: _hevcCodec },
};

/** The first picture track; null when there is none. `head` is the length of the box's own head. */
export function _parseMoov(moov: Bytes, head: number, errors: string[]): SeqTrack | null {
  let movieTimescale = DEFAULT_TIMESCALE;
  let track: SeqTrack | null = null;
  _dzieci(moov, head, moov.length, (type, from, to) => {
    if (type === 'mvhd') movieTimescale = timescaleOf(viewOf(moov, from, to));
    if (type === 'trak') track = readTrack(moov, from, to, movieTimescale);
    return !track;
  });
  const found = track as SeqTrack | null;
  if (found && !found.codec) errors.push(unsupported(found));
  return found;
}

export const unsupported = (track: SeqTrack): string => `nieobsługiwany kodek w mp4: ${track.fmt}`;

/** Of "mvhd" and "mdhd". */
const timescaleOf = (view: DataView): number => view.getUint32(view.getUint8(0) === 1 ? 20 : 12);

function readTrack(moov: Bytes, start: number, end: number, movieTimescale: number): SeqTrack | null {
  const view = (...path: string[]) => {
    const box = boxAt(moov, start, end, ...path);
    return box && viewOf(moov, ...box);
  };
  const handler = view('mdia', 'hdlr');
  const header = view('mdia', 'mdhd');
  const samples = boxAt(moov, start, end, 'mdia', 'minf', 'stbl', 'stsd');
  if (!handler || typeAt(handler, 8) !== 'vide' || !header || !samples) return null;
  const timescale = timescaleOf(header);
  if (!timescale) return null;
  const edits = view('edts', 'elst');
  const { empty, mediaStart } = edits ? readEdits(edits) : { empty: 0, mediaStart: 0 };
  return {
    timescale,
    ...readSampleEntry(moov, samples[0] + 8, samples[1]),
    przesuniecie: empty / movieTimescale,
    mediaStart,
  };
}

/** `empty` is the time before the first edit that shows something, in units of the movie. */
function readEdits(view: DataView): { empty: number; mediaStart: number } {
  const isLong = view.getUint8(0) === 1;
  const fields = fieldsFrom(view, 4);
  let empty = 0;
  for (let left = fields.u32(); left > 0; left--) {
    const duration = isLong ? fields.u64() : fields.u32();
    const mediaStart = isLong ? fields.i64() : fields.i32();
    if (mediaStart >= 0) return { empty, mediaStart };
    empty += duration;
    fields.skip(4);
  }
  return { empty, mediaStart: 0 };
}

type SampleEntry = Pick<SeqTrack, 'fmt' | 'width' | 'height' | 'pixel' | 'colours' | 'codec' | 'description'>;

function readSampleEntry(moov: Bytes, start: number, end: number): SampleEntry {
  const entry: SampleEntry = {
    fmt: '',
    width: 0,
    height: 0,
    pixel: null,
    colours: null,
    codec: '',
    description: null,
  };
  _dzieci(moov, start, end, (fmt, from, to) => {
    const view = viewOf(moov, from, to);
    Object.assign(entry, { fmt, width: view.getUint16(24), height: view.getUint16(26) });
    const kind = Object.hasOwn(CODECS, fmt) ? CODECS[fmt] : null;
    _dzieci(moov, from + 78, to, (type, recordStart, recordEnd) => {
      if (type === 'pasp') {
        const fields = fieldsFrom(viewOf(moov, recordStart, recordEnd), 0);
        entry.pixel = [fields.u32(), fields.u32()];
      }
      if (type === 'colr') {
        const view = viewOf(moov, recordStart, recordEnd);
        if (typeAt(view, 0) === 'nclx')
          entry.colours = [view.getUint16(4), view.getUint16(6), view.getUint16(8)];
      }
      if (type !== kind?.record) return;
      const description = moov.slice(recordStart, recordEnd);
      const codec = kind.codec(description);
      if (codec) Object.assign(entry, { codec, description });
    });
    return false;
  });
  return entry;
}
