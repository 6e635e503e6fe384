// Says whether the export's sequential decoder can read a source as it is, without a copy.
import { answersByFile } from '../files/answers-by-file';
import type { Verdict } from './copy-args';
import { runTool } from '../ffmpeg/ffmpeg';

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

/** `pakiety` are the first ones in decoding order; they count only for films with B-frames. */
export function seqWprostDecyzja(
  stream: ProbedStream,
  format: { format_name?: string },
  pakiety: Packet[],
): Verdict {
  const { codec_name = '', pix_fmt = '', has_b_frames = 0, field_order = 'progressive' } = stream;
  const no = (powod: string): Verdict => ({ ok: false, powod });
  if (codec_name !== 'h264') return no(`kodek ${codec_name || '?'}`);
  if (!['yuv420p', 'yuvj420p'].includes(pix_fmt)) return no(`format pikseli ${pix_fmt || '?'}`);
  if (!(has_b_frames > 0)) return { ok: true, powod: 'bez B-klatek' };

  // Only these containers keep, when the stream is copied, when each frame is shown.
  const container = format.format_name ?? '';
  if (!container.split(',').some((name) => name === 'mov' || name === 'mp4'))
    return no(`B-klatki w kontenerze ${container || '?'}`);
  if (!['progressive', 'unknown'].includes(field_order)) return no(`obraz z przeplotem (${field_order})`);

  const packets = pakiety.filter(({ pts }) => Number.isFinite(pts));
  if (packets.length < 2 || !packets.some(({ key }) => key)) return no('za mało pakietów do sprawdzenia GOP');
  // A frame that is shown before its keyframe needs the frames before it, which are missing after a jump.
  let keyframe = -Infinity;
  for (const { pts, key } of packets) {
    if (key) keyframe = pts;
    else if (pts < keyframe) return no(`otwarty GOP (klatka ${pts} przed kluczową ${keyframe})`);
  }
  return { ok: true, powod: 'B-klatki, zamknięty GOP' };
}

const PROBE_LIMITS = { timeoutMs: 30_000, maxOutput: 16 * 1024 * 1024 };
/** About ten seconds of film. */
const PACKETS = 600;

async function askProbe(path: string, args: string): Promise<string> {
  const all = `-v error -select_streams v:0 -show_entries ${args}`.split(' ');
  const { code, output } = await runTool('ffprobe', [...all, path], PROBE_LIMITS);
  if (code !== 0) throw new Error(`ffprobe zakończył się kodem ${code}`);
  return output;
}

async function firstPackets(path: string): Promise<Packet[]> {
  const lines = await askProbe(path, `packet=pts,flags -of csv=p=0 -read_intervals %+#${PACKETS}`);
  return lines
    .split('\n')
    .filter(Boolean)
    .map((line) => {
      const [pts = '', flags = ''] = line.split(',');
      return { pts: Number.parseInt(pts, 10), key: flags.includes('K') };
    });
}

/** Whether the sequential decoder can read the file as it is. */
export const seqWprost = answersByFile(async (path) => {
  try {
    const entries = 'stream=codec_name,pix_fmt,has_b_frames,field_order:format=format_name -of json';
    const { streams, format } = JSON.parse(await askProbe(path, entries)) as {
      streams?: ProbedStream[];
      format?: { format_name?: string };
    };
    const stream = streams?.[0] ?? {};
    const hasBFrames = (stream.has_b_frames ?? 0) > 0;
    const { ok, powod } = seqWprostDecyzja(stream, format ?? {}, hasBFrames ? await firstPackets(path) : []);
    if (!ok && hasBFrames) console.log(`${path} nie da się czytać wprost: ${powod}`);
    return ok;
  } catch {
    return false;
  }
});
