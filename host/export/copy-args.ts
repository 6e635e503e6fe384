// Makes the copy of a source in which an export seeks quickly, and checks that it shows the same frames.
import type { MediaInfo } from '../../common/bridge';
import { shownSize } from '../../common/shown-size';
import { copyColours, pictureArgs } from '../sources/colour-tags';
import { ulamek } from './copy-plan';
import { evenSizeFilter, quickSeekingArgs } from '../ffmpeg/encoders';
import { stretchArgs } from '../ffmpeg/stretch-args';

/** Without `ss` and `t` the whole film. The copy has no sound: the export mixes that from the source. */
export function buildProxyArgs(o: {
  src: string;
  out: string;
  bitrate: number;
  /** Of the source. */
  info: MediaInfo;
  ss?: number;
  t?: number;
  /** For films whose frames may come at uneven times: so many show what the source does, also where it stands still. */
  frames?: number;
}): string[] {
  // With a rounded rate the frames would drift away from the source's.
  const rate = o.info.fpsRat || String(o.info.fps || 30);
  const steady = o.frames ? [`fps=${rate}:start_time=0`, 'tpad=stop=-1:stop_mode=clone'] : [];
  return [
    '-y',
    // The frame that stands at the beginning may have begun long before.
    ...(o.frames ? ['-noaccurate_seek', ...stretchArgs(o.ss)] : stretchArgs(o.ss, o.t)),
    '-i',
    o.src,
    '-an',
    ...pictureArgs([...steady, evenSizeFilter(o.info)], copyColours(o.info)),
    ...(o.frames ? ['-frames:v', String(o.frames)] : []),
    ...quickSeekingArgs(o.bitrate),
    '-r',
    rate,
    ...'-fps_mode cfr -movflags +faststart'.split(' '),
    o.out,
  ];
}

/** Whether something may be used; `powod` tells the host's log why (not). */
export interface Verdict {
  ok: boolean;
  powod?: string;
}

const DURATION_TOLERANCE_S = 0.1;
const FPS_TOLERANCE = 0.001;
/** A constant rate may repeat the last frame. */
const FRAMES_TOLERANCE = 1;

/**
 * Whether a copy fits its source. A wrong one doesn't fail, it shifts the frames of the exported film: so any
 * difference counts.
 */
export function proxyZgodna(src: MediaInfo | null, kopia: MediaInfo | null): Verdict {
  if (!src || !kopia) return { ok: false, powod: 'brak metadanych' };
  const differ = (what: string, copy: string | number, source: string | number): Verdict => ({
    ok: false,
    powod: `${what}: ${copy} wobec ${source}`,
  });

  // The copy of a turned film is stored upright.
  const [size, copySize] = [shownSize(src), shownSize(kopia)];
  if (size.width !== copySize.width || size.height !== copySize.height)
    return differ('inne wymiary', `${copySize.width}x${copySize.height}`, `${size.width}x${size.height}`);

  if (Math.abs(kopia.duration - src.duration) > DURATION_TOLERANCE_S)
    return differ('inna długość', `${kopia.duration.toFixed(3)} s`, `${src.duration.toFixed(3)} s`);

  const isExact = src.fpsRat !== '' && kopia.fpsRat !== '';
  const [rate, copyRate] = isExact ? [ulamek(src.fpsRat), ulamek(kopia.fpsRat)] : [src.fps, kopia.fps];
  if (Math.abs(copyRate - rate) > FPS_TOLERANCE)
    return isExact ? differ('inne fps', kopia.fpsRat, src.fpsRat) : differ('inne fps', copyRate, rate);

  if (src.nbFrames && kopia.nbFrames && Math.abs(kopia.nbFrames - src.nbFrames) > FRAMES_TOLERANCE)
    return differ('inna liczba klatek', kopia.nbFrames, src.nbFrames);
  return { ok: true };
}
