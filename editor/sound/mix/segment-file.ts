// Reads stretches of the sound files that the host makes, without ever holding a whole one.
import { hostText } from '../../../common/host-texts';
import { clamp } from '../../base/values/numbers';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { RATE } from '../rate';

/** The samples of both sides, equally many. */
export type Stereo = [left: Float32Array<ArrayBuffer>, right: Float32Array<ArrayBuffer>];

export interface SegmentFile {
  frames: number;
  /** Silence where the file has nothing. */
  read(from: number, to: number): Promise<Stereo>;
}

const FRAME_BYTES = 4;
const FULL_SCALE = 0x8000;
/** The samples begin within these. */
const HEADER_BYTES = 4096;
/** PCM of two channels, then the rate. */
const FORMAT = [0x0002_0001, RATE];

export async function openSegment(path: string): Promise<SegmentFile> {
  const load = async (from: number, to: number): Promise<Response> => {
    const response = await fetch(U.toFileURL(path), { headers: { Range: `bytes=${from}-${to - 1}` } });
    if (!response.ok) throw new Error(hostText(I18N.lang, 'errNoFile') + path);
    return response;
  };
  const start = await load(0, HEADER_BYTES);
  const fileBytes = Number(start.headers.get('Content-Range')?.split('/')[1]);
  const samples = findSamples(new DataView(await start.arrayBuffer()));
  if (!samples) throw new Error(`${path}: not a WAV file of 16 bits, 48 kHz and two channels`);
  const frames = Math.floor(Math.min(samples.bytes, fileBytes - samples.at) / FRAME_BYTES);

  async function read(from: number, to: number): Promise<Stereo> {
    const [first, end] = [clamp(from, 0, frames), clamp(to, 0, frames)];
    const sides: Stereo = [new Float32Array(to - from), new Float32Array(to - from)];
    if (end <= first) return sides;
    const response = await load(samples!.at + first * FRAME_BYTES, samples!.at + end * FRAME_BYTES);
    const values = new Int16Array(await response.arrayBuffer());
    const [left, right] = sides.map((side) => side.subarray(first - from));
    for (let i = 0; i < values.length / 2; i++) {
      left[i] = values[2 * i] / FULL_SCALE;
      right[i] = values[2 * i + 1] / FULL_SCALE;
    }
    return sides;
  }
  return { frames, read };
}

/** Where the samples stand in the file; null for a format that the host doesn't write. */
function findSamples(header: DataView): { at: number; bytes: number } | null {
  const nameAt = (at: number) => String.fromCharCode(...new Uint8Array(header.buffer, at, 4));
  for (let at = 12; at + 8 <= header.byteLength;) {
    const [name, bytes] = [nameAt(at), header.getUint32(at + 4, true)];
    at += 8;
    if (name === 'data') return { at, bytes };
    if (name === 'fmt ' && FORMAT.some((value, i) => header.getUint32(at + 4 * i, true) !== value))
      return null;
    at += bytes + (bytes % 2);
  }
  return null;
}
