// Decides which copies of a source an export needs, so that it finds every frame quickly.
import { join } from 'node:path';
import type { MediaInfo, ProxyPiece, WorkCopyOptions } from '../../common/bridge';
import { toolPath } from '../../desktop/find-program';
import { justBefore, planKopiiRoboczej, ulamek, type PlannedPiece } from './copy-plan';
import { seqWprost } from './direct-reading';
import { evenSize, GOP_PROG, gopKlatek, proxyBitrate } from '../ffmpeg/encoders';
import { fileInfo } from '../sources/probe';
import { state } from '../state';
import { shortHash, sourceKey } from '../files/work-file';

type Cut = Pick<PlannedPiece, 'a' | 'b' | 'ss' | 't'>;

/** `b` is infinite for a copy of the whole film. */
export interface PlannedCopy extends Cut, ProxyPiece {
  seconds: number;
  /** How many it must show of a film that doesn't tell how many it has, or whose times are uneven. */
  frames?: number;
  /** What a right copy holds. */
  expected: MediaInfo;
}

export interface CopyPlan {
  info: MediaInfo;
  /** Bit/s. */
  bitrate: number;
  copies: PlannedCopy[];
}

/** Null when no copy is needed, or none can be made. */
export async function planKopiiPliku(path: string, options: WorkCopyOptions): Promise<CopyPlan | null> {
  const source = toolPath('ffmpeg') && (await sourceKey(path).catch(() => null));
  if (!source) return null;
  // The sequential decoder will ask for the same about a film without a copy.
  const [gop, info] = await Promise.all([gopKlatek(path), fileInfo(path)]);
  if (gop === null || gop <= GOP_PROG) return null;
  if (options.sekwencyjnie && (await seqWprost(path))) return null;
  // A copy has no transparency.
  if (!info?.hasVideo || info.pixFmt === 'yuva420p') return null;

  const { duration, fpsRat, fps, pictureStart } = info;
  // Uneven times come into the copy as more or fewer frames.
  const nbFrames = fpsRat ? info.nbFrames : 0;
  const rate = ulamek(fpsRat) || fps;
  const planned = (cut: Cut, key: string, frames: number): PlannedCopy => ({
    ...cut,
    path: join(state.TEMP_DIR, `zx_proxy_${shortHash(key, 12)}.mp4`),
    seconds: cut.t || duration,
    frames: nbFrames ? undefined : frames,
    // The source's own duration is that of its sound when that is longer, and the copy has none.
    expected: { ...info, ...evenSize(info), nbFrames: frames, duration: frames / rate },
  });
  const allFrames = Math.max(1, Math.round((duration - pictureStart) * rate));
  const pieces = planKopiiRoboczej(options.zakresy, duration, fpsRat || fps, pictureStart);
  const copies = pieces?.map((piece) => {
    const { k, n } = piece;
    const frames = nbFrames ? Math.max(1, Math.min(n, nbFrames - k)) : n;
    return planned(piece, `proxy-g6-seg3:${source}:${k}:${n}`, frames);
  });
  // One that begins with the first frame, and not with the sound, shows each at its own time.
  const whole: Cut = pictureStart
    ? { a: pictureStart, b: duration, ss: justBefore(pictureStart, rate), t: 0 }
    : { a: 0, b: Infinity, ss: 0, t: 0 };
  return {
    info,
    bitrate: proxyBitrate(info.width, info.height, fps),
    copies: copies ?? [planned(whole, `proxy-g6-v3:${source}`, nbFrames || allFrames)],
  };
}
