// The sound of a file as a line of peaks, made from low-rate samples of the host.
import { zx } from '../base/bridge';
import type { MediaItem } from '../model/types';
import { state, type PathWave, type Wave } from './state';

const SAMPLES_PER_SECOND = 8000;
const SAMPLES_PER_PEAK = 80;
/** The value of silence, and half the range. */
const MIDDLE = 128;

/** Samples that don't fill a last peak are dropped. */
export function _peaksFromRaw(raw: Uint8Array): Wave {
  const waveform = new Float32Array(Math.floor(raw.length / SAMPLES_PER_PEAK));
  for (let i = 0; i < waveform.length; i++) {
    const from = i * SAMPLES_PER_PEAK;
    let peak = 0;
    for (let k = from; k < from + SAMPLES_PER_PEAK; k++) peak = Math.max(peak, Math.abs(raw[k]! - MIDDLE));
    waveform[i] = peak / MIDDLE;
  }
  return { waveform, rate: SAMPLES_PER_SECOND / SAMPLES_PER_PEAK };
}

/** The import and the timeline ask for the same peaks, and the samples of an hour hold the window up. */
const reading = new Map<string, Promise<Wave | null>>();

function readWave(path: string): Promise<Wave | null> {
  const known = reading.get(path);
  if (known) return known;
  const run = zx
    .audioRaw(path)
    .then((raw) => raw && _peaksFromRaw(raw))
    .finally(() => reading.delete(path));
  reading.set(path, run);
  return run;
}

/** Sets the item's `waveform`, or leaves it when the file has no sound. */
export async function loadWaveform(item: MediaItem): Promise<void> {
  const wave = await readWave(item.path);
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
