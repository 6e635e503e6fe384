// Makes the frames that an encoder takes of drawn pictures, beside the page's own work.
import { connect } from '../../../desktop/page/connection';
import { type SharedMemory, shareMemory } from '../../../desktop/page/shared-memory';
import { type Film, Films } from '../../preview/over-film/lay-films';
import { type Area, areaOf, laySurface, type Planes } from '../../preview/over-film/lay-surface';

/** The first message: what all frames of a film share. */
export interface FrameKind {
  width: number;
  height: number;
  /** The page encodes the frames itself; otherwise the host gets them. */
  comeBack: boolean;
}

export interface FrameJob {
  n: number;
  /** From the bottom up. */
  films: Film[];
  /** What is drawn over them; null for the same as in the worker's frame before. */
  drawn: VideoFrame | null;
}

export interface FrameResult {
  error?: string;
  /** The frame that comes back. */
  made?: VideoFrame;
}

const HD = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: false } as const;

let kind: FrameKind;
let films: Films;
let pixels: Int32Array<ArrayBuffer>;
let area: Area;
let memory: Promise<SharedMemory | null>;
let last: Promise<unknown> = Promise.resolve();

/** Before the first frame is drawn, which takes a while. */
function begin(first: FrameKind): void {
  kind = first;
  const { width, height, comeBack } = kind;
  films = new Films(width, height);
  pixels = new Int32Array(width * height);
  if (!comeBack) memory = shareMemory(films.planes.length);
}

/** Answers the frame's planes, which last until the next one. */
async function fill({ films: below, drawn }: FrameJob): Promise<Planes> {
  await films.lay(below);
  if (drawn) await keep(drawn);
  laySurface(films.planes, pixels, kind.width, area);
  return films.planes;
}

async function keep(drawn: VideoFrame): Promise<void> {
  await drawn.copyTo(pixels);
  drawn.close();
  area = areaOf(pixels, kind.width);
}

/** One frame after the other: all are made in the same memory. */
function afterLast<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = last.then(work);
  last = result.catch(() => {});
  return result;
}

async function sendFrame(job: FrameJob): Promise<void> {
  const { place, done } = await afterLast(async () => {
    const planes = await fill(job);
    return (await memory)?.put(planes) ?? { place: planes.slice(), done() {} };
  });
  await connect().request('drawnFrame', job.n, place);
  done();
}

const giveBack = (job: FrameJob): Promise<VideoFrame> =>
  afterLast(async () => {
    const planes = await fill(job);
    const { width: codedWidth, height: codedHeight } = kind;
    return new VideoFrame(planes, {
      format: 'I420',
      codedWidth,
      codedHeight,
      colorSpace: HD,
      timestamp: 0,
    });
  });

const answer = (result: FrameResult, owned: Transferable[] = []) => postMessage(result, { transfer: owned });

addEventListener('message', ({ data }: MessageEvent<FrameKind | FrameJob>) => {
  if (!('n' in data)) return begin(data);
  const work = kind.comeBack
    ? giveBack(data).then((made) => answer({ made }, [made]))
    : sendFrame(data).then(() => answer({}));
  work.catch((error: Error) => answer({ error: error.message }));
});
