// Makes the copies in which an export finds every frame quickly; they stay in the temporary folder for the next.
import { basename } from 'node:path';
import type { ProxyPiece, WorkCopy, WorkCopyOptions } from '../../common/bridge';
import { bladBrakuMiejsca } from '../../common/disk-full';
import { buildProxyArgs, proxyZgodna } from './copy-args';
import { runFfmpeg, secondsDone } from '../ffmpeg/ffmpeg';
import { kopieAnulowane, sledzKopie } from '../ffmpeg/jobs';
import { probeMedia } from '../sources/probe';
import { push, state } from '../state';
import { planKopiiPliku, type CopyPlan, type PlannedCopy } from './work-copy-plan';
import { wBuforze, workFile } from '../files/work-file';

/** Encoders may use more than they were told. */
const OVERSHOOT = 1.1;

export async function workCopySize(path: string, options: WorkCopyOptions): Promise<number> {
  const plan = await planKopiiPliku(path, options).catch(() => null);
  if (!plan) return 0;
  let seconds = 0;
  for (const copy of plan.copies) if (!(await wBuforze(copy.path))) seconds += copy.seconds;
  return Math.round((plan.bitrate / 8) * seconds * OVERSHOOT);
}

/** What can't be copied rightly is missing from the answer: the export then reads the source, only slower. */
export async function workCopy(path: string, options: WorkCopyOptions): Promise<WorkCopy> {
  const cancelsBefore = kopieAnulowane;
  const isCancelled = () => kopieAnulowane !== cancelsBefore;
  const plan = await planKopiiPliku(path, options).catch(() => null);
  if (!plan) return null;

  const total = plan.copies.reduce((sum, { seconds }) => sum + seconds, 0) || 1;
  let before = 0;
  const made: ProxyPiece[] = [];
  for (const copy of plan.copies) {
    if (isCancelled()) return null;
    const report = (seconds: number) => {
      const done = (before + Math.min(copy.seconds, seconds)) / total;
      push('workCopyProgress', { file: basename(path), pct: Math.min(99, Math.round(done * 100)) });
    };
    try {
      await makeCopy(path, plan, copy, report, cancelsBefore);
      made.push({ a: copy.a, b: copy.b, path: copy.path });
    } catch (error) {
      if (isCancelled()) return null;
      if (bladBrakuMiejsca(error)) return { brakMiejsca: true, katalog: state.TEMP_DIR };
      console.warn(`Bez kopii roboczej ${path} od ${copy.a} do ${copy.b} s:`, error);
    }
    report(copy.seconds);
    before += copy.seconds;
  }
  if (made[0]?.b === Infinity) return made[0].path;
  return made.length ? made : null;
}

const makeCopy = (
  src: string,
  { info, bitrate }: CopyPlan,
  { path, ss, t, frames, expected }: PlannedCopy,
  report: (seconds: number) => void,
  cancelsBefore: number,
): Promise<string> =>
  workFile(path, async (out) => {
    await runFfmpeg(
      buildProxyArgs({ src, out, bitrate, info, ss, t, frames }),
      (log) => {
        const seconds = secondsDone(log);
        if (seconds !== null) report(seconds);
      },
      (process) => sledzKopie(process, cancelsBefore),
    );
    const { ok, powod } = proxyZgodna(expected, await probeMedia(out));
    if (!ok) throw new Error(powod);
  });
