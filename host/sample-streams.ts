// Streams of a film's samples, which ffmpeg writes and the page reads at its own pace.
import type { ChildProcess } from 'node:child_process';
import { PassThrough } from 'node:stream';
import type { Bytes } from '../common/bridge';

/** Unread bytes of one stream above which ffmpeg has to wait. */
export const SEQ_BUFOR_MAX = 24 * 1024 * 1024;
const TAIL_LENGTH = 2000;
const TIMESCALE_MAX = 1_000_000;

interface SeqStream {
  process: ChildProcess;
  output: PassThrough;
  /** Gives everything that has come since its last piece. */
  pieces: AsyncIterator<Buffer<ArrayBuffer>>;
}

const seqStreams = new Map<number, SeqStream>();
let seqNext = 1;

/** Opens a stream of all that the process prints; answers its id, which is never used again. */
export function seqAdd(process: ChildProcess): number {
  const id = seqNext++;
  const output = process.stdout!.pipe(new PassThrough({ readableHighWaterMark: SEQ_BUFOR_MAX }));
  seqStreams.set(id, { process, output, pieces: output[Symbol.asyncIterator]() });
  let err = '';
  process.stderr!.setEncoding('utf8').on('data', (text: string) => {
    err = (err + text).slice(-TAIL_LENGTH);
  });
  process.on('close', (code) => {
    if (code && err.trim()) console.warn(`seq ${id} ffmpeg kod ${code}: ${err.trim().split('\n').at(-1)}`);
  });
  // It could not be started.
  process.on('error', () => output.end());
  return id;
}

/** All that has come since the last read, else what comes next; null at the end and for a closed stream. */
export async function seqRead(id: number): Promise<Bytes | null> {
  // A stream that is closed while the read waits is at its end too.
  const piece = await seqStreams
    .get(id)
    ?.pieces.next()
    .catch(() => null);
  return piece?.value ?? null;
}

export function seqZamknij(id: number): true {
  const stream = seqStreams.get(id);
  seqStreams.delete(id);
  stream?.output.destroy();
  stream?.process.stdout!.destroy();
  stream?.process.kill('SIGKILL');
  return true;
}

export function seqCloseAll(): true {
  for (const id of seqStreams.keys()) seqZamknij(id);
  return true;
}

/**
 * With the source's own time scale, like "1/30000", the beginning of a stream is exact. In ffmpeg's milliseconds frames
 * of uneven rates would come early.
 */
export function movieTimescaleArgs(timeBase: string): string[] {
  const scale = Number(/^\s*1\s*\/\s*(\d+)\s*$/.exec(timeBase)?.[1]);
  return scale >= 1 && scale <= TIMESCALE_MAX ? ['-movie_timescale', String(scale)] : [];
}
