// Streams of a film's samples, which ffmpeg writes and the page reads at its own pace.
import type { ChildProcess } from 'node:child_process';
import { PassThrough } from 'node:stream';
import type { Bytes, SeqHandle } from '../../common/bridge';
import { toolPath } from '../../desktop/find-program';
import { startTool } from '../../desktop/ffmpeg/tools';
import { fileInfo } from '../sources/probe';
import { secondsText } from '../ffmpeg/stretch-args';

/** Unread bytes of one stream above which ffmpeg has to wait. */
export const SEQ_BUFOR_MAX = 24 * 1024 * 1024;
const TAIL_LENGTH = 2000;
const TIMESCALE_MAX = 1_000_000;
const PART_US = 500_000;
/** Seconds. Some cameras' films show a few frames just before their keyframe, which need those before it as well. */
const LEADING_S = 0.15;

interface SeqStream {
  process: ChildProcess;
  output: PassThrough;
  /** Gives everything that has come since its last piece. */
  pieces: AsyncIterator<Buffer<ArrayBuffer>>;
}

const seqStreams = new Map<number, SeqStream>();
let seqNext = 1;

/**
 * Begins at a keyframe from which the frame of second `start` can be decoded. Each sample keeps the time that it has in
 * the source. Null when there is no picture to read.
 */
export async function seqOpen(o: { src: string; start: number }): Promise<SeqHandle | null> {
  const info = toolPath('ffmpeg') ? await fileInfo(o.src) : null;
  if (!info?.hasVideo) return null;
  const process = startTool('ffmpeg', sampleArgs(o.src, o.start - LEADING_S, info.timeBase), {
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  const { start, codec, fps, rotation } = info;
  return { id: seqAdd(process), start, codec, fps, rotation };
}

export function sampleArgs(src: string, start: number, timeBase: string): string[] {
  return [
    ...'-hide_banner -loglevel error -nostdin -ss'.split(' '),
    secondsText(Math.max(0, Number(start) || 0)),
    // Otherwise the first sample's time would be 0, and nobody knew how long before the start it lies.
    '-copyts',
    '-i',
    src,
    ...'-map 0:v:0 -an -sn -dn -c:v copy'.split(' '),
    ...movieTimescaleArgs(timeBase),
    // Only a delayed "moov" holds the first sample's time.
    ...'-f mp4 -movflags frag_keyframe+empty_moov+default_base_moof+delay_moov'.split(' '),
    // Nobody can use a part before it is whole, and keyframes may lie ten seconds apart.
    '-frag_duration',
    String(PART_US),
    ...'-flush_packets 1 pipe:1'.split(' '),
  ];
}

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

/** Closes a stream. */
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
