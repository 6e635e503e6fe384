// The beginning of a film's picture stream, read once for all that an export asks about it.
import { answersByFile } from '../files/answers-by-file';
import { runTool } from './ffmpeg';

/** The first picture stream, in ffprobe's words. */
export interface ProbedStream {
  codec_name?: string;
  pix_fmt?: string;
  has_b_frames?: number;
  field_order?: string;
}

export interface Packet {
  /** NaN where the file doesn't say. */
  pts: number;
  key: boolean;
}

export interface FilmBeginning {
  stream: ProbedStream;
  /** Like "mov,mp4,m4a". */
  container: string;
  /** In decoding order. */
  packets: Packet[];
}

const LIMITS = { timeoutMs: 30_000, maxOutput: 64 * 1024 * 1024 };
/** Keyframes hardly lie differently later on: twenty seconds are enough. */
const ARGS =
  '-v error -select_streams v:0 -read_intervals %+20 -of json -show_entries packet=pts,flags:stream=codec_name,pix_fmt,has_b_frames,field_order:format=format_name -i';

/** Null for what is no film. */
export const filmBeginning = answersByFile(async (path): Promise<FilmBeginning | null> => {
  const ended = await runTool('ffprobe', [...ARGS.split(' '), path], LIMITS).catch(() => null);
  if (ended?.code !== 0) return null;
  const { packets, streams, format } = JSON.parse(ended.output) as {
    packets?: { pts?: number; flags?: string }[];
    streams?: ProbedStream[];
    format?: { format_name?: string };
  };
  return {
    stream: streams?.[0] ?? {},
    container: format?.format_name ?? '',
    packets: (packets ?? []).map(({ pts = NaN, flags = '' }) => ({ pts, key: flags.includes('K') })),
  };
});
