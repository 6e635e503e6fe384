// What is told of an export when it has ended.
import { _effectiveBitrate } from './dialog/bitrate';
import { hasFaststart } from './encoding/film-path';
import type { FilmPlan } from './film-plan';
import { formatLabel } from './dialog/labels';
import type { ExportReport, FailedExport, FinishedExport, SoundRecord, StageTimes } from './report';
import { _seqStaty } from './frames/seq-path';
import { state } from './state';

/** Seconds of the stopwatch at which the frames began and ended, and the whole export. */
interface Milestones {
  frames: number;
  finish: number;
  end: number;
}

function tell(report: ExportReport): void {
  for (const listen of state.onReport) listen(report);
}

export function reportFinished(plan: FilmPlan, dzwiek: SoundRecord, times: StageTimes, at: Milestones): void {
  const { w, h, fps, choice } = plan;
  const tor = state._tor!;
  const report: FinishedExport = {
    format: formatLabel(plan.format),
    sprzetowy: tor === 'h264' || tor === 'av1hw',
    tor,
    szybki: state._fast,
    faststart: hasFaststart(plan),
    dzwiek,
    w,
    h,
    fps,
    klatek: plan.frames,
    sekund: Math.round(at.end),
    plik: plan.outPath,
    jakosc: choice.jakosc,
    bitrate: _effectiveBitrate(choice.bitrate, plan.format),
    sekPrzygotowania: at.frames,
    sekPetli: at.finish - at.frames,
    sekFinalizacji: at.end - at.finish,
    ...times,
    kopie: state._proxies.size,
    zrodla: [...state._zrodla],
    seq: _seqStaty(),
    wolne: [...state._wolne],
  };
  tell(report);
}

export function reportFailed(plan: FilmPlan, error: Error, seconds: number): void {
  const { w, h, fps } = plan;
  const report: FailedExport = {
    blad: error.message,
    klatka: state._frame + 1,
    klatek: plan.frames,
    format: formatLabel(plan.format),
    sprzetowy: state._hwEnc,
    tor: state._tor,
    szybki: state._fast,
    w,
    h,
    fps,
    sekund: Math.round(seconds),
    plik: plan.outPath,
    zrodla: [...state._zrodla],
    seq: _seqStaty(),
    wolne: [...state._wolne],
  };
  tell(report);
}
