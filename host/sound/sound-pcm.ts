// Samples of a stretch of the user's file, by which the editor aligns recordings.
import type { Bytes, PcmOptions } from '../../common/bridge';
import { toolPath } from '../../desktop/find-program';
import { startTool } from '../../desktop/ffmpeg/tools';
import { atExit } from '../../desktop/at-exit';
import { heardStretch } from '../sources/heard-track';
import { START_ALIGNMENT } from './prepared-sound';
import { fileExists } from '../files/read-files';
import type { Range } from './sound-levels';

const SAMPLE_BYTES = 4;
/** ffmpeg may give a little more than it was asked for. */
const SPARE_BYTES = 65_536;

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

/**
 * Zero and what isn't a number fall back to second 0, 60 seconds and 8000 samples a second before
 * the limits apply; a negative length doesn't fall back and ends at 0.1.
 */
export function pcmStretch({ ss, t, rate }: PcmOptions = {}): Range & { rate: number } {
  return {
    ss: Math.max(0, Number(ss) || 0),
    t: clamp(Number(t) || 60, 0.1, 900),
    rate: clamp(Math.round(Number(rate) || 8000), 1000, 48_000),
  };
}

/** Null when there are no samples. What came before a failure counts. */
export async function audioPcm(path: string, o?: PcmOptions): Promise<Bytes | null> {
  if (!toolPath('ffmpeg') || !(await fileExists(path))) return null;
  const { ss, t, rate } = pcmStretch(o);
  const quiet = ['-hide_banner', '-loglevel', 'error', '-nostdin'];
  const input = [...quiet, ...(await heardStretch(path, ss, t))];
  const samples = ['-vn', '-sn', '-dn', '-af', START_ALIGNMENT, '-ac', '1', '-ar', String(rate)];
  // 60 seconds at 8000 samples a second are 1,920,000 bytes, plus the spare.
  const limit = Math.ceil(t * rate * SAMPLE_BYTES) + SPARE_BYTES;
  return new Promise((resolve) => {
    const child = startTool('ffmpeg', [...input, ...samples, '-f', 'f32le', 'pipe:1'], {
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    const release = atExit(() => child.kill('SIGKILL'));
    const pieces: Uint8Array[] = [];
    let taken = 0;
    child.stdout!.on('data', (piece: Uint8Array) => {
      // Goes on reading but keeps nothing more: a full pipe would hold ffmpeg up, and `close`
      // would not come.
      if (taken >= limit) return;
      pieces.push(piece);
      taken += piece.length;
    });
    // Runs for `error` and for `close`, whichever come; after the first, `resolve` has no effect.
    // The exit code isn't looked at.
    const end = () => {
      release();
      // Cuts off a sample that is incomplete, as 4003 bytes become 4000, since a Float32Array
      // needs a multiple of four.
      const whole = taken - (taken % SAMPLE_BYTES);
      resolve(whole ? Buffer.concat(pieces, whole) : null);
    };
    child.on('error', end);
    child.on('close', end);
  });
}
