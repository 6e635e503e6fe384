// Makes frames as encoders take them of what is drawn, several side by side, and sends them to the host.
import { BLOCKS } from '../../../desktop/page/shared-memory';
import type { Film } from '../../preview/over-film/lay-films';
import type { FrameJob, FrameKind, FrameResult } from './frame-worker';

const WORKERS = 4;
/** Frames that are under way at most. */
export const FRAMES_AT_ONCE = WORKERS * BLOCKS;

interface Place {
  worker: Worker;
  /** The numbers of the frames that it has and the host, or the page, has not yet taken. */
  frames: number[];
  /** It knows what was drawn last. */
  isUpToDate: boolean;
}

export interface DrawnFrame {
  /** Null when it looks as in the frame before. */
  surface: HTMLCanvasElement | null;
  /** Below the surface, from the bottom up; their pictures stay the caller's. */
  films: Film[];
}

/** The frames of one film, numbered from 0 and given one after another. */
export interface DrawnFrames {
  /** Waits while all workers are full; rejects when an earlier frame failed. */
  ready(): Promise<void>;
  /** Takes the frame as it is now. */
  add(n: number, frame: DrawnFrame): void;
  /** Waits until every frame has been taken. */
  finish(): Promise<void>;
  /** Ends the workers, whatever they are doing. */
  stop(): void;
}

/** With `take` the page gets the frames, in their order, and must close them; otherwise the host does. */
export function drawnFrames(
  { width, height }: { width: number; height: number },
  take?: (made: VideoFrame) => void,
): DrawnFrames {
  const early = new Map<number, VideoFrame>();
  let next = 0;
  /** What was drawn last. */
  let last: VideoFrame | undefined;
  let failure: Error | undefined;
  const wake: (() => void)[] = [];
  const places = Array.from({ length: WORKERS }, startWorker);

  const changed = (): void => wake.splice(0).forEach((go) => go());
  function fail(message: string): void {
    failure ??= new Error(message);
    changed();
  }

  function startWorker(): Place {
    const worker = new Worker(new URL('./frame-worker.ts', import.meta.url), { type: 'module' });
    worker.postMessage({ width, height, comeBack: !!take } satisfies FrameKind);
    const place: Place = { worker, frames: [], isUpToDate: false };
    worker.addEventListener('message', ({ data: { error, made } }: MessageEvent<FrameResult>) => {
      const n = place.frames.shift()!;
      if (made) early.set(n, made);
      for (let frame; (frame = early.get(next)); next++) {
        early.delete(next);
        take!(frame);
      }
      if (error === undefined) changed();
      else fail(error);
    });
    worker.addEventListener('error', ({ message }) => fail(message || 'The frames could not be sent'));
    return place;
  }

  const freest = () => places.reduce((a, b) => (b.frames.length < a.frames.length ? b : a));
  /** Rejects with the first failure. */
  async function wait(isBusy: () => boolean): Promise<void> {
    while (!failure && isBusy()) await new Promise<void>((resolve) => wake.push(resolve));
    if (failure) throw failure;
  }

  return {
    ready: () => wait(() => freest().frames.length >= BLOCKS),
    add(n, { surface, films }) {
      if (surface) {
        last?.close();
        last = new VideoFrame(surface, { timestamp: 0 });
        for (const place of places) place.isUpToDate = false;
      }
      const place = freest();
      const drawn = place.isUpToDate ? null : last!.clone();
      const below = films.map((film) => ({ ...film, picture: film.picture.clone() }));
      place.worker.postMessage(
        { n, films: below, drawn } satisfies FrameJob,
        [drawn, ...below.map(({ picture }) => picture)].filter((picture) => picture !== null),
      );
      place.frames.push(n);
      place.isUpToDate = true;
    },
    finish: () => wait(() => places.some(({ frames }) => frames.length > 0)),
    stop() {
      for (const { worker } of places) worker.terminate();
      for (const made of early.values()) made.close();
      last?.close();
      fail('Sending frames was stopped');
    },
  };
}
