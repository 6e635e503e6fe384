// The peaks of the user's sounds, from which the editor draws waveforms.
import { createReadStream } from 'node:fs';
import { constants, setPriority } from 'node:os';
import type { ChildProcess } from 'node:child_process';
import type { Bytes } from '../../common/bridge';
import { turns } from '../../common/turns';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { preparedSound, START_ALIGNMENT } from './prepared-sound';
import { fileSize } from '../files/paths';

/** A folder full of films must not slow down the preview. */
const JOBS_AT_ONCE = 2;

const SAMPLES_PER_PEAK = 80;
/** The value of silence, and half the range. */
const MIDDLE = 128;

const inTurn = turns(JOBS_AT_ONCE);

function toBackground({ pid }: ChildProcess): void {
  if (pid) setPriority(pid, constants.priority.PRIORITY_BELOW_NORMAL);
}

/** Answers the path of a file with 8000 samples a second, a byte each. */
export const soundSamples = (path: string): Promise<string> => {
  const samples = ['-af', START_ALIGNMENT, ...'-vn -sn -dn -ac 1 -ar 8000 -f u8 -acodec pcm_u8'.split(' ')];
  return preparedSound(path, 'raw8k|v2', '.raw', (input, part) =>
    inTurn(() => runFfmpeg(['-y', ...input, ...samples, part], undefined, toBackground)),
  );
};

/** Piece by piece, so that the host goes on answering. Samples that don't fill a last peak are dropped. */
async function peaksIn(file: string): Promise<Bytes> {
  const peaks = new Uint8Array(Math.floor((await fileSize(file)) / SAMPLES_PER_PEAK));
  let at = 0;
  for await (const piece of createReadStream(file) as AsyncIterable<Uint8Array>)
    for (const sample of piece) {
      const i = Math.floor(at++ / SAMPLES_PER_PEAK);
      const loudness = Math.abs(sample - MIDDLE);
      if (loudness > peaks[i]) peaks[i] = loudness;
    }
  return peaks;
}

/** Null when the file has no sound or can't be read. */
export async function audioPeaks(path: string): Promise<Bytes | null> {
  try {
    return await peaksIn(await soundSamples(path));
  } catch {
    return null;
  }
}
