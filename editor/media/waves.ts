// The sound of a file as a line of peaks, which the host finds.
import { zx } from '../base/bridge';
import type { MediaItem } from '../model/types';
import { state, type PathWave, type Wave } from './state';

/** Peaks of the host for each second, and the value of the loudest. */
const RATE = 100;
const LOUDEST = 128;

/** By the address of what is read. The import and the timeline ask for the same peaks. */
const reading = new Map<string, Promise<Wave | null>>();

function readWave(path: string, address = path): Promise<Wave | null> {
  const known = reading.get(address);
  if (known) return known;
  const run = zx
    .audioPeaks(path)
    .then((peaks) => peaks && { waveform: Float32Array.from(peaks, (peak) => peak / LOUDEST), rate: RATE })
    .finally(() => reading.delete(address));
  reading.set(address, run);
  return run;
}

/** Sets the item's `waveform`, or leaves it when the file has no sound. */
export async function loadWaveform(item: MediaItem): Promise<void> {
  const wave = await readWave(item.path, item.url);
  if (!wave) return;
  item.waveform = wave.waveform;
  item.waveformRate = wave.rate;
}

/** The peaks of any sound file once they are loaded. */
export function pathWave(path: string): Wave | null {
  const { waveform, rate } = state._pathWaves.get(path) ?? {};
  return waveform && rate ? { waveform, rate } : null;
}

/** Null when the file has no sound; it is read only once. */
export function loadPathWave(path: string): Promise<Wave | null> {
  const known = state._pathWaves.get(path);
  if (known) return known.promise;
  const promise = readWave(path).then(
    (wave) => wave && Object.assign(record, wave),
    () => null,
  );
  const record: PathWave = { promise };
  state._pathWaves.set(path, record);
  return promise;
}
