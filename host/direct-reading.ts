// Says whether the export's sequential decoder can read a source as it is, without a copy.
import type { Verdict } from './copy-args';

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
