// Says whether the export's sequential decoder can read a source as it is, without a copy.
import type { Verdict } from './copy-args';
import { filmBeginning, type FilmBeginning } from '../ffmpeg/first-packets';

/** The packets count only for films with B-frames. */
export function seqWprostDecyzja({ stream, container, packets: all }: FilmBeginning): Verdict {
  const { codec_name = '', pix_fmt = '', has_b_frames = 0, field_order = 'progressive' } = stream;
  const no = (powod: string): Verdict => ({ ok: false, powod });
  if (codec_name !== 'h264') return no(`kodek ${codec_name || '?'}`);
  if (!['yuv420p', 'yuvj420p'].includes(pix_fmt)) return no(`format pikseli ${pix_fmt || '?'}`);
  if (!(has_b_frames > 0)) return { ok: true, powod: 'bez B-klatek' };

  // Only these containers keep, when the stream is copied, when each frame is shown.
  if (!container.split(',').some((name) => name === 'mov' || name === 'mp4'))
    return no(`B-klatki w kontenerze ${container || '?'}`);
  if (!['progressive', 'unknown'].includes(field_order)) return no(`obraz z przeplotem (${field_order})`);

  const packets = all.filter(({ pts }) => Number.isFinite(pts));
  if (packets.length < 2 || !packets.some(({ key }) => key)) return no('za mało pakietów do sprawdzenia GOP');
  // A frame that is shown before its keyframe needs the frames before it, which are missing after a jump.
  let keyframe = -Infinity;
  for (const { pts, key } of packets) {
    if (key) keyframe = pts;
    else if (pts < keyframe) return no(`otwarty GOP (klatka ${pts} przed kluczową ${keyframe})`);
  }
  return { ok: true, powod: 'B-klatki, zamknięty GOP' };
}

/** Whether the sequential decoder can read the file as it is. */
export async function seqWprost(path: string): Promise<boolean> {
  const beginning = await filmBeginning(path);
  if (!beginning) return false;
  const { ok, powod } = seqWprostDecyzja(beginning);
  if (!ok && (beginning.stream.has_b_frames ?? 0) > 0)
    console.log(`${path} nie da się czytać wprost: ${powod}`);
  return ok;
}
