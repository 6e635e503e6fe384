// Copies of the sources in which an export finds every frame quickly; they stay in the temporary folder for the next.
import { basename, join } from 'node:path';
import type { MediaInfo, ProxyPiece, WorkCopy, WorkCopyOptions } from '../common/bridge';
import { bladBrakuMiejsca } from '../common/disk-full';
import { toolPath } from '../desktop/find-program';
import { buildProxyArgs, proxyZgodna } from './copy-args';
import { planKopiiRoboczej, ulamek } from './copy-plan';
import { seqWprost } from './direct-reading';
import { GOP_PROG, gopKlatek, proxyBitrate } from './encoders';
import { runFfmpeg, secondsDone } from './ffmpeg';
import { kopieAnulowane, sledzKopie } from './jobs';
import { probeMedia } from './probe';
import { push, state } from './state';
import { shortHash, sourceKey, wBuforze, workFile } from './work-file';

/** Encoders may use more than they were told. */
const OVERSHOOT = 1.1;

interface PlannedCopy extends ProxyPiece {
  seconds: number;
  /** What a right copy holds. */
  expected: MediaInfo;
  /** For ffmpeg; missing for a copy of the whole film. */
  cut?: { ss: number; t: number };
}

interface CopyPlan {
  info: MediaInfo;
  /** Bit/s. */
  bitrate: number;
  isWhole: boolean;
  copies: PlannedCopy[];
}

/** Null when the export needs no copy of this file, or none can be made. */
async function planKopiiPliku(path: string, options: WorkCopyOptions): Promise<CopyPlan | null> {
  const source = toolPath('ffmpeg') && (await sourceKey(path).catch(() => null));
  if (!source) return null;
  const gop = await gopKlatek(path);
  if (gop === null || gop <= GOP_PROG) return null;
  if (options.sekwencyjnie && (await seqWprost(path))) return null;
  const info = await probeMedia(path);
  if (!info?.hasVideo) return null;

  const { duration, fpsRat, fps, nbFrames } = info;
  const rate = ulamek(fpsRat) || fps;
  const out = (key: string) => join(state.TEMP_DIR, `zx_proxy_${shortHash(key, 12)}.mp4`);
  /** The sound may be longer than the picture, and the copy has none. */
  const withFrames = (frames: number) => ({ ...info, nbFrames: frames, duration: frames / rate });
  const pieces = planKopiiRoboczej(options.zakresy, duration, fpsRat || fps);
  const copies = pieces?.map(({ k, n, a, b, ss, t }) => ({
    a,
    b,
    path: out(`proxy-g6-seg1:${source}:${k}:${n}`),
    seconds: t,
    expected: withFrames(nbFrames ? Math.max(1, Math.min(n, nbFrames - k)) : n),
    cut: { ss, t },
  }));
  const whole = {
    a: 0,
    b: Infinity,
    path: out(`proxy-g6-v2:${source}`),
    seconds: duration,
    expected: nbFrames ? withFrames(nbFrames) : info,
  };
  const bitrate = proxyBitrate(info.width, info.height, fps);
  return { info, bitrate, isWhole: !copies, copies: copies ?? [whole] };
}

export async function workCopySize(path: string, options: WorkCopyOptions): Promise<number> {
  const plan = await planKopiiPliku(path, options).catch(() => null);
  let seconds = 0;
  for (const copy of plan?.copies ?? []) if (!(await wBuforze(copy.path))) seconds += copy.seconds;
  return Math.round(((plan?.bitrate ?? 0) / 8) * seconds * OVERSHOOT);
}

/** What can't be copied, or not rightly, is missing from the answer: the export then reads the source, only slower. */
export async function workCopy(path: string, options: WorkCopyOptions): Promise<WorkCopy> {
  const cancelsBefore = kopieAnulowane;
  const isCancelled = () => kopieAnulowane !== cancelsBefore;
  try {
    const plan = await planKopiiPliku(path, options);
    if (!plan) return null;
    const total = plan.copies.reduce((sum, { seconds }) => sum + seconds, 0) || 1;
    let before = 0;
    const made: ProxyPiece[] = [];
    for (const copy of plan.copies) {
      if (isCancelled()) return null;
      const report = (seconds: number | null) => {
        if (seconds === null) return;
        const done = (before + Math.min(copy.seconds, seconds)) / total;
        push('workCopyProgress', { file: basename(path), pct: Math.min(99, Math.round(done * 100)) });
      };
      try {
        await makeCopy(path, plan, copy, report, isCancelled);
        made.push({ a: copy.a, b: copy.b, path: copy.path });
      } catch (error) {
        if (isCancelled()) return null;
        if (bladBrakuMiejsca(error)) return { brakMiejsca: true, katalog: state.TEMP_DIR };
        console.warn(`Bez kopii roboczej ${path} od ${copy.a} do ${copy.b} s:`, error);
      }
      report(copy.seconds);
      before += copy.seconds;
    }
    return (plan.isWhole ? made[0]?.path : made.length > 0 && made) || null;
  } catch (error) {
    console.warn(`Bez kopii roboczej ${path}:`, error);
    return null;
  }
}

const makeCopy = (
  src: string,
  { info, bitrate }: CopyPlan,
  copy: PlannedCopy,
  report: (seconds: number | null) => void,
  isCancelled: () => boolean,
): Promise<string> =>
  workFile(copy.path, async (out) => {
    const { fps, fpsRat } = info;
    await runFfmpeg(
      buildProxyArgs({ src, out, bitrate, fps, fpsRat, ...copy.cut }),
      (log) => report(secondsDone(log)),
      (process) => {
        sledzKopie(process);
        // A cancel that came just before it found no process.
        if (isCancelled()) process.kill('SIGKILL');
      },
    );
    const { ok, powod } = proxyZgodna(copy.expected, await probeMedia(out));
    if (!ok) throw new Error(powod);
  });
