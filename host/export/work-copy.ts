// Makes the copies in which an export finds every frame quickly; they stay in the temporary folder for the next.
import type { ProxyPiece, WorkCopy, WorkCopyOptions } from '../../common/bridge';
import { bladBrakuMiejsca } from '../../common/disk-full';
import { buildProxyArgs, proxyZgodna } from './copy-args';
import { ffmpegStep, longJob, partOf, type Step } from '../ffmpeg/long-job';
import { probeMedia } from '../sources/probe';
import { state } from '../state';
import { planKopiiPliku, type CopyPlan, type PlannedCopy } from './work-copy-plan';
import { wBuforze, whileUnchanged, workFile } from '../files/work-file';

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
export const workCopy = (path: string, options: WorkCopyOptions): Promise<WorkCopy> =>
  longJob('exportSource', path, (step) => make(path, options, step));

async function make(path: string, options: WorkCopyOptions, step: Step): Promise<WorkCopy> {
  const plan = await planKopiiPliku(path, options).catch(() => null);
  if (!plan) return null;

  const total = plan.copies.reduce((sum, { seconds }) => sum + seconds, 0) || 1;
  let done = 0;
  const made: ProxyPiece[] = [];
  for (const copy of plan.copies) {
    if (step.signal.aborted) return null;
    const share = copy.seconds / total;
    const part = partOf(step, done, share);
    try {
      await makeCopy(path, plan, copy, part);
      made.push({ a: copy.a, b: copy.b, path: copy.path });
    } catch (error) {
      if (step.signal.aborted) return null;
      if (bladBrakuMiejsca(error)) return { brakMiejsca: true, katalog: state.TEMP_DIR };
      console.warn(`Bez kopii roboczej ${path} od ${copy.a} do ${copy.b} s:`, error);
    }
    part.tell(1);
    done += share;
  }
  if (made[0]?.b === Infinity) return made[0].path;
  return made.length ? made : null;
}

const makeCopy = (
  src: string,
  { info, bitrate }: CopyPlan,
  { path, ss, t, frames, expected, seconds }: PlannedCopy,
  step: Step,
): Promise<string> =>
  workFile(path, async (out) => {
    const args = buildProxyArgs({ src, out, bitrate, info, ss, t, frames });
    await whileUnchanged([src], () => ffmpegStep(step, args, seconds));
    const { ok, powod } = proxyZgodna(expected, await probeMedia(out));
    if (!ok) throw new Error(powod);
  });
