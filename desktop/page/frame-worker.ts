// Makes the frames that an encoder takes of drawn pictures, beside the page's own work.
import { connect } from './connection';
import { layOver, type Planes, planesLength, type Rows, rowsOf } from './lay-over';
import { type SharedMemory, shareMemory } from './shared-memory';

export interface FrameJob {
  n: number;
  width: number;
  height: number;
  /** A film's own picture that fills the frame, in the colours of HD television; null for none. */
  film: VideoFrame | null;
  /** What is drawn over it; null for the same as in the worker's frame before. */
  drawn: VideoFrame | null;
  /** The page encodes it itself; otherwise the host gets it. */
  comesBack: boolean;
}

export interface FrameResult {
  error?: string;
  /** The frame that comes back. */
  made?: VideoFrame;
}

const HD = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: false } as const;

// All frames of a film have one size, so all this is made once.
let planes: Planes = new Uint8Array(0);
let pixels = new Int32Array(0);
let rows: Rows = [0, 0];
let memory: Promise<SharedMemory | null> | undefined;
let last: Promise<unknown> = Promise.resolve();

async function fill({ width, height, film, drawn }: FrameJob): Promise<void> {
  if (!planes.length) planes = new Uint8Array(planesLength(width, height));
  if (film) await film.copyTo(planes);
  film?.close();
  if (drawn) await keep(drawn, width, height);
  layOver(planes, pixels, width, rows);
}

async function keep(drawn: VideoFrame, width: number, height: number): Promise<void> {
  if (!pixels.length) pixels = new Int32Array(width * height);
  await drawn.copyTo(pixels);
  drawn.close();
  rows = rowsOf(pixels, width);
}

/** One frame after the other: all are made in the same memory. */
function afterLast<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = last.then(work);
  last = result.catch(() => {});
  return result;
}

async function sendFrame(job: FrameJob): Promise<void> {
  const { place, done } = await afterLast(async () => {
    await fill(job);
    memory ??= shareMemory(planes.length);
    return (await memory)?.put(planes) ?? { place: planes.slice(), done() {} };
  });
  await connect().request('drawnFrame', job.n, place);
  done();
}

const giveBack = (job: FrameJob): Promise<VideoFrame> =>
  afterLast(async () => {
    await fill(job);
    const { width: codedWidth, height: codedHeight } = job;
    return new VideoFrame(planes, {
      format: 'I420',
      codedWidth,
      codedHeight,
      colorSpace: HD,
      timestamp: 0,
    });
  });

const answer = (result: FrameResult, owned: Transferable[] = []) => postMessage(result, { transfer: owned });

addEventListener('message', ({ data }: MessageEvent<FrameJob>) => {
  const work = data.comesBack
    ? giveBack(data).then((made) => answer({ made }, [made]))
    : sendFrame(data).then(() => answer({}));
  work.catch((error: Error) => answer({ error: error.message }));
});
