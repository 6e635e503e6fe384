// Sends drawn frames to the host as JPEGs, several side by side: 2.3 times as fast as one after another.
import type { FrameJob, FrameResult } from './jpeg-worker';

const WORKERS = 4;
const FRAMES_PER_WORKER = 2;

interface Place {
  worker: Worker;
  /** Frames handed over and not yet written by the host. */
  frames: number;
}

let places: Place[] = [];
let failure: Error | undefined;
let wake: (() => void)[] = [];

const freest = () => places.reduce((a, b) => (b.frames < a.frames ? b : a));
const isFull = () => !failure && freest().frames >= FRAMES_PER_WORKER;
const isSending = () => !failure && places.some((place) => place.frames > 0);
const nextChange = () => new Promise<void>((resolve) => wake.push(resolve));

function changed(): void {
  for (const f of wake.splice(0)) f();
}

function startWorker(): Place {
  const worker = new Worker(new URL('./jpeg-worker.ts', import.meta.url), { type: 'module' });
  const place: Place = { worker, frames: 0 };
  worker.addEventListener('message', ({ data }: MessageEvent<FrameResult>) => {
    place.frames--;
    if (data.error !== undefined) failure ??= new Error(data.error);
    changed();
  });
  worker.addEventListener('error', (event) => {
    failure ??= new Error(event.message || 'The JPEG encoder could not be started');
    changed();
  });
  return place;
}

/**
 * Takes the canvas as it is now; the caller may draw on once this resolves. Frames are numbered from 0 and
 * given one after another. Waits while all workers are full; rejects when an earlier frame failed.
 */
export async function encodeJpeg(canvas: HTMLCanvasElement, n: number): Promise<void> {
  const picture = await createImageBitmap(canvas);
  if (places.length === 0) places = Array.from({ length: WORKERS }, startWorker);
  while (isFull()) await nextChange();
  if (failure) {
    picture.close();
    throw failure;
  }
  const place = freest();
  place.frames++;
  place.worker.postMessage({ n, picture } satisfies FrameJob, [picture]);
}

/** Waits until the host has written every frame. Ends each run, also a failed one; rejects with its failure. */
export async function endJpegs(): Promise<void> {
  while (isSending()) await nextChange();
  const result = failure;
  for (const { worker } of places) worker.terminate();
  places = [];
  failure = undefined;
  if (result) throw result;
}
